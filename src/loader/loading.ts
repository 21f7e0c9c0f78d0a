/*
 * Turns a list of modules into URLs, fetches them and connects the definitions that arrive with
 * the modules that were asked for. `loadAll` sorts the modules into tasks by type and base URL,
 * and `loadQueue` starts all tasks at once and calls back after the last one. Between them and the
 * page stands a plug-in for each type, which `loadFile` chooses. Scripts leave their definitions
 * in the shared lists, which `resolveAnonymousJsModules` empties after each script, before the
 * next one can add its own.
 */
import {
  computeLangPath,
  extension,
  JS_EXT,
  JS_TYPE,
  LANG_EXT,
  removeMinExt,
  typeOfName,
  withoutExtension,
} from "./names";
import { addStyleSheet, loadScript, logError } from "./page";
import { INSTANTIATED, LOADING, type LoaderConfig, type ModuleRecord, Registry, shared } from "./registry";

/**
 * Also holds when the configuration gives 0.
 */
export const DEFAULT_MAX_URL_SIZE = 2000;

/**
 * Called without an argument when the file has arrived.
 */
type Loaded = (error?: unknown) => void;

/** How the files of one type of module are fetched, and how such a module is instantiated. */
export interface Plugin<L> {
  type: string;
  load(url: string, loader: L, callback: Loaded, ctx?: unknown): void;
  instantiate(module: ModuleRecord, loader: L): void;
}

/**
 * One file to fetch, which may bring several modules.
 */
interface LoadTask {
  type: string;
  url: string;
  /** In the order of their paths in the URL. */
  modules: ModuleRecord[];
}

interface QueueInfo {
  type: string;
  loadTasks: LoadTask[];
  /** For each base URL the combined task that is being filled. */
  combos: Map<string, LoadTask>;
}

/** A file is fetched once: when it defined nothing, its module goes on without a body. */
export function needsFile(module: ModuleRecord): boolean {
  // A module that is being fetched has a status too, so it is not fetched a second time.
  return !module.def && !module.status;
}

/** The URLs of module files and their fetching. */
export class FileLoading extends Registry {
  plugins!: Record<string, Plugin<this>>;
  /** The number of scripts being fetched. */
  nbLoading!: number;
  /**
   * Called before a script is fetched, and again with `completed` after its callback has run.
   */
  onLoad?: (nbLoading: number, loader: this, url: string, completed?: boolean) => void;

  override reset(config?: Partial<LoaderConfig>): void {
    super.reset(config);
    this.nbLoading = 0;
  }

  getModulePath(module: ModuleRecord): string | undefined {
    const { filter, debug, lang } = this.config;
    let { path } = module;
    if (!path) return undefined;
    // `filter` wins over `debug`: with "raw" the path stays as it is even in debug mode.
    if ((filter ?? (debug ? "debug" : "raw")) === "debug") {
      // A debug path is taken unchanged. Otherwise "lib/x.min.js" becomes "lib/x.js", except for
      // kit modules and those with `noDebug`.
      if (module.debugPath) path = module.debugPath;
      else if (!module.kitModule && !module.noDebug) path = removeMinExt(withoutExtension(path)) + extension(path);
    }
    // An underscore anywhere in the path counts as a language that is already there. In French
    // "lang/text.props.js" becomes "lang/text_fr.props.js".
    if (lang && path.endsWith(LANG_EXT + JS_EXT) && !path.includes("_"))
      path = computeLangPath(withoutExtension(path), lang, JS_EXT);
    this.log("getModulePath:", module.name, module.path, path);
    return path;
  }

  getBaseUrl(module: ModuleRecord): string {
    return (module.group && this.getGroup(module.group)?.baseUrl) || this.config.baseUrl;
  }

  getQueueInfos(modules: ModuleRecord[]): Map<string, QueueInfo> {
    const queueInfos = new Map<string, QueueInfo>();
    const maxUrlSize = this.config.maxUrlSize || DEFAULT_MAX_URL_SIZE;
    // The list is worked through from its end; `filter` has made a copy, so the caller's order
    // stays.
    for (const module of modules.filter(needsFile).reverse())
      this.getQueueModuleInfo(module, queueInfos, module.type ?? typeOfName(module.name), maxUrlSize);
    return queueInfos;
  }

  getQueueModuleInfo(module: ModuleRecord, queueInfos: Map<string, QueueInfo>, type: string, maxUrlSize: number): void {
    const path = this.getModulePath(module);
    const baseUrl = this.getBaseUrl(module);
    let queue = queueInfos.get(type);
    if (!queue) queueInfos.set(type, (queue = this.createQueueInfo(type)));
    // Combining needs a path below a shared base, which a full address does not have; polyfills
    // are fetched one by one as well.
    if (!this.config.combine || !path || module.fullpath || module.polyfill) {
      queue.loadTasks.push({ type, url: this.computeNotCombinedUrl(module, baseUrl, path), modules: [module] });
      return;
    }
    let combo = queue.combos.get(baseUrl);
    // The 1 is for the separator. A path that is too long by itself still gets a URL of its own.
    if (!combo || combo.url.length + path.length + 1 > maxUrlSize) {
      combo = this.createCombo(type, baseUrl);
      // The full task stays in `loadTasks`; only the one to be filled next is replaced.
      queue.combos.set(baseUrl, combo);
      queue.loadTasks.push(combo);
    }
    combo.url += (combo.url.endsWith("?") ? "" : "&") + path;
    combo.modules.push(module);
  }

