/*
 * Exercises the map through data layers, selection by drawing, an info bubble, marker events and
 * direct calls. The first four samples pass props to BVMap, and those with callbacks keep what is
 * reported in component state for the next render to show. The last one drives a Wrapper on its
 * own element after mounting. All are centred on the same town, and coordinates are longitude
 * first throughout.
 */
import BVMap from "bv-components/map";
import Wrapper from "bv-components/map/bvmap";
import { indexWebGLColors, type LayerConf } from "bv-components/map/layers";
import type { MarkerRecord } from "bv-components/map/map-types";
import * as select from "bv-components/map/selectLayer";
import { Component, createRef } from "react";
import { ground, Ready } from "../map-ground";
import { Sample } from "../sample";

const town = { lon: -1.6, lat: 52.2 };

/**
 * Gives the ring of one polygon in WKT without the word POLYGON, so that several fit into one
 * MULTIPOLYGON. The first corner comes again at the end because a WKT ring must close.
 * square(-1.6, 52.205, 0.01) reaches to -1.59, 52.215.
 */
const square = (lon: number, lat: number, size: number) => {
  const [east, north] = [lon + size, lat + size];
  return `((${lon} ${lat}, ${east} ${lat}, ${east} ${north}, ${lon} ${north}, ${lon} ${lat}))`;
};

/**
 * A grid of 20 columns by 15 rows. Index 45 is column 5 of row 2, at -1.6365, 52.182, with weight
 * 3/7 and the first colour.
 */
const points = Array.from({ length: 300 }, (_, index) => ({
  type: "Feature",
  geometry: { type: "Point", coordinates: [-1.64 + 0.0007 * (index % 20), 52.18 + 0.001 * Math.floor(index / 20)] },
  properties: { weight: (index % 7) / 7, _webGLColor: ["#E70000", "#2e8540", "#3399CC"][index % 3] },
}));

const area = { strokeWidth: 2, strokeColor: "#267399", fill: true, fillColor: "#3399CC", fillOpacity: 40 };

/**
 * The points layer uses copies moved 0.02 degrees east: they start at -1.62, while the heat points
 * end near -1.6267, so the two grids stay apart. Copying leaves the heat layer's geometries
 * unchanged. The squares of the areas layer differ in size, which gives labelOnBiggestPolygonOnly
 * a biggest one to pick.
 */
const dataLayers: LayerConf[] = [
  {
    layerId: "heat",
    layerKind: "HEATMAP",
    radius: 8,
    blur: 12,
    timestamp: 1,
    objectsParams: { geometries: points },
  },
  {
    layerId: "points",
    layerKind: "POINTS_WEBGL",
    timestamp: 1,
    objectsParams: {
      geometries: points.map(({ geometry, ...point }) => ({
        ...point,
        geometry: { ...geometry, coordinates: [geometry.coordinates[0] + 0.02, geometry.coordinates[1]] },
      })),
      style: { pointRadius: 8, indexedWebGLColors: indexWebGLColors(points) },
    },
  },
  {
    layerId: "areas",
    layerKind: "VECTOR_AUTO",
    timestamp: 1,
    labelOnBiggestPolygonOnly: true,
    objectsParams: {
      styledGeometries: [
        {
          style: { ...area, label: "Two islands" },
          geometries: [`MULTIPOLYGON(${square(-1.6, 52.205, 0.01)}, ${square(-1.585, 52.205, 0.004)})`],
        },
      ],
    },
  },
  {
    layerId: "symbols",
    layerKind: "VECTOR",
    movable: true,
    timestamp: 1,
    objectsParams: {
      styledGeometries: ["circle", "triangle", "star", "square"].map((graphicName, index) => ({
        style: { ...area, graphicName, pointRadius: 12, fillOpacity: 100 },
        geometries: [`POINT(${-1.6 + 0.008 * index} 52.195)`],
      })),
    },
  },
];

/**
 * A mode of null means that none is chosen; the select shows it as an empty string, and picking
 * the empty option stores null again. A change of mode leaves the last shape in the output until
 * another is drawn.
 */
class Selecting extends Component<object, { mode: string | null; shape: string }> {
  override state = { mode: null, shape: "" };

