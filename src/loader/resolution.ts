import { FileLoading, needsFile } from "./loading";
import { logError, logWarn, page } from "./page";
import { INSTANTIATED, type ModuleFunction, type ModuleRecord } from "./registry";
import { type Edge, toposort } from "./toposort";

export function emptyFunction(): void {}

/** Finds what a require still needs and instantiates it, each module after all of its dependencies. */
export class Resolution extends FileLoading {
  /** The dependencies of the require in progress. */
  requiring?: string[];

  require(deps: string[], callback: ModuleFunction = emptyFunction): void {
    if (!Array.isArray(deps)) throw new Error(`Error in require: first arg (dependencies) should be an array ${deps}`);
    if (this.requiring) {
      setTimeout(() => this.require(deps, callback), 10);
      return;
    }
    this.log("require", deps);
    this.requiring = deps;
    this.internRequires(deps, (...exports) => {
      this.requiring = undefined;
      callback.apply(this, exports);
    });
  }

  import(moduleName: string): Promise<unknown> {
    return new Promise((resolve, reject) => {
      this.require([moduleName], (exported) => {
        const { error } = this.getModule(moduleName);
        if (error) reject(error);
        else resolve(exported);
      });
    });
  }

  /** The current export of a module, whether it is instantiated or not. */
  commonJsRequire(name: string, fromModule?: string): unknown {
    return this.getModule(name, fromModule).exp;
  }

  internRequires(deps: string[], callback: ModuleFunction): void {
    try {
      const unresolvedModules = this.getUnresolvedDependencies(deps);
      if (!unresolvedModules.length) {
        setTimeout(() => this.applyModuleFn(deps, callback, "intern require"), 0);
        return;
      }
      const fetches = unresolvedModules.some(needsFile);
      this.loadAll(unresolvedModules, () => {
        // Resolving again after each walk would give these modules in this order, less the instantiated ones, and
        // take most of the start-up time: so that waits until the walks get no further.
        let left = unresolvedModules;
        let before: number;
        do {
          before = left.length;
          this.instantiateAllPossible(left);
          left = left.filter((module) => !isInstantiated(module));
        } while (left.length && left.length < before);
        if (fetches || left.length < unresolvedModules.length) {
          this.internRequires(deps, callback);
          return;
        }
        this.requiring = undefined;
        logError(`cannot instantiate: ${left.map(({ name }) => name).join(", ")}`);
      });
    } catch (error) {
      // A module of an unknown type ends this require only: those that wait for it must still run.
      this.requiring = undefined;
      throw error;
    }
  }

  getUnresolvedDependencies(deps: string[]): ModuleRecord[] {
    const depsMap = new Map<string, ModuleRecord>();
    const graph: Edge[] = [];
    // The preloads are walked too, or one whose dependencies nobody else needs would hold up every require.
    this.getUnresolved([...this.addPolyfillsToDeps(deps, graph), ...this.preloads], undefined, depsMap, graph);
    for (const { name, after = [] } of depsMap.values())
      for (const later of after) if (depsMap.has(later)) graph.push([name, later]);
    const orderedModules = toposort(graph).flatMap((name) => depsMap.get(name) ?? []);
    const preloaded = this.preloads.map((name) => this.getModule(name));
    // A polyfill that is not needed here was instantiated by the walk and still stands in the graph.
    return [...new Set([...preloaded, ...orderedModules])].filter((module) => !isInstantiated(module));
  }

  /** Each polyfill is put before the names of the first require that follows its registration. */
  addPolyfillsToDeps(deps: string[], depsGraph: Edge[]): string[] {
    if (this.polyfillsLoaded) {
      this.log("polyfills already loaded");
      return deps;
    }
    const polyfills = Object.values(this.modules).filter(({ polyfill, condition }) => polyfill && condition);
    const names = polyfills.map(({ name }) => name);
    this.log("adding polyfills:", names);
    for (const polyfill of names) for (const name of deps) depsGraph.push([polyfill, name]);
    this.polyfillsLoaded = true;
    return [...names, ...deps];
  }

  getUnresolved(
    deps: string[],
    fromModule: string | undefined,
    depsMap: Map<string, ModuleRecord>,
    depsGraph: Edge[],
  ): void {
    for (const dep of deps) this.getUnresolvedDep(dep, fromModule, depsMap, depsGraph);
  }

  getUnresolvedDep(
    dep: string,
    fromModule: string | undefined,
    depsMap: Map<string, ModuleRecord>,
    depsGraph: Edge[],
  ): void {
    const module = this.getModule(dep, fromModule);
    if (isInstantiated(module) || depsMap.has(module.name)) return;
    depsMap.set(module.name, module);
    if (typeof module.condition === "function" && !module.condition(this, module)) {
      this.log("false condition for module ", module.name);
      module.def = emptyFunction;
      this.instantiateModule(module);
      return;
    }
    depsGraph.push([module.name, fromModule ?? "root"]);
    this.getUnresolved(module.deps ?? [], module.name, depsMap, depsGraph);
  }

  /** From the last to the first: what a module needs stands before it, so each pass takes one more layer. */
  instantiateAllPossible(modules: ModuleRecord[]): void {
    for (let i = modules.length - 1; i >= 0; i--) this.instantiateIfPossible(modules[i]);
  }

  instantiateIfPossible(module: ModuleRecord): void {
    // The file of this module may have failed in the same pass.
    if (isInstantiated(module)) return;
    const { deps = [], name } = module;
    if (deps.every((dep) => isInstantiated(this.getModule(dep, name)))) this.instantiateModule(module);
  }

  instantiateModule(module: ModuleRecord): void {
    this.log("instantiating module", module.name);
    this.plugins[module.type ?? ""].instantiate(module, this);
    if (module.preload) this.preloads = this.preloads.filter((name) => name !== module.name);
    if (module.initFn) {
      this.log("calling init fn for module", module.name);
      module.initFn();
    }
  }

  instantiateJsModule(module: ModuleRecord): void {
    const { deps = [], def, name, exports } = module;
    if (def) module.exp = this.applyModuleFn(deps, def, name);
    else logWarn(`Module "${name}" has no definition function`);
    if (exports) module.exp = this.calcExport(exports, module);
    module.status = INSTANTIATED;
  }

  /** The value that the function exports; what it throws is reported and its dependants go on. */
  applyModuleFn(deps: string[], def: ModuleFunction, fromModule: string): unknown {
    const exports = {};
    const module: { exports?: unknown } = {};
    const values = deps.map((dep) => {
      if (dep === "exports") return exports;
      if (dep === "module") return module;
      if (dep === "require") return (name: string) => this.commonJsRequire(name, fromModule);
      return this.getModule(dep, fromModule).exp;
    });
    let result: unknown;
    try {
      result = def.apply(page, values);
    } catch (error) {
      logError(`error: "${error}" in instantiating module: ${fromModule}`);
    }
    if (deps.includes("module")) return module.exports;
    return deps.includes("exports") ? exports : result;
  }

  calcExport(exports: unknown, module: ModuleRecord): unknown {
    if (typeof exports === "string") return page[exports];
    if (typeof exports === "function")
      return this.applyModuleFn(module.deps ?? [], exports as ModuleFunction, module.name);
    return exports;
  }
}

function isInstantiated(module: ModuleRecord): boolean {
  return module.status === INSTANTIATED;
}
