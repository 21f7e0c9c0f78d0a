import type { Loader } from "./loader";
import { shared } from "./registry";

/**
 * The scripts that follow the application's first one, in their order. They only define modules, so one that could not
 * be fetched leaves no trace and is fetched again when it is next needed.
 */
export class LaterScripts {
  /** Those that are still to come; the build writes them into the first script. */
  urls: string[] = [];
  private fetching?: Promise<void>;

  constructor(private readonly loader: Loader) {}

  /** The exports of a module, after fetching the scripts up to the one that defines it. */
  async import(moduleName: string): Promise<unknown> {
    while (!this.loader.modules[moduleName]?.def && this.urls.length) await this.fetchNext();
    return this.loader.import(moduleName);
  }

  private fetchNext(): Promise<void> {
    this.fetching ??= new Promise<void>((resolve, reject) => {
      const { currentModuleId } = shared;
      this.loader.loadJs(this.urls[0], (error) => {
        this.fetching = undefined;
        // The sign-in page of a public network comes under every address.
        if (error || shared.currentModuleId === currentModuleId) return reject(error ?? new Error("not a script"));
        this.urls.shift();
        resolve();
        // While there is a network: the worker may need the others where there is none.
        if (this.urls.length) whenIdle(() => this.fetchNext().catch(() => {}));
      });
    });
    return this.fetching;
  }
}

/** Safari knows no idle callback. */
const whenIdle = (work: () => void) => (globalThis.requestIdleCallback ?? setTimeout)(work);
