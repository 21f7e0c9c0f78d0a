import type { BackgroundFix, BackgroundPositionConfig } from "phone/bridge";
import { phoneBridge } from "phone/phone";

const bearer = (token: string) => ({ Authorization: `Bearer ${token}` });

const uploadedPosition = (heading?: { heading: string }) => ({
  lat: "coords.latitude",
  lon: "coords.longitude",
  speed: "coords.speed",
  ...heading,
  accuracy: "coords.accuracy",
  time: "timestamp",
  batteryLevel: "battery.level",
});

const common = {
  reset: true,
  desiredAccuracy: "high",
  distanceFilter: 5,
  authorization: "Always",
  stopTimeout: 5,
  foregroundService: true,
  logLevel: "verbose",
  logMaxDays: 1,
  method: "POST",
  autoSync: true,
  maxDaysToPersist: 2,
  maxRecordsToPersist: -1,
} as const;

export type TrackingConfig = Omit<BackgroundPositionConfig, "rationale">;

/** Each position goes to the application server by itself. */
export const workerPositionConfig = (serverUrl: string, sessionId: string): TrackingConfig => ({
  ...common,
  stationaryRadius: 15,
  activityRecognitionInterval: 10_000,
  url: `${serverUrl}rest/vlmobile/json/updateWorkerPosition.json`,
  batchSync: false,
  httpRootProperty: ".",
  extras: { sessionId, privateLife: false, gpsstatus: "ONLINE" },
  fields: uploadedPosition(),
});

/** Positions go to the tracking server, two at a time. */
export const highTrackingConfig = (trackingServer: string, token: string, deviceId: string): TrackingConfig => ({
  ...common,
  stationaryRadius: 25,
  allowIdenticalLocations: true,
  url: `${trackingServer}record?`,
  headers: bearer(token),
  autoSyncThreshold: 2,
  batchSync: true,
  maxBatchSize: 2,
  httpRootProperty: "positions",
  params: { extRef: deviceId },
  fields: uploadedPosition({ heading: "coords.heading" }),
});

/** An absent id may have become a text on its way here. */
export const isUsableDevice = (deviceId: string | undefined): deviceId is string =>
  Boolean(deviceId) && deviceId !== "null" && deviceId !== "undefined";

/** Asks the tracking server for a bearer token; fails with an HTTP status or a reason, never with the address. */
export async function fetchBvLocation(server: string, appKey: string, appToken: string): Promise<string> {
  const http = phoneBridge()?.http;
  const [, scheme, host] = /^(.*?)\/\/([^/]*)/.exec(server) ?? [];
  if (!http || !host) throw new Error("No way to ask for a tracking token");
  const address = `${scheme}//${host}/token?appkey=${appKey}&apptoken=${appToken}`;
  const { text } = await http.request(address, { method: "GET", headers: { "Content-Type": "application/json" } });
  const { status, result } = JSON.parse(text) as { status: string; result: string };
  if (status === "OK") return result;
  console.error("fetchBvLocation failed!");
  throw new Error(`Tracking token refused: ${status}`);
}

/** Tells of a service that fails; the worker could do nothing about it. */
export const tellConsole = (failure: unknown) => console.error("[Velmora Mobile] Background positions:", failure);

export function setConfigBglocation(token: string): void {
  phoneBridge()
    ?.backgroundPosition?.setConfig({ headers: bearer(token) })
    .catch(tellConsole);
}

export function stopBgGeo(): void {
  phoneBridge()?.backgroundPosition?.stop().catch(tellConsole);
}

/** One position, which the service uploads like any other, with the private-life mode that it was taken for. */
export function getCurrentPosition(privateMode: boolean, trackingServer: string): Promise<BackgroundFix> {
  const service = phoneBridge()?.backgroundPosition;
  if (!service) return Promise.reject(new Error("No background positions"));
  return service.getCurrentPosition({
    timeout: 30,
    maximumAge: 5000,
    desiredAccuracy: 10,
    extras: { [trackingServer ? "privateMode" : "privateLife"]: privateMode },
  });
}

/** One position of a private worker, uploaded without waiting for another. */
export const sendLastPosition = (trackingServer: string): Promise<void> =>
  getCurrentPosition(true, trackingServer).then(
    () => void phoneBridge()?.backgroundPosition?.sync().catch(tellConsole),
    tellConsole,
  );

/** What the worker chose last: a position that was asked for an earlier choice may arrive after it. */
let isPrivate = false;

/** Switches private life on, after one last position, or off. */
export function enableBgGeo(privateLife: boolean, trackingServer: string, deviceId: string): void {
  const service = phoneBridge()?.backgroundPosition;
  if (!service || !isUsableDevice(deviceId)) return;
  isPrivate = privateLife;
  service.setConfig({ params: { extRef: deviceId } }).catch(tellConsole);
  if (!privateLife) {
    service.start().catch(tellConsole);
    getCurrentPosition(privateLife, trackingServer).catch(tellConsole);
    return;
  }
  sendLastPosition(trackingServer)
    .then(() => (isPrivate ? service.stop() : undefined))
    .catch(tellConsole);
}
