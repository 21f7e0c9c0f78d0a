import { CSS_EXT, CSS_TYPE, JS_EXT } from "./names";
import { page } from "./page";
import { INSTANTIATED, type ModuleFunction, type ModuleRecord, shared } from "./registry";
import { emptyFunction, Resolution } from "./resolution";

interface KitInstance {
  UA: Record<string, unknown>;
  BVUI?: object;
  merge(...records: unknown[]): object;
}

interface KitMetadata {
  requires?: string[];
  use?: string[];
  condition?: { ua?: string; test?: (kit: KitInstance) => unknown };
  lang?: string[];
  skinnable?: boolean;
  type?: string;
}

interface Kit {
  (): KitInstance;
  version: string;
  Env: Record<string, { modules?: Record<string, KitMetadata> }>;
  prototype: { use(...args: unknown[]): void };
  add(
    name: string,
    definition: (kit: KitInstance, name: string) => void,
    version?: string,
    metadata?: KitMetadata,
  ): void;
}

/** How a page tells the loader of such a kit, in the configuration entry `kit`. */
interface KitSettings {
  /** The page global that holds the kit. */
  global?: string;
  /** The kit's own modules, which are there with its instance. */
  baseModules?: string[];
}

/** The loader that the page's script uses. */
export const current: { loader?: Pick<KitBridge, "addModule" | "use"> } = {};

/** Serves the modules of another module kit that the page may hold. */
export class KitBridge extends Resolution {
  /** The kit's metadata when the page's kit has none of its own. */
  static kitModules: Record<string, KitMetadata> = {};

  kitInstance?: KitInstance;

  private kitSettings = () => (this.config.kit ?? {}) as KitSettings;

  installKitBridge(): void {
    const kit = page[this.kitSettings().global ?? ""] as Kit | undefined;
    if (!kit || this.kitInstance) return;
    const instance = kit();
    this.kitInstance = instance;
    const currentLoader = () => current.loader ?? this;
    kit.add = (name, definition, _version, metadata) => {
      const module: ModuleRecord = {
        name,
        deps: metadata?.requires ?? [],
        skinnable: metadata?.skinnable,
        def() {
          definition(instance, name);
          page.BVUI = instance.BVUI = instance.merge(page.BVUI, instance.BVUI);
          return instance;
        },
      };
      shared.definedModules.push(module);
      currentLoader().addModule(module);
    };
    kit.prototype.use = (...args) => currentLoader().use(...args);
    this.addKitModules(kit.Env[kit.version]?.modules);
  }

  addKitModules(mods = KitBridge.kitModules): void {
    this.log("adding kit modules");
    this.log(mods);
    for (const [name, { requires, use, condition, lang, skinnable, type }] of Object.entries(mods)) {
      this.addModule({
        name,
        use,
        path: use ? undefined : `${name}/${name}-min${type === CSS_TYPE ? CSS_EXT : JS_EXT}`,
        deps: requires,
        condition: condition && (() => this.meetsCondition(condition)),
        lang,
        skinnable,
        type,
        kitModule: true,
      });
    }
    for (const name of this.kitSettings().baseModules ?? [])
      this.addModule({ name, deps: [], def: emptyFunction, status: INSTANTIATED, exp: this.kitInstance });
  }

  private meetsCondition({ ua, test }: NonNullable<KitMetadata["condition"]>): boolean {
    const kit = this.kitInstance;
    if (!kit) return true;
    if (ua) return Boolean(kit.UA[ua]);
    return test ? Boolean(test(kit)) : true;
  }

  /** Takes module names, then a function that gets the kit's instance. */
  use(...args: unknown[]): void {
    const names = args.filter((arg) => typeof arg === "string");
    const callback = args.filter((arg) => typeof arg !== "string").pop() as ModuleFunction | undefined;
    this.require(names, () => callback?.call(page, this.kitInstance));
  }
}
