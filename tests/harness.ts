import { resolve } from "node:path";
import { type Browser, type BrowserContext, chromium, type Locator, type Page } from "playwright-core";
import { afterAll, afterEach, inject } from "vitest";
import { type Appointment, worker as account } from "../stand-in/sample-day";
import { type StandIn, type StandInOptions, startServer } from "../stand-in/server";
import { installFakePhone } from "./fake-phone";

export interface WorkerOptions extends StandInOptions {
  /** The page runs in a phone's shell with all its services; without it, in a desktop browser. */
  phone?: boolean;
}

/** `force` taps what ignores taps, such as a disabled entry. */
type TapOptions = Parameters<Locator["tap"]>[0];

const home = { latitude: 52.2037, longitude: -1.6188 };
/** DIST names another build than the usual one. */
const dist = resolve(process.env.DIST ?? resolve(import.meta.dirname, "../dist"));
const androidUserAgent =
  "Mozilla/5.0 (Linux; Android 15; Pixel 9) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/147.0.0.0 Mobile Safari/537.36";

let browser: Promise<Browser> | undefined;
const closers: (() => Promise<unknown>)[] = [];
const uncaught: Error[] = [];

afterEach(async () => {
  // A page that stays open goes on refreshing and slows the tests after it. It closes before the server that it asks.
  for (const close of closers.splice(0).reverse()) await close();
  // What no screen caught is a fault of the page, even when the test saw what it wanted.
  const [error] = uncaught.splice(0);
  if (error) throw error;
});

afterAll(async () => (await browser)?.close());

async function openContext(phone = false): Promise<BrowserContext> {
  browser ??= chromium.launch({
    executablePath: inject("browserPath"),
    args: process.getuid?.() === 0 ? ["--no-sandbox"] : [],
  });
  const context = await (await browser).newContext({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    userAgent: phone ? androidUserAgent : undefined,
    geolocation: home,
    permissions: ["geolocation"],
  });
  closers.push(() => context.close());
  context.setDefaultTimeout(10_000);
  context.on("weberror", (event) => uncaught.push(event.error()));
  if (phone) await context.addInitScript(installFakePhone, home);
  return context;
}

async function start(options: StandInOptions): Promise<StandIn> {
  const server = await startServer(options);
  closers.push(server.close);
  return server;
}

/** Opens the built application at phone size, against a server of its own. */
export async function openWorker({ phone, ...options }: WorkerOptions = {}) {
  const server = await start({ pages: { "/": dist }, ...options });
  const context = await openContext(phone);
  const page = await context.newPage();
  await page.goto(server.url);
  const network = {
    loseNetwork: () => context.setOffline(true),
    findNetwork: () => context.setOffline(false),
  };
  return new Worker(page, Object.assign(server, network));
}

interface AppointmentOptions extends WorkerOptions {
  /** Of the record, where it is not the appointment's id. */
  key?: string;
  route?: "eventNewPage" | "event";
}

/** Opens a phone in front of the only appointment of its planning. */
export async function openAppointment(
  appointment: Appointment,
  { key = appointment.id, route = "eventNewPage", ...options }: AppointmentOptions = {},
) {
  const worker = await openWorker({ phone: true, sample: { planning: [appointment] }, ...options });
  await worker.logIn();
  await worker.goTo(`/${route}/${encodeURIComponent(key)}`);
  await worker.see(".ui-navbar");
  return worker;
}

/** Opens a section of the page that shows the widgets. */
export async function openGallery(section: string) {
  const server = await start({ pages: { "/gallery/": inject("galleryPath") } });
  const page = await (await openContext()).newPage();
  await page.goto(`${server.url}gallery/?section=${section}`);
  return new Worker(page, server);
}

/** The verbs of somebody who holds the phone; `page` does whatever else a test needs. */
export class Worker<Server extends StandIn = StandIn> {
  constructor(
    readonly page: Page,
    readonly server: Server,
  ) {}

