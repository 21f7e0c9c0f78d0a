/*
 * Answers the requests for the map by their path, and gives undefined for a path it does not know,
 * so that the caller can go on looking. A route takes its stops from longitude and latitude into
 * the grid, turns corners there along whole-numbered streets, and comes back through the bends of
 * line. Tiles are drawn from the same grid, so a way lies on the streets that drawTile shows.
 */
import type { IncomingMessage } from "node:http";
import { inGrid, type LonLat, line, metresBetween, type Point, toLonLat, toMap } from "./map-ground";
import { drawTile } from "./map-tile";

interface Answer {
  type: string;
  content: string;
}

interface RouteRequest {
  origin: Step;
  destination: Step;
  waypoints: Step[];
}

interface Step {
  x: number;
  y: number;
}

/** The corners of the way between two places of the grid, along its streets. */
function cornersBetween([across, down]: Point, [toAcross, toDown]: Point): Point[] {
  // Leaves the start along its own column to the nearest row, follows that row to the column
  // nearest the goal, then turns. From [2.3, 5.4] to [7.8, 9.1] the way uses row 5 and column 8.
  const [row, column] = [Math.round(down), Math.round(toAcross)];
  return [
    [across, down],
    [across, row],
    [column, row],
    [column, toDown],
    [toAcross, toDown],
  ];
}

function findRoute({ origin, waypoints, destination }: RouteRequest) {
  const stops = [origin, ...waypoints, destination].map(({ x, y }) => inGrid(toMap({ lon: x, lat: y })));
  // The first stop has no leg before it. Each later leg repeats the corner where the last one
  // ended, which adds a point but no metres.
  const corners = stops.flatMap((stop, place) => (place ? cornersBetween(stops[place - 1], stop) : []));
  const way: LonLat[] = line(corners, 0.25).map(toLonLat);
  // Measured over the short bent pieces, since the straight distance between corners would leave
  // out the bends.
  const metres = way.reduce((sum, place, index) => sum + (index ? metresBetween(way[index - 1], place) : 0), 0);
  const [lons, lats] = [way.map(({ lon }) => lon), way.map(({ lat }) => lat)];
  return {
    status: "OK",
    distance: `${(metres / 1000).toFixed(1)} km`,
    durationSeconds: Math.round(metres / 9),
    wktGeometry: `LINESTRING(${way.map(({ lon, lat }) => `${lon.toFixed(6)} ${lat.toFixed(6)}`)})`,
    bounds: `${Math.min(...lons)},${Math.min(...lats)};${Math.max(...lons)},${Math.max(...lats)}`,
  };
}

async function readText(request: IncomingMessage): Promise<string> {
  const chunks: Buffer[] = [];
  // The chunks are joined before they are decoded, because a character of several bytes may be
  // split between two of them.
  for await (const chunk of request) chunks.push(chunk);
  return Buffer.concat(chunks).toString();
}

/** The map service: its tiles, the versions of its layers, and ways. */
export async function answerMap(
  { pathname, searchParams }: URL,
  request: IncomingMessage,
): Promise<Answer | undefined> {
  // Parameter names are matched without regard to case, so TileMatrix and TILEMATRIX both work.
  const values = new Map([...searchParams].map(([name, value]) => [name.toLowerCase(), value]));
  switch (pathname) {
    case "/wmts": {
      const [zoom, column, row] = ["tilematrix", "tilecol", "tilerow"].map((name) => Number(values.get(name)));
      return { type: "image/svg+xml", content: drawTile(zoom, column, row) };
    }
    case "/api/lbs/layer/json": {
      const callback = values.get("callback")?.replace(/\W/g, "");
      return { type: "text/javascript", content: `${callback}({ "result": { "version": "1" } })` };
    }
    case "/api/lbs/route/v4.json":
      return { type: "application/json", content: JSON.stringify(findRoute(JSON.parse(await readText(request)))) };
    default:
      return undefined;
  }
}
