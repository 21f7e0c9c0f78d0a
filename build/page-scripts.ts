import { createHash } from "node:crypto";
import { posix } from "node:path";
import { build } from "esbuild";
import type { Plugin, Rollup } from "vite";
import { moduleName, sourceRoot } from "./modules";

const firstModule = "vl-mobile/bv-main";

/**
 * Joins the named modules that the build writes into a few scripts. The page's own one begins with the module loader and
 * holds what the start needs; only its last statement runs anything: it requires the start-up module. The others define
 * what is import()ed later, and the loader fetches them in their order (src/loader/later-scripts.ts).
 */
export function pageScripts(): Plugin {
  return {
    name: "page-scripts",
    apply: "build",
    enforce: "post",
    configResolved({ plugins }) {
      // It wraps each import() in a preloading of files that do not exist here, and brings the name "module" into
      // the importer's dependencies, which would replace the importer's exports.
      delete plugins.find(({ name }) => name === "vite:build-import-analysis")!.transform;
    },
    renderDynamicImport({ targetChunk }) {
      if (!targetChunk) return null;
      // The bundler still writes its own, relative name behind the full one; the loader takes the first only.
      const name = JSON.stringify(targetChunk.fileName.replace(/\.js$/, ""));
      return { left: `globalThis.BVUI.laterScripts.import(${name},`, right: ")" };
    },
    async generateBundle(_options, bundle) {
      const [first, ...later] = scriptsOf(bundle).map((files, place) =>
        files.map((file) => {
          const chunk = bundle[file] as Rollup.OutputChunk;
          const named = withFullNames(chunk.code);
          const code = file.startsWith("language/text_") ? runWhenRead(named, chunk.exports) : named;
          delete bundle[file];
          // A module's helpers stand before its definition, under short names that other modules use as well.
          return `(function(){${(place ? compiledLater(code) : code).trim()}\n})();`;
        }),
      );
      const laterFiles = later.map((modules) => {
        const source = inAscii(modules.join("\n"));
        // An old first script must not meet a newer second one in a browser's cache.
        const fileName = `application-${createHash("sha256").update(source).digest("hex").slice(0, 8)}.js`;
        this.emitFile({ type: "asset", fileName, source });
        return fileName;
      });
      const loader = await build({
        entryPoints: [`${sourceRoot}/loader/install.ts`],
        bundle: true,
        write: false,
        minify: true,
        format: "iife",
        target: "es2020",
      });
      const start = [
        'define("vl-mobile",["vl-mobile/bv-main"],function(main){return main});',
        "globalThis.__moduleName=undefined;",
        `BVUI.laterScripts.urls=${JSON.stringify(laterFiles)};`,
        'require(["vl-mobile/bv-main"],function(main){',
        'if(typeof define==="function"&&define.amd)define("vl-mobile",[],function(){return main});',
        'else globalThis["vl-mobile"]=main});',
      ].join("");
      const source = [loader.outputFiles[0].text.trim(), ...first, start].join("\n");
      this.emitFile({ type: "asset", fileName: "application.js", source: inAscii(source) });
    },
  };
}

/**
 * The files of each script: the first module and everything that it needs, then what these import() while they run and
 * everything that this needs, and so on.
 */
function scriptsOf(bundle: Rollup.OutputBundle): string[][] {
  const chunks = Object.values(bundle).filter((output) => output.type === "chunk");
  const placed = new Set<string>();
  const scripts: string[][] = [];
  let next = [`${firstModule}.js`];
  while (next.length) {
    const files = new Set(next);
    for (const file of files)
      for (const needed of (bundle[file] as Rollup.OutputChunk).imports) if (!placed.has(needed)) files.add(needed);
    for (const file of files) placed.add(file);
    scripts.push([...files]);
    next = chunks
      .filter(({ fileName }) => files.has(fileName))
      .flatMap(({ dynamicImports }) => dynamicImports)
      .filter((file) => !placed.has(file));
  }
  // No screen needs these, but each module can be asked for by its name.
  scripts.at(-1)!.push(...chunks.map(({ fileName }) => fileName).filter((file) => !placed.has(file)));
  return scripts;
}

/** The loader would have to work out each of the two thousand relative names of dependencies at every start. */
const withFullNames = (code: string) =>
  code.replace(/define\("([^"]+)",\[[^\]]*\]/, (head, name: string) =>
    head.replace(/"(\.[^"]+)"/g, (_, dependency: string) => `"${posix.join(posix.dirname(name), dependency)}"`),
  );

/** A function in brackets is compiled while the script is read; without them only when it is called. */
const compiledLater = (code: string) =>
  code.replace(/(define\("[^"]*",(?:\[[^\]]*\],)?)\((function[\s\S]*\})\)\)/, "$1$2)");

/** One table of texts is used, and to make the others would take a good part of the start. */
const runWhenRead = (code: string, [name]: string[]) =>
  code.replace(
    /(define\("[^"]*",\[[^\]]*\],)\((function[\s\S]*\})\)\)/,
    `$1function(e,...needed){let own;Object.defineProperty(e,"${name}",{enumerable:true,` +
      `get(){if(!own)($2)(own={},...needed);return own.${name}}})})`,
  );

/** A single character beyond Latin-1 would have the browser keep and read the whole script in double width. */
const inAscii = (source: string) =>
  source.replace(/[^\0-\x7f]/g, (letter) => `\\u${letter.charCodeAt(0).toString(16).padStart(4, "0")}`);

/**
 * Each source file is a module of its own. The libraries of the start share one, since one for each would make circles;
 * each later one has its own, so that what needs one of them does not start them all.
 */
export const manualChunks: Rollup.GetManualChunk = (id, { getModuleIds, getModuleInfo }) => {
  const name = moduleName(id);
  if (name) return name;
  if (!early.size) {
    for (const id of getModuleIds()) if (moduleName(id) === firstModule) early.add(id);
    for (const id of early) for (const needed of getModuleInfo(id)?.importedIds ?? []) early.add(needed);
  }
  const library = id.match(/.*\/node_modules\/((?:@[^/]+\/)?[^/]+)/)?.[1];
  return library && !early.has(id) ? library : "vendor";
};

/** The files that the first module needs. */
const early = new Set<string>();