  private locate(text: string): Locator {
    return /^[#.][\w-]/.test(text) ? this.page.locator(text) : this.page.getByText(text, { exact: true });
  }

  /** What the worker sees under this text, or under a selector that begins with "#" or ".". The topmost comes last. */
  find = (text: string) => this.locate(text).filter({ visible: true }).last();

  see = (text: string) => this.find(text).waitFor();

  isGone = (text: string) => this.locate(text).waitFor({ state: "detached" });

  /** Waits until this route shows. */
  isAt = (path: string) => this.page.waitForURL((url) => url.hash === `#${path}`);

  /** Waits longer than a popup takes to leave. */
  popupTime = () => this.page.waitForTimeout(450);

  press = (text: string, options?: TapOptions) => this.tap(this.find(text), options);

  async tap(target: Locator, options?: TapOptions) {
    await target.waitFor();
    // A popup is drawn outside the screen before it unfolds, and then moves its buttons away from under the finger.
    for (const unsettled of ['[style*="top: -10000px"]', ".popup-anim-enter"])
      await this.page.locator(unsettled).first().waitFor({ state: "detached" });
    await target.tap(options);
  }

  /** Taps as a hasty finger does: again at the same place, whatever lies there by then. */
  async tapTwice(target: Locator) {
    // Waits until nothing moves any more.
    await this.tap(target, { trial: true });
    const { x, y, width, height } = (await target.boundingBox())!;
    const tap = () => this.page.touchscreen.tap(x + width / 2, y + height / 2);
    // Sent together: a busy machine would take longer between them than a finger.
    await Promise.all([tap(), tap()]);
  }

  async drag([fromX, fromY]: number[], [toX, toY]: number[]) {
    const { mouse } = this.page;
    await mouse.move(fromX, fromY);
    await mouse.down();
    await mouse.move(toX, toY, { steps: 10 });
    await mouse.up();
  }

  /** Draws a stroke on the open signature pad. */
  async drawOnPad(width = 200) {
    const { x, y } = (await this.page.locator("canvas").boundingBox())!;
    await this.drag([x + 40, y + 40], [x + 40 + width, y + 160]);
  }

  /** Types into the field with this label or id. */
  async type(field: string, text: string) {
    const byId = this.page.locator(`[id="${field}"]`);
    await this.page.getByLabel(field, { exact: true }).or(byId).filter({ visible: true }).last().fill(text);
  }

  /** Goes to a route of the application as a link would, without loading the page again. */
  goTo = (path: string) => this.page.evaluate((hash) => void (location.hash = hash), path);

  /** Logs in again after the phone has ended the application behind another one. */
  async startAgain() {
    await this.page.evaluate(() => void dispatchEvent(new Event("pagehide")));
    await this.page.goto("about:blank");
    await this.page.goto(this.server.url);
    await this.logIn();
  }

  /** Starts the application again on a phone that knows of no network. */
  async startOffline() {
    await this.page.addInitScript(() => Object.defineProperty(Navigator.prototype, "onLine", { get: () => false }));
    await this.page.goto(this.server.url);
  }

  /** Fills the login form, where nothing else is given as the sample's worker does, and sends it. */
  async sendLogin({ login = account.login, password = account.password, server = this.server.url } = {}) {
    await this.type("userLogin", login);
    await this.type("userPassword", password);
    await this.type("serverUrl", server);
    await this.press("#login-btnConnection");
  }

  /** Logs in and waits for the home screen, past the notice that a first login shows. */
  async logIn() {
    await this.sendLogin();
    await this.page.waitForURL(/#\/(locationInfo|home)$/);
    if (this.page.url().endsWith("locationInfo")) await this.press("Next");
    await this.isAt("/home");
  }

  /** What the phone's services were asked to do, by the name of the service. */
  phoneCalls = (name = "") =>
    this.page.evaluate((name) => fakePhone.calls.filter((call) => call.name.startsWith(name)), name);
}