  override render() {
    const { mode, shape } = this.state;
    // The choices are the string exports of the module, so a new string constant there turns up in
    // the list, while functions are left out.
    const modes = Object.values(select).filter((value) => typeof value === "string");
    return (
      <>
        <select
          id="mode"
          value={mode ?? ""}
          onChange={({ currentTarget }) => this.setState({ mode: currentTarget.value || null })}
        >
          {["", ...modes].map((name) => (
            <option key={name}>{name}</option>
          ))}
        </select>
        <BVMap
          center={town}
          zoom={13}
          selectLayer={{
            selectMode: mode,
            displayRadius: true,
            onDrawSelect: ({ geometry }) => this.setState({ shape: geometry }),
          }}
        >
          {ground}
          <Ready />
        </BVMap>
        <output style={{ overflowWrap: "anywhere" }}>{shape}</output>
      </>
    );
  }
}

const corners: MarkerRecord[] = [
  { id: "north", lon: -1.6, lat: 52.211 },
  { id: "middle", ...town },
  { id: "east", lon: -1.576, lat: 52.2045 },
];

/**
 * A click stores the marker's id, from which the header and content of the bubble are derived.
 * Closing clears the id, which makes the content undefined again.
 */
class Bubbles extends Component<object, { id?: string | number }> {
  override state: { id?: string | number } = {};

  override render() {
    const { id } = this.state;
    return (
      <BVMap
        center={town}
        zoom={13}
        markers={corners}
        onMarkerClick={({ id }) => this.setState({ id })}
        infoBubble={{
          header: String(id),
          content: id && <span>It stands where there is room.</span>,
          isClosable: true,
          autoPan: false,
          onCloseInfoBubble: () => this.setState({ id: undefined }),
        }}
      >
        {ground}
        <Ready />
      </BVMap>
    );
  }
}

/** Writes what the map reports. */
class Reports extends Component<object, { lines: string[] }> {
  override state = { lines: [] as string[] };

  /**
   * Returns a handler that appends its name and arguments as one line. The updater form keeps both
   * lines when two events fall into one batch. JSON.stringify throws on circular structures, so
   * reported values have to be plain data.
   */
  private readonly report =
    (name: string) =>
    (...values: unknown[]) =>
      this.setState(({ lines }: { lines: string[] }) => ({ lines: [...lines, `${name} ${JSON.stringify(values)}`] }));

  /**
   * Made once for each instance, so the render after a report passes the same array. The spread
   * adds draggable to copies and leaves the shared corners alone.
   */
  private readonly markers = corners.map((marker) => ({ ...marker, draggable: marker.id === "middle" }));
  /**
   * Has to stand below report, since field initialisers run in order and this one calls it.
   */
  private readonly handlers = {
    onMarkerEnter: this.report("enter"),
    onMarkerLeave: this.report("leave"),
    onMarkerDragStart: this.report("drag"),
    onMarkerDragEnd: this.report("drop"),
  };

  override render() {
    return (
      <>
        <BVMap center={town} zoom={13} markers={this.markers} {...this.handlers}>
          {ground}
          <Ready />
        </BVMap>
        <output style={{ whiteSpace: "pre-line" }}>{this.state.lines.join("\n")}</output>
      </>
    );
  }
}

class ByCalls extends Component {
  private readonly target = createRef<HTMLDivElement>();

  /**
   * The ref is filled only once the div is mounted, so the map cannot be built in the constructor
   * or in render.
   */
  override componentDidMount() {
    const map = new Wrapper({ ...town, zoom: 13, target: this.target.current ?? undefined });
    map.addLayer({ source: "CLUSTER", id: "customers", distance: 40 });
    map.addPoints("customers", [
      ...corners,
      { id: "near", lon: -1.6, lat: 52.2005 },
      {
        id: "label",
        lon: -1.62,
        lat: 52.2,
        label: "Beside",
        textStyle: { insideIcon: false, offsetX: 32, labelColor: "#000" },
      },
    ]);
    // A layer is added before anything is put into it, and the id ties the two calls together:
    // "customers" above, "reach" here.
    map.addLayer({ source: "VECTOR", id: "reach", index: 0 });
    map.addCircle("reach", town, 1000);
  }

  override render() {
    return <div className="map" style={{ height: 300 }} ref={this.target} />;
  }
}

export const MapTools = () => (
  <>
    <Sample title="Data layers: heat, coloured points, areas, symbols that can be dragged" id="layers">
      <BVMap center={town} zoom={13} layers={dataLayers} style={{ height: "420px" }}>
        {ground}
        <Ready />
      </BVMap>
    </Sample>
    <Sample title="Select by drawing" id="select">
      <Selecting />
    </Sample>
    <Sample title="A popup that finds its place" id="bubbles">
      <Bubbles />
    </Sample>
    <Sample title="Markers under a mouse; the middle one can be dragged" id="reports">
      <Reports />
    </Sample>
    <Sample title="A map driven by calls" id="calls">
      <ByCalls />
    </Sample>
  </>
);
