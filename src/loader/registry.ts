/*
 * Keeps the modules that a loader knows, with their aliases and groups, and finds the record for a
 * name. `addModule` is the way in for configured modules, definitions and names that `getModule`
 * meets for the first time; a second registration fills the existing record instead of replacing
 * it. Skins and languages turn into further dependencies there. The tables belong to one loader,
 * while the counter and the lists of new definitions are shared by all loaders of the page.
 */
import {
  CSS_EXT,
  computeLangPath,
  computeModulePath,
  getLanguageModule,
  JS_EXT,
  JS_TYPE,
  LANG_EXT,
  mergeDependencies,
  normalizeModuleName,
  siblingPath,
  typeOfName,
} from "./names";

export const LOADING = "loading";
export const INSTANTIATED = "instantiated";
export const DEFAULT_LANG = "en";

// biome-ignore lint/suspicious/noExplicitAny: a body takes whatever its dependencies export
export type ModuleFunction = (...exports: any[]) => unknown;

/**
 * Describes a module from its configuration to its exports. Without a `status` it has neither been
 * fetched nor instantiated.
 */
export interface ModuleRecord {
  name: string;
  deps?: string[];
  def?: ModuleFunction;
  type?: string;
  status?: typeof LOADING | typeof INSTANTIATED;
  /**
   * The value that the module gives to others.
   */
  exp?: unknown;
  error?: unknown;
  exports?: unknown;
  condition?: (loader: Registry, module: ModuleRecord) => unknown;
  after?: string[];
  preload?: boolean;
  /**
   * Modules that this one stands for; they become its dependencies, and the exports of the first
   * become its own.
   */
  use?: string[];
  initFn?: () => void;
  /**
   * Taken from the shared counter anew at each registration.
   */
  id?: number;
  path?: string;
  /**
   * A complete address, used without base URL, prefix or version.
   */
  fullpath?: string;
  debugPath?: string;
  noDebug?: boolean;
  group?: string;
  skinnable?: boolean;
  /**
   * The languages that the module has texts for.
   */
  lang?: string[];
  polyfill?: boolean;
  kitModule?: boolean;
}

export type ModuleTable = Record<string, Omit<ModuleRecord, "name">>;

export interface Group {
  name: string;
  base?: string;
  baseUrl?: string;
  /**
   * The keys are beginnings of module names.
   */
  patterns?: Record<string, { configFn?: (module: ModuleRecord) => void }>;
}

export interface LoaderConfig {
  baseUrl: string;
  combine: boolean;
  maxUrlSize?: number;
  pathPrefix: string;
  debug: boolean;
  loaderDebug: boolean;
  addVersion?: string | number;
  filter?: "debug" | "raw";
  skin?: string;
  lang?: string;
  /**
   * Further entries are kept as given, such as `kit` for the kit bridge.
   */
  [key: string]: unknown;
}

const defaults: LoaderConfig = { baseUrl: "/", combine: false, pathPrefix: "", debug: false, loaderDebug: false };

/** What all loaders of the page share. */
export const shared = {
  currentModuleId: 0,
  /** The definitions that arrived since the last file was completed, and those among them without a name. */
  definedModules: [] as ModuleRecord[],
  anonymousModules: [] as ModuleRecord[],
};

/** A record without inherited entries, so that a module may be called "constructor". */
function table<T>(): Record<string, T> {
  return Object.create(null);
}

/** The known modules, their aliases and their groups. */
export class Registry {
  config!: LoaderConfig;
  modules!: Record<string, ModuleRecord>;
  aliases!: Record<string, string>;
  groups!: Record<string, Group>;
  /**
   * In the order of their addition, which is the order in which patterns are applied.
   */
  groupList!: Group[];
  preloads!: string[];
  polyfillsLoaded!: boolean;

  reset(config: Partial<LoaderConfig> = {}): void {
    this.config = { ...defaults, ...config };
    this.modules = table();
    this.aliases = table();
    this.groups = table();
    this.groupList = [];
    this.preloads = [];
    this.polyfillsLoaded = false;
    // These lists are shared, so a reset, and thus a new loader, clears them for the other loaders
    // too.
    shared.definedModules = [];
    shared.anonymousModules = [];
    // One record serves all three names and is finished from the start, so none of them is ever
    // fetched.
    const pseudoModule: ModuleRecord = { name: "exports", deps: [], type: JS_TYPE, status: INSTANTIATED, exp: {} };
    for (const name of ["exports", "module", "require"]) this.modules[name] = pseudoModule;
  }

  log(...values: unknown[]): void {
    if (!this.config.loaderDebug) return;
    // A single value is logged as it is, so that the console can show an object's entries.
    console.log(values.length === 1 ? values[0] : values.map((value) => `${value} `).join(""));
  }

  addModules(map: ModuleTable): void {
    // Writes the name into the given object, which itself becomes the record when the name is new.
    for (const [name, module] of Object.entries(map)) this.addModule(Object.assign(module, { name }));
  }

