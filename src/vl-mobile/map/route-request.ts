import type { LonLat } from "bv-components/map/map-types";
import { phoneBridge } from "phone/phone";
import { standstill } from "requests/post";

/** What the map service answers; it sends more than is read here. */
export interface RouteReply {
  status?: string;
  /** As the worker reads it, with its unit. */
  distance?: string | number;
  durationSeconds?: number;
  /** The way as a WKT line. */
  wktGeometry?: string | null;
  /** The box around it: "lon1,lat1;lon2,lat2". */
  bounds?: string | null;
}

interface RouteOptions {
  /** From the first to the last. */
  steps: readonly LonLat[];
  avoidArea?: string;
  /** The name of a way of routing that the service knows. */
  profile?: string;
  /** The map service's address for tiles; the one for routes begins in the same way. */
  url?: string;
  user?: string;
  password?: string;
  /** These go before the account. */
  appkey?: string;
  apptoken?: string;
  success: (reply: RouteReply) => void;
  error: (failure: unknown) => void;
}

function getUrl(service: string, { url = "", user, password, appkey, apptoken }: RouteOptions): string {
  const [base] = url.split("wmts");
  // The service takes the values as they stand.
  if (appkey && apptoken) return `${base}${service}?appkey=${appkey}&apptoken=${apptoken}`;
  if (user && password) return `${base}${service}?user=${user}&password=${password}`;
  return base + service;
}

/** The text of the answer: by the phone's own client where there is one, since the service may allow no other page. */
async function postJson(address: string, body: object): Promise<string> {
  const headers = { Accept: "application/json", "Content-Type": "application/json" };
  const request = { method: "POST", headers, body: JSON.stringify(body) } as const;
  const http = phoneBridge()?.http;
  return http ? (await http.request(address, request)).text : (await fetch(address, request)).text();
}

/** Gives up on a request that is not answered; the phone's own client may wait for ever. */
async function inTime<Reply>(request: Promise<Reply>): Promise<Reply> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const silence = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error("The map service does not answer")), standstill);
  });
  try {
    return await Promise.race([request, silence]);
  } finally {
    clearTimeout(timer);
  }
}

/** What went wrong, without the address: it holds the account. */
const reasonOf = (failure: unknown) =>
  failure instanceof Error ? failure.message : `status ${(failure as { status?: number } | null)?.status}`;

async function handleApiCall(request: Promise<string>, { success, error }: RouteOptions) {
  let reply: RouteReply | null;
  try {
    const text = await request;
    try {
      reply = JSON.parse(text);
    } catch (failure) {
      throw new Error(`JSON parsing error ${failure}`);
    }
    if (!reply) throw new Error("empty answer");
  } catch (failure) {
    console.warn("Get Route failed....", reasonOf(failure));
    error(failure);
    return;
  }
  success(reply);
}

/** Asks the map service for the way through several points, and calls either `success` or `error`. */
export function getRoute(options: RouteOptions): void {
  const { steps, avoidArea = "", profile, url, error } = options;
  if (!steps.length || !url) {
    error(url ? "get Route error0" : "no map service");
    return;
  }
  const points = steps.map(({ lon, lat }) => ({ x: lon, y: lat }));
  const body = {
    origin: points[0],
    destination: points[points.length - 1],
    waypoints: points.slice(1, -1),
    avoidArea,
    configName: profile,
  };
  handleApiCall(inTime(postJson(getUrl("api/lbs/route/v4.json", options), body)), options);
}
