/**
 * What the phone's shell offers the page. The shell's script (or a test) puts one object of this shape into the
 * global `phoneBridge`; a desktop browser has none, and every service may be absent on its own.
 */
export interface PhoneBridge {
  /** Calls back once the shell's services can be used, at once when they already can. */
  ready(callback: () => void): void;
  on<Name extends keyof PhoneEvents>(name: Name, listener: (event: PhoneEvents[Name]) => void): () => void;
  /** Leaves the application. */
  exit?(): void;
  network?: { type(): string };
  statusBar?: { hide(): void };
  keyStore?: KeyStore;
  position?: PositionService;
  backgroundPosition?: BackgroundPosition;
  camera?: Camera;
  scanner?: Scanner;
  navigation?: { navigateTo(latitude: number, longitude: number): Promise<void> };
  browser?: BrowserService;
  activity?: { show(title: string, text: string): void; hide(): void };
  http?: NativeHttp;
}

export interface PhoneEvents {
  /** A listener that handles the press itself prevents the default, which is one step back in the history. */
  backbutton: { preventDefault(): void };
  offline: undefined;
  online: undefined;
  battery: { level: number };
}

/** Texts under keys, kept by the phone in its secure store. */
export interface KeyStore {
  get(key: string): Promise<string | undefined>;
  set(key: string, value: string): Promise<void>;
  remove(key: string): Promise<void>;
}

export interface PositionOptions {
  enableHighAccuracy: boolean;
  timeout: number;
  maximumAge: number;
}

export interface PositionFix {
  coords: { latitude: number; longitude: number };
  timestamp?: number;
}

/** One position of the phone; fails with {code, message}, code 1 when the worker refused. */
export interface PositionService {
  getCurrentPosition(
    success: (position: PositionFix) => void,
    failure: (error: { code: number; message: string }) => void,
    options: PositionOptions,
  ): void;
}

export interface BackgroundFix {
  coords: {
    latitude: number;
    longitude: number;
    altitude: number | null;
    accuracy: number | null;
    altitudeAccuracy: number | null;
    heading: number | null;
    speed: number | null;
  };
  timestamp: string | number;
  battery?: { level: number };
  extras?: { gpsstatus?: string; [name: string]: unknown };
}

export interface BackgroundUpload {
  success: boolean;
  status: number;
  responseText?: string;
}

/** Positions that the phone records and uploads by itself, also while the application is not in view. */
export interface BackgroundPosition {
  ready(config: BackgroundPositionConfig): Promise<{ enabled: boolean }>;
  start(): Promise<void>;
  stop(): Promise<void>;
  setConfig(config: Partial<BackgroundPositionConfig>): Promise<void>;
  getCurrentPosition(options: {
    /** Seconds. */
    timeout: number;
    /** Milliseconds. */
    maximumAge: number;
    /** Metres. */
    desiredAccuracy: number;
    extras: Record<string, unknown>;
  }): Promise<BackgroundFix>;
  /** Uploads at once what is still kept. */
  sync(): Promise<void>;
  getCount(): Promise<number>;
  getLog(): Promise<string>;
  emailLog(address: string): Promise<void>;
  onLocation(listener: (position: BackgroundFix) => void, failure: (error: unknown) => void): () => void;
  onHttp(listener: (upload: BackgroundUpload) => void): () => void;
}

export interface BackgroundPositionConfig {
  /** Forget what an earlier configuration set. */
  reset: boolean;
  desiredAccuracy: "high";
  /** Metres. */
  distanceFilter: number;
  /** Metres. */
  stationaryRadius: number;
  authorization: "Always";
  rationale: { title: string; message: string; accept: string; refuse: string };
  /** Milliseconds. */
  activityRecognitionInterval?: number;
  /** Minutes. */
  stopTimeout: number;
  foregroundService: boolean;
  allowIdenticalLocations?: boolean;
  logLevel: "verbose";
  logMaxDays: number;
  url: string;
  method: "POST";
  headers?: Record<string, string>;
  autoSync: boolean;
  autoSyncThreshold?: number;
  batchSync: boolean;
  maxBatchSize?: number;
  maxDaysToPersist: number;
  /** -1: no limit. */
  maxRecordsToPersist: number;
  /** The key of the body that holds the positions; "." is the body itself. */
  httpRootProperty: string;
  /** Further fields of the body. */
  params?: Record<string, unknown>;
  /** Further fields of each position. */
  extras?: Record<string, unknown>;
  /** Name in the uploaded position -> where its value comes from. */
  fields: Record<string, string>;
}

interface CameraOptions {
  source: "camera" | "gallery";
  quality: number;
  targetWidth: number;
  targetHeight: number;
  correctOrientation: boolean;
  saveToPhotoAlbum: boolean;
  cameraDirection: "back" | "front";
  allowEdit: boolean;
}

export interface Camera {
  /** Answers with a JPEG as base64 text without a prefix; fails with a text, also when the worker cancels. */
  getPicture(options: CameraOptions): Promise<string>;
}

interface ScannerOptions {
  preferFrontCamera: boolean;
  showFlipCameraButton: boolean;
  showTorchButton: boolean;
  torchOn: boolean;
  /** Keeps what was scanned in the scanner's own list. */
  saveHistory: boolean;
  prompt: string;
  /** Milliseconds. */
  resultDisplayDuration: number;
  beepOnSuccess: boolean;
  formats: string;
  orientation: "portrait";
}

export interface Scanner {
  scan(options: ScannerOptions): Promise<{ text: string; cancelled: boolean }>;
}

export interface InAppPage {
  on(event: "loadstart" | "loadstop", listener: () => void): void;
  on(event: "message", listener: (event: { data?: unknown }) => void): void;
  show(): void;
  close(): void;
}

export interface BrowserService {
  /** `_system`: the phone's browser or the application made for the address; `_blank`: a page inside this one. */
  open(address: string, target: "_system" | "_blank", options?: string): InAppPage | undefined;
}

export interface NativeHttp {
  /** Fails with {status} and nothing else: an address may carry a token. */
  request(
    address: string,
    options: { method: "GET" | "POST"; headers: Record<string, string>; body?: unknown },
  ): Promise<{ status: number; text: string }>;
}
