/*
 * Holds the map's drawing and measuring helpers to worked examples, without creating a real map.
 * Inputs are plain records or small OpenLayers objects, and styles are checked by reading back
 * what the helpers put into them. The expected numbers sit on both sides of a limit where there is
 * one, so a shifted threshold, colour or rounding rule fails a case here.
 */
import Feature from "ol/Feature";
import LineString from "ol/geom/LineString";
import type OlMap from "ol/Map";
import type CircleShape from "ol/style/Circle";
import View from "ol/View";
import { expect, test, vi } from "vitest";
import { clusterStyle, getClusterRadius } from "./clusters";
import { buildWebGLStyle, indexWebGLColors, styleToOlStyle } from "./layer-styles";
import type { MarkerRecord } from "./map-types";
import { computeMapExtent, getBestLength, getScaleFromResolution } from "./mapUtils";
import { createMarker, getMarkerStyle } from "./pins";
import { toMapPoint } from "./projections";
import { placesAlong } from "./styleArrow";

const paris = { lon: 2.35, lat: 48.85 };

/**
 * Gives the SVG texts of a pin, normal and selected, and the text style beside it. The picture's
 * source is a data address, so everything after its first comma is decoded back into the SVG
 * document.
 */
function drawnPin(marker: Partial<MarkerRecord>) {
  const record = { ...paris, ...marker };
  const feature = createMarker(record);
  const style = getMarkerStyle(record, feature);
  const documentOf = (source: string) => decodeURIComponent(source.slice(source.indexOf(",") + 1));
  return {
    svg: documentOf((style.getImage() as unknown as { getSrc(): string }).getSrc()),
    selected: documentOf(feature.get("selectedStyle").src),
    text: style.getText(),
  };
}

// Each row is a marker followed by fragments its SVG must contain. Labels of one or two characters
// keep the pin 24 pixels wide and centre the text at 12; three characters widen it to 36 and move
// the centre to 18. A label of 0 draws no text, a name among the properties wins over the label,
// and markup in a label or colour must come out escaped. The last row shows that only the first
// "${F}" is filled in.
test.each([
  [{ label: 7 }, 'width="24px"', 'x="12" y="14"', ">7</text>", 'fill="#18d"'],
  [{ label: 12 }, 'width="24px"', ">12</text>"],
  [{ label: 123 }, 'width="36px"', 'x="18" y="14"'],
  [{ label: 0 }, "></text>"],
  [{ label: "</svg>&" }, ">&lt;/svg&gt;&amp;</text>", 'width="36px"'],
  [{ color: 'red" onload="x' }, 'fill="red&quot; onload=&quot;x"'],
  [{ label: "1", properties: { name: "2" } }, ">2</text>"],
  [{ iconStyle: { imgSize: [32, 40] } }, 'width="32px" height="40px"', 'x="16" y="22"'],
  [{ iconStyle: { svgPath: `<g fill="\${F}" stroke="\${S}"/>\${F}` } }, `<g fill="#18d" stroke="#FFF"/>\${F}`],
])("the pin of %j", (marker, ...parts) => {
  const { svg, selected } = drawnPin(marker);
  for (const part of parts) expect(svg).toContain(part);
  expect(selected).toContain('"#004687"');
});

test("a label beside its pin leaves the pin narrow and empty", () => {
  const { svg, text } = drawnPin({ label: "123", textStyle: { insideIcon: false } });
  expect(svg).toContain('width="24px"');
  expect(svg).not.toContain("<text");
  expect([text?.getText(), text?.getFont()]).toEqual(["123", "normal 8pt Arial"]);
});

test("a cluster grows with its markers and takes their common colour", () => {
  // The steps lie between 9 and 10 and between 50 and 51 members, so 10 and 50 share the radius
  // 20.
  expect([9, 10, 50, 51].map((size) => getClusterRadius(size, { showClusterToggle: true }))).toEqual([10, 20, 20, 30]);
  // Every call gets a new cache, so no case can be answered with the style of an earlier one.
  const fillOf = (...members: { color?: string; selected?: boolean }[]) => {
    const cluster = new Feature({ features: members.map((member) => new Feature(member)) });
    const look = { colorOf: (member: { get(key: string): string }) => member.get("color"), isCacheValid: false };
    const style = clusterStyle(cluster, { ...look, cache: new Map() } as Parameters<typeof clusterStyle>[1]);
    return (style?.getImage() as CircleShape | undefined)?.getFill()?.getColor();
  };
  const [red, blue] = [{ color: "#E70000" }, { color: "#3399CC" }];
  // The added CC is the alpha channel, 204 of 255 or 80 percent. Mixed colours fall back to
  // #3399CC, and so does a shared colour given by name, as "red" below. One selected member is
  // enough to give the whole cluster the selected colour.
  expect(fillOf(red, red)).toBe("#E70000CC");
  expect(fillOf(red, blue)).toBe("#3399CCCC");
  expect(fillOf({ color: "red" }, { color: "red" })).toBe("#3399CCCC");
  expect(fillOf(red, { ...red, selected: true })).toBe("#004687CC");
});

