/*
 * Ties the module tables, the fetching and the kit support into the loader that a page uses. Page
 * scripts call `define` and `require`, which `installModuleFunctions` forwards to one loader.
 * `configure` takes settings and module tables, and `configureFromPaths` translates another form
 * of configuration into a `configure` call. A definition with a name is registered at once, while
 * one without waits in the shared lists until the URL of its file gives it a name.
 */
import { assign, interopDefault, interopWildcard } from "./interop";
import { current, KitBridge } from "./kit-bridge";
import type { Plugin } from "./loading";
import { CSS_TYPE, extension, JS_EXT, JS_TYPE, MIN_EXT1 } from "./names";
import { page } from "./page";
import {
  type Group,
  INSTANTIATED,
  type LoaderConfig,
  type ModuleFunction,
  type ModuleRecord,
  type ModuleTable,
  shared,
} from "./registry";

interface Configuration extends Partial<LoaderConfig> {
  modules?: ModuleTable;
  groups?: Record<string, Omit<Group, "name">>;
  aliases?: Record<string, string>;
  deps?: string[];
  callback?: ModuleFunction;
}

/** The configuration form that is common to page module loaders. */
interface PathsConfiguration {
  paths?: Record<string, string | string[]>;
  meta?: ModuleTable;
  shim?: ModuleTable;
  group?: string;
  modules?: ModuleTable;
  aliases?: Record<string, string>;
}

const JsPlugin: Plugin<Loader> = {
  type: JS_TYPE,
  load: (url, loader, callback, ctx) => loader.loadJs(url, callback, ctx),
  instantiate: (module, loader) => loader.instantiateJsModule(module),
};

const CssPlugin: Plugin<Loader> = {
  type: CSS_TYPE,
  load: (url, loader, callback, ctx) => loader.loadCss(url, callback, ctx),
  instantiate(module) {
    // A style sheet has no body to run, so the status is all it needs.
    module.status = INSTANTIATED;
  },
};

export class Loader extends KitBridge {
  constructor(config?: Partial<LoaderConfig>) {
    super();
    this.reset(config);
  }

  static getCurrentLoader(): Loader {
    return (current.loader ??= new Loader()) as Loader;
  }

  static configure(conf: Configuration): void {
    Loader.getCurrentLoader().configure(conf);
  }

  override reset(config?: Partial<LoaderConfig>): void {
    super.reset(config);
    // A new table each time, so a reset also drops plug-ins that were added to the old one.
    this.plugins = { [JS_TYPE]: JsPlugin, [CSS_TYPE]: CssPlugin };
  }

  /** Takes the entries in their order: a path prefix holds for the modules that follow it. */
  configure(conf: Configuration): void {
    this.log({ configure: conf });
    for (const [key, value] of Object.entries(conf)) {
      if (key === "modules") this.addModules(value as ModuleTable);
      else if (key === "groups") this.addGroups(value as NonNullable<Configuration["groups"]>);
      else if (key === "aliases") this.addAliases(value as Record<string, string>);
      else this.config[key] = value;
    }
    // Required after the loop, so `deps` may stand before the `modules` entry that describes them.
    if (conf.deps) this.require(conf.deps, conf.callback);
  }

  /** Takes an optional name, an optional list of dependencies, and the body or the value of the module. */
  define(...args: unknown[]): void {
    const name = typeof args[0] === "string" ? (args.shift() as string) : undefined;
    // A list counts as dependencies only when a body or value follows it: `define([1, 2])` defines
    // the list itself.
    const deps = Array.isArray(args[0]) && args[1] != null ? (args.shift() as string[]) : [];
    this.defineModule(name, deps, args[0]);
  }

  defineModule(givenName: string | undefined, deps: string[], def: unknown): void {
    const name = givenName ?? ((page.__moduleName as string | undefined) || "");
    const body = typeof def === "function" ? (def as ModuleFunction) : () => def;
    const module: ModuleRecord = { name, deps, def: body, type: JS_TYPE };
    // Named definitions are listed too, because nameless ones are later matched by their position
    // among all definitions of the file.
    shared.definedModules.push(module);
    // With `true` the definition's own dependencies replace those known from the configuration.
    if (name) this.addModule(module, true);
    else shared.anonymousModules.push(module);
    // The page's name serves one definition without a name and is then used up.
    if (!givenName) page.__moduleName = undefined;
  }

  /** Makes this loader the current one, which the page's module functions forward to. */
  installModuleFunctions(): void {
    current.loader = this;
    const entryPoints = {
      config: (config: PathsConfiguration) => this.configureFromPaths(config),
      configure: (conf: Configuration) => this.configure(conf),
    };
    // Arrow functions keep `this`, since page scripts call these without an object. Scripts
    // commonly test for `define.amd` before they call `define`.
    assign(page, {
      define: assign((...args: unknown[]) => this.define(...args), { amd: {} }),
      require: assign((...args: Parameters<Loader["require"]>) => this.require(...args), entryPoints),
      requirejs: { ...entryPoints },
      _interopRequireDefault: interopDefault,
      _interopRequireWildcard: interopWildcard,
    });
  }

  configureFromPaths(config: PathsConfiguration): void {
    const { paths = {}, meta, shim, group, aliases = {} } = config;
    // A copy, so that the entries from `paths` are not added to the caller's table.
    const modules: ModuleTable = { ...config.modules };
    for (const [name, given] of Object.entries(paths)) {
      const path = (Array.isArray(given) ? given[0] : given)?.replace(/^\/webjars\//, "");
      if (path) modules[name] = { path: filePath(name, path), group };
    }
    // `shim` counts only when there is no `meta`, and fields for a name without a module here are
    // ignored.
    for (const [name, fields] of Object.entries(meta ?? shim ?? {})) if (modules[name]) assign(modules[name], fields);
    // A group made here has no base, so its modules are fetched from the loader's `baseUrl`.
    if (group && !this.getGroup(group)) this.addGroup({ name: group });
    this.configure({ modules, aliases });
  }
}

assign(Loader.prototype.define, { amd: {} });

function filePath(name: string, path: string): string {
  // For a module `y`, "lib/y/index" gives "y.min.js", while "lib/x" gives "lib/x.min.js" and
  // "x/1.0/x.js" stays as it is.
  if (path.endsWith("index") || path.endsWith(`index${JS_EXT}`)) return name + MIN_EXT1 + JS_EXT;
  return extension(path) ? path : path + MIN_EXT1 + JS_EXT;
}