  createQueueInfo(type: string): QueueInfo {
    return { type, loadTasks: [], combos: new Map() };
  }

  createCombo(type: string, baseUrl = this.config.baseUrl): LoadTask {
    // Without its slash the base "/" gives "?a/b&c", and "/combo" gives "/combo?a/b&c".
    let url = baseUrl.replace(/\/$/, "");
    if (!url.includes("?")) url += "?";
    else if (!url.endsWith("?")) url += "&";
    if (this.config.addVersion) url += `v=${this.config.addVersion}`;
    return { type, url, modules: [] };
  }

  computeNotCombinedUrl(module: ModuleRecord, baseUrl: string, path = ""): string {
    if (module.fullpath) return module.fullpath;
    const version = this.config.addVersion && `v=${this.config.addVersion}`;
    // After a base such as "/combo?" the version comes first, "/combo?v=12&a/b"; otherwise it ends
    // the URL, "/a/b?v=12".
    if (baseUrl.endsWith("?")) return baseUrl + (version ? `${version}&` : "") + path;
    return baseUrl + (baseUrl.endsWith("/") ? "" : "/") + path + (version ? `?${version}` : "");
  }

  /** Calls back within this call when there is no file to fetch. */
  loadAll(modules: ModuleRecord[], callback: () => void, ctx?: unknown): void {
    const tasks = [...this.getQueueInfos(modules).values()].flatMap((queue) => queue.loadTasks);
    // Set after the tasks are made, because `needsFile` passes over modules that have a status.
    for (const module of modules) module.status = LOADING;
    if (tasks.length) this.loadQueue(tasks, callback, ctx);
    else callback.call(ctx);
  }

  loadQueue(tasks: LoadTask[], callback: () => void, ctx?: unknown): void {
    // Counted before the first fetch, so an early answer cannot end the queue while others are
    // still to be started.
    let open = tasks.length;
    // Definitions from before this queue must not count as those of its first file.
    shared.definedModules = [];
    shared.anonymousModules = [];
    for (const { url, type, modules } of tasks) {
      this.loadFile(url, type, modules, (error) => {
        open--;
        if (error) {
          logError(`error loading url ${url}: ${error}`);
          // A failed module counts as finished, so its file is not fetched again and those that
          // wait can go on; `error` keeps the reason.
          for (const module of modules) Object.assign(module, { status: INSTANTIATED, error });
        } else {
          this.log("url loaded:", url);
          // Comes before the final callback, which needs the definitions under their names.
          if (type === JS_TYPE) this.resolveAnonymousJsModules(modules, url);
        }
        if (!open) callback.call(ctx);
      });
    }
  }

  loadFile(url: string, type: string, modules: ModuleRecord[], callback: Loaded, ctx?: unknown): void {
    const plugin = this.plugins[type];
    if (!plugin) throw new Error(`unknown module type: ${type}`);
    this.log(
      "loading",
      url,
      "for",
      modules.map(({ name }) => name),
    );
    plugin.load(url, this, callback, ctx);
  }

  loadJs(url: string, callback: Loaded, ctx?: unknown): void {
    this.log("loading script", url);
    this.nbLoading++;
    this.onLoad?.(this.nbLoading, this, url);
    // The count goes down before the callback, so a callback that starts another script counts
    // from the right number.
    loadScript(url, (error) => {
      this.nbLoading--;
      callback.call(ctx, error);
      this.onLoad?.(this.nbLoading, this, url, true);
    });
  }

  loadCss(url: string, callback?: Loaded, ctx?: unknown): void {
    addStyleSheet(url);
    // Does not wait for the style sheet; the timer only keeps the callback out of the current
    // call.
    if (callback) setTimeout(() => callback.call(ctx), 1);
  }

  /** The modules that a fetched script defined without a name are those that its URL names, in the same order. */
  resolveAnonymousJsModules(modules: ModuleRecord[], url: string): void {
    // Both lists are taken and replaced first, so the next script starts with empty ones even when
    // this one ends in an error.
    const { definedModules, anonymousModules } = shared;
    shared.definedModules = [];
    shared.anonymousModules = [];
    // Position is the only link between a nameless definition and its module, so with differing
    // counts none is named.
    if (anonymousModules.length && definedModules.length !== modules.length) {
      const counts = `${definedModules.length} loaded ${modules.length}`;
      logError(`cannot resolve anonymous modules: ${counts}expected in ${url}`);
      return;
    }
    definedModules.forEach((definition, position) => {
      // Definitions with a name were registered when they arrived; here they only hold their
      // position.
      if (definition.name || !modules[position]) return;
      definition.name = modules[position].name;
      this.log("resolving anonymous module", definition.name);
      this.addModule(definition, true);
    });
  }
}
