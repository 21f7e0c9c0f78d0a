/** A fault of the map must not take the page away with it. */
export function keepPage(drawMap: () => void): void {
  try {
    drawMap();
  } catch (error) {
    console.error("The map could not be drawn", error);
  }
}