test("arrows stand at each spacing along a line, where the view is", () => {
  const everywhere = [-1e9, -1e9, 1e9, 1e9];
  // The line is 150 + 110 = 260 long. At a spacing of 100 the second arrow stands 200 along it, 50
  // up the second leg. The third would stand at 300, past the end, and is expected on the last
  // point with angle 0.
  const line = new LineString([
    [0, 0],
    [150, 0],
    [150, 110],
  ]);
  expect(placesAlong(line, 100, everywhere)).toEqual([
    { index: 1, point: [100, 0], angle: 0 },
    { index: 2, point: [150, 50], angle: Math.PI / 2 },
    { index: 3, point: [150, 110], angle: 0 },
  ]);
  // Of the three places only [150, 50] lies in this extent: [100, 0] is left of 120 and [150, 110]
  // is above 100. The remaining arrow must keep its place along the line.
  expect(placesAlong(line, 100, [120, 0, 200, 100]).map(({ point }) => point)).toEqual([[150, 50]]);
  // A spacing of 600 is far longer than the line, which then gets no arrow.
  expect(placesAlong(line, 600, everywhere)).toEqual([]);
});

/**
 * The helpers tested with this stub ask the map only for its view; a view without options uses Web
 * Mercator, in metres.
 */
const map = { getView: () => new View() } as unknown as OlMap;

test.each([
  [80, "80\u00a0m"],
  [150, "0.15\u00a0km"],
  [1234.567, "1.23\u00a0km"],
  [0, 0],
])("a distance of %d m reads %j", (metres, text) => {
  // Turns metres into degrees of latitude on the same earth radius as the measuring code, so that
  // the distance comes back unchanged. Beyond 100 m the text changes to kilometres: 150 reads
  // 0.15.
  const north = (metres / 6378137) * (180 / Math.PI);
  const line = new LineString([toMapPoint({ lon: 0, lat: 0 }), toMapPoint({ lon: 0, lat: north })]);
  expect(getBestLength(line, map)).toBe(text);
});

test("the box around markers leaves out those without a place", () => {
  const nowhere = [
    { lon: -1, lat: -1 },
    { lon: 0, lat: 0 },
  ];
  // Only Paris counts, so both corners of the box coincide; with no real place left there is no
  // box.
  expect(computeMapExtent([paris, ...nowhere])).toEqual({ lon1: 2.35, lon2: 2.35, lat1: 48.85, lat2: 48.85 });
  expect(computeMapExtent(nowhere)).toBeUndefined();
});

test("a style by scale takes the nearest scale above, and the first beyond all", () => {
  const styleAt = styleToOlStyle(map, {
    byScale: [
      { scale: 0.001, strokeWidth: 2, strokeColor: "red" },
      { scale: 0.0001, strokeWidth: 1, strokeColor: "red" },
    ],
  }) as (object: Feature, resolution: number) => { getStroke(): { getWidth(): number } };
  const widthAt = (scale: number) => {
    // Scale and resolution are inversely proportional, so the scale at resolution 1 divided by the
    // wanted scale gives the resolution to ask for.
    const resolution = getScaleFromResolution(map, 1) / scale;
    return styleAt(new Feature(), resolution).getStroke().getWidth();
  };
  // 0.00005 takes the entry at 0.0001 and 0.0005 the one at 0.001. Nothing lies above 0.002, which
  // gets the width of the smallest scale although that entry is listed last.
  expect([0.00005, 0.0005, 0.002].map(widthAt)).toEqual([1, 2, 1]);
});

test("coloured points know their colour by its number", () => {
  const points = ["#f00", "#0f0", "#f00", null].map((_webGLColor) => ({ properties: { _webGLColor } }));
  const colors = indexWebGLColors(points);
  expect(colors).toEqual([
    { color: "#f00", colorId: 1 },
    { color: "#0f0", colorId: 2 },
  ]);
  // The numbers are written into the points' own properties. A point with a null colour gets no
  // such key, which the check reads as false.
  expect(points.map(({ properties }) => "webGLColorId_" in properties && properties.webGLColorId_)).toEqual([
    1,
    2,
    1,
    false,
  ]);

  const warn = vi.spyOn(console, "warn").mockReturnValue();
  // Of 300 colours 247 get a pair of entries in the rules, between one leading and one closing
  // entry: 496 in all. The other 53 cause one warning each, which the spy counts and keeps off the
  // console.
  const many = Array.from({ length: 300 }, (_, index) => ({ color: "#00f", colorId: index + 1 }));
  const { "circle-fill-color": rules } = buildWebGLStyle({ indexedWebGLColors: many }) as Record<string, unknown[]>;
  expect(rules).toHaveLength(1 + 2 * 247 + 1);
  expect(warn).toHaveBeenCalledTimes(53);
  warn.mockRestore();
});
