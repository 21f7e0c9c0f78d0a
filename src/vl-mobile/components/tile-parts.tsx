import type { MouseEvent } from "react";

export const noBreakSpace = "\u00a0";

/** What the strip of a tile shows that has no status colour. */
export const hatching = (color: string) =>
  `repeating-linear-gradient(-45deg, ${color}, ${color} 5px, white 5px, white 10px)`;

/** The second tap of a double tap would open the route again. */
export function preventDoubleClick(event: MouseEvent): void {
  if (event.detail === 2) event.preventDefault();
}

/** A text in which every occurrence of what the worker searches stands out. */
export function SearchedText({ text, search }: { text: string; search?: string }) {
  if (!search) return text;
  const literally = search.replace(/[\\^$.*+?()[\]{}|]/g, "\\$&");
  // The group makes the occurrences every second piece.
  return text.split(new RegExp(`(${literally})`, "gi")).map((piece, place) =>
    place % 2 ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: a piece is its place in the text
      <span key={place} className="char-color-text">
        {piece}
      </span>
    ) : (
      piece
    ),
  );
}