  addModule(module: ModuleRecord, replaceDeps = false): ModuleRecord {
    const deps = module.deps?.length ? module.deps : "[]";
    this.log("adding module", module.name, "deps:", deps, "path:", module.path ?? module.fullpath);
    // A new polyfill may still have to be fetched, even if earlier ones were complete.
    if (module.polyfill) this.polyfillsLoaded = false;
    if (module.use) {
      module.deps = module.use;
      // Having a body, such a module needs no file of its own.
      module.def = (first) => first;
    }
    let registered = this.modules[module.name];
    if (registered) this.fillProps(registered, module, replaceDeps);
    else {
      this.initModuleInfo(module);
      registered = this.modules[module.name] = module;
    }
    if (module.preload) this.preloads.push(module.name);
    if (module.skinnable) this.addSkinDependencies(registered);
    if (module.lang) this.addLangDependencies(registered);
    // Last, because the paths of skins and languages come from the path without the prefix and get their own.
    if (module.path) registered.path = this.config.pathPrefix + module.path;
    // `LaterScripts` compares this counter before and after a script to see whether it defined
    // anything, so it must grow for known names too.
    registered.id = shared.currentModuleId++;
    return registered;
  }

  fillProps(existing: ModuleRecord, module: ModuleRecord, replaceDeps: boolean): void {
    // With "a" known and "a", "b" given, merging yields "a", "b"; a definition's own list replaces
    // the old one instead.
    const deps = replaceDeps ? module.deps : mergeDependencies(existing.deps ?? [], module.deps ?? []);
    // Fields that are undefined must not erase known ones, such as the configured path when the
    // definition arrives.
    const carried = Object.entries(module).filter(([, value]) => value !== undefined);
    Object.assign(existing, Object.fromEntries(carried), { deps });
  }

  initModuleInfo(module: ModuleRecord): void {
    // A group that the module names itself wins over the patterns.
    if (!module.group) this.filterGroups(module);
    // Follows the patterns, whose `configFn` may set a type.
    module.type ??= typeOfName(module.name);
  }

  /** The record for a name as the module `fromModule` sees it. */
  getModule(name: string, fromModule?: string): ModuleRecord {
    const fullName = normalizeModuleName(name, fromModule);
    // An alias is followed once; an alias of an alias is not resolved further.
    const target = this.aliases[fullName] ?? fullName;
    // An unknown name is registered on the spot, so the caller gets a record in any case.
    return this.modules[target] ?? this.addUndeclaredModule(target);
  }

  private addUndeclaredModule(name: string): ModuleRecord {
    const { lang } = this.config;
    if (lang && name.endsWith(LANG_EXT)) {
      this.log("adding language module", name);
      // In French the name "a/text.props" leads to the file "a/text_fr.props.js".
      return this.addModule({ name, type: JS_TYPE, deps: [], path: computeLangPath(name, lang, JS_EXT) });
    }
    this.log("adding undeclared module:", name);
    const type = typeOfName(name);
    const path = computeModulePath(name, type);
    // A full address must not get the base URL and the path prefix put before it.
    return this.addModule({ name, type, deps: [], [path.includes("://") ? "fullpath" : "path"]: path });
  }

  addAliases(map: Record<string, string>): void {
    for (const [alias, moduleName] of Object.entries(map)) this.addAlias(alias, moduleName);
  }

  addAlias(alias: string, moduleName: string): void {
    this.log("adding alias", alias, moduleName);
    this.aliases[alias] = moduleName;
  }

  addGroups(map: Record<string, Omit<Group, "name">>): void {
    for (const [name, group] of Object.entries(map)) this.addGroup(Object.assign(group, { name }));
  }

  addGroup(group: Group): void {
    this.log("adding group", group.name);
    // When both are given, `base` wins over `baseUrl`.
    if (group.base) group.baseUrl = group.base;
    this.groups[group.name] = group;
    this.groupList.push(group);
  }

  getGroup(name: string): Group | undefined {
    return this.groups[name];
  }

  /** Every match applies, so the last one decides the module's group. */
  filterGroups(module: ModuleRecord): void {
    for (const group of this.groupList) {
      for (const [prefix, pattern] of Object.entries(group.patterns ?? {})) {
        if (!module.name.startsWith(prefix)) continue;
        this.log("filtering module", module.name, group.name);
        module.group = group.name;
        // Runs after the group is set, so it can still change it.
        pattern.configFn?.(module);
      }
    }
  }

  addSkinDependencies(module: ModuleRecord): void {
    if (!module.path) return;
    // "ui/grid-min.js" gives "ui/assets/skins/sam/grid.css". The path serves as the name of the
    // style sheet's module, which is registered when it is first looked up.
    const styleSheet = siblingPath(module.path, `assets/skins/${this.config.skin ?? "sam"}`, CSS_EXT);
    this.log("adding skin dependency", module.path, styleSheet);
    module.deps = mergeDependencies(module.deps ?? [], [styleSheet]);
  }

  addLangDependencies(module: ModuleRecord): void {
    const wanted = this.config.lang ?? DEFAULT_LANG;
    // A language that the module does not list is replaced by English, without a look at whether
    // English is listed.
    const name = this.addLanguageModule(module, module.lang?.includes(wanted) ? wanted : DEFAULT_LANG);
    module.deps = mergeDependencies(module.deps ?? [], [name]);
  }

  addLanguageModule(module: ModuleRecord, lang: string): string {
    const name = getLanguageModule(module.name, lang);
    // For "ui/grid-min.js" in English this is "ui/lang/grid_en.js"; a module without a path passes
    // none on.
    const path = module.path && siblingPath(module.path, "lang", `_${lang}${JS_EXT}`);
    // The module's group goes along, so that the texts come from the same base URL.
    this.addModule({ name, type: JS_TYPE, deps: ["intl"], path, group: module.group });
    return name;
  }
}
