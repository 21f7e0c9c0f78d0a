/** The tooltips of the map's controls, in English only. */
const tooltips = {
  language: "en",
  Select: "Select",
  Maps: "Maps",
  Search: "Search",
  zoomIn: "Zoom in",
  Navigate: "Navigate",
  zoomOut: "Zoom out",
  customZoom: "Global zoom on map data",
  selectAndAssign: "Select and assign",
  Layers: "Layers",
  "tooltip.activate": "Activate the tooltip",
  "tooltip.deactivate": "Deactivate the tooltip",
  edit: "Click on an area in the map to modify its geometry",
  delete: "Click on an area in the map to delete it",
};

/**
 * Zoom looks up "customZoom", "zoomIn" and "zoomOut" here by key, so renaming one of them means
 * changing its button list as well.
 */
export default tooltips;
