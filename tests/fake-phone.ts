import type {
  BackgroundFix,
  BackgroundPositionConfig,
  BackgroundUpload,
  InAppPage,
  PhoneBridge,
  PhoneEvents,
} from "../src/phone/bridge";

/** What a test sees and steers of the phone, as `fakePhone` in the page. */
export interface FakePhone {
  /** Every call of a service that does something outside the page, by name, with its first argument. */
  calls: { name: string; with?: unknown }[];
  emit<Name extends keyof PhoneEvents>(name: Name, event?: PhoneEvents[Name]): void;
  /** The codes that the scanner reads next; without one the worker cancels the scan. */
  codes: string[];
  /** A text makes the camera fail with it. */
  cameraFailure?: string;
  /** What the camera answers with in place of a picture of its own. */
  cameraPicture?: string;
  /** Nothing makes the position fail, as if the worker had refused it. */
  position?: { latitude: number; longitude: number };
  backgroundConfig?: Partial<BackgroundPositionConfig>;
  reportPosition(fix?: Partial<BackgroundFix>): void;
  reportUpload(upload: BackgroundUpload): void;
  /** Speaks for the page that the in-app browser shows. */
  emitInPage(event: "loadstart" | "loadstop" | "message", data?: unknown): void;
  /** What a native request answers; without it only the page's own server can be reached. */
  httpAnswer?: { status: number; text: string };
}

declare global {
  var phoneBridge: PhoneBridge | undefined;
  var fakePhone: FakePhone;
}

/** Runs in the page before its own scripts, so it can use nothing from outside itself. */
export function installFakePhone(position: { latitude: number; longitude: number }): void {
  type Listener = (event?: never) => void;
  const listeners = new Map<string, Set<Listener>>();
  const on = (name: string, listener: unknown) => {
    const heard = listeners.get(name) ?? new Set();
    listeners.set(name, heard.add(listener as Listener));
    return () => void heard.delete(listener as Listener);
  };
  const tell = (name: string, event?: unknown) => {
    for (const listener of listeners.get(name) ?? []) listener(event as never);
  };
  const done = (name: string) => async (value?: unknown) => void fake.calls.push({ name, with: value });

  const keyPrefix = "key-store/";
  const fix = (change: Partial<BackgroundFix> = {}): BackgroundFix => ({
    coords: {
      ...(fake.position ?? position),
      altitude: 84,
      accuracy: 8,
      altitudeAccuracy: 3,
      heading: 90,
      speed: 0,
    },
    timestamp: new Date().toISOString(),
    battery: { level: 0.8 },
    ...change,
  });
  let isTracking = false;

  const fake: FakePhone = {
    calls: [],
    codes: [],
    position,
    emit: tell,
    emitInPage: (name, data) => tell(`page ${name}`, { data }),
    reportPosition: (change) => tell("location", fix(change)),
    reportUpload: (upload) => tell("http", upload),
  };

  const bridge: PhoneBridge = {
    ready: (callback) => void setTimeout(callback),
    on,
    exit: () => void fake.calls.push({ name: "exit" }),
    network: { type: () => (navigator.onLine ? "wifi" : "none") },
    statusBar: { hide: () => void fake.calls.push({ name: "statusBar.hide" }) },
    // The session storage outlives a reload, as a phone's key store outlives a restart of the application.
    keyStore: {
      get: async (key) => sessionStorage.getItem(keyPrefix + key) ?? undefined,
      set: async (key, value) => sessionStorage.setItem(keyPrefix + key, value),
      remove: async (key) => sessionStorage.removeItem(keyPrefix + key),
    },
    position: {
      getCurrentPosition(success, failure) {
        setTimeout(() => {
          if (fake.position) success({ coords: fake.position, timestamp: Date.now() });
          else failure({ code: 1, message: "The worker refused" });
        });
      },
    },
    backgroundPosition: {
      async ready(config) {
        fake.backgroundConfig = config;
        return { enabled: isTracking };
      },
      async start() {
        isTracking = true;
        fake.calls.push({ name: "backgroundPosition.start" });
      },
      async stop() {
        isTracking = false;
        fake.calls.push({ name: "backgroundPosition.stop" });
      },
      async setConfig(config) {
        fake.backgroundConfig = { ...fake.backgroundConfig, ...config };
      },
      async getCurrentPosition(options) {
        fake.calls.push({ name: "backgroundPosition.getCurrentPosition", with: options });
        return fix({ extras: options.extras });
      },
      sync: done("backgroundPosition.sync"),
      getCount: async () => 0,
      getLog: async () => "The phone's own log",
      emailLog: done("backgroundPosition.emailLog"),
      onLocation: (listener) => on("location", listener),
      onHttp: (listener) => on("http", listener),
    },
    camera: {
      async getPicture(options) {
        fake.calls.push({ name: "camera.getPicture", with: options });
        if (fake.cameraFailure) throw fake.cameraFailure;
        if (fake.cameraPicture) return fake.cameraPicture;
        const canvas = Object.assign(document.createElement("canvas"), { width: 96, height: 54 });
        const drawing = canvas.getContext("2d") as CanvasRenderingContext2D;
        // Each picture has a colour of its own: photos are told apart by their content.
        drawing.fillStyle = `hsl(${fake.calls.length * 47} 60% 50%)`;
        drawing.fillRect(0, 0, 96, 54);
        return canvas.toDataURL("image/jpeg").split(",")[1];
      },
    },
    scanner: {
      async scan() {
        const text = fake.codes.shift();
        return { text: text ?? "", cancelled: text === undefined };
      },
    },
    navigation: {
      navigateTo: async (latitude, longitude) =>
        void fake.calls.push({ name: "navigation.navigateTo", with: { latitude, longitude } }),
    },
    browser: {
      open(address, target) {
        fake.calls.push({ name: `browser.open ${target}`, with: address });
        if (target === "_system") return undefined;
        const page: InAppPage = {
          on: (event: string, listener: unknown) => void on(`page ${event}`, listener),
          show: () => void fake.calls.push({ name: "page.show" }),
          close: () => void fake.calls.push({ name: "page.close" }),
        };
        return page;
      },
    },
    activity: {
      show: (title, text) => void fake.calls.push({ name: "activity.show", with: { title, text } }),
      hide: () => void fake.calls.push({ name: "activity.hide" }),
    },
    http: {
      async request(address, { method, headers, body }) {
        fake.calls.push({ name: "http.request", with: address });
        if (fake.httpAnswer) return fake.httpAnswer;
        if (!address.startsWith(location.origin)) throw { status: 0 };
        const response = await fetch(address, { method, headers, body: body as string });
        return { status: response.status, text: await response.text() };
      },
    },
  };

  addEventListener("offline", () => tell("offline"));
  addEventListener("online", () => tell("online"));
  Object.assign(globalThis, { phoneBridge: bridge, fakePhone: fake });
}
