import { posix } from "node:path";
import { build } from "esbuild";
import type { Plugin, Rollup } from "vite";
import { moduleName, sourceRoot } from "./modules";

/**
 * Joins the module loader and the named modules that the build writes into the one script of the page.
 * Only the last statement runs anything: it requires the start-up module.
 */
export function singleScript(): Plugin {
  return {
    name: "single-script",
    apply: "build",
    enforce: "post",
    configResolved({ plugins }) {
      // It wraps each import() in a preloading of files that do not exist here, and brings the name "module" into
      // the importer's dependencies, which would replace the importer's exports.
      delete plugins.find(({ name }) => name === "vite:build-import-analysis")!.transform;
    },
    renderDynamicImport({ targetChunk }) {
      if (!targetChunk) return null;
      // The script stays one file: a module that is imported later has its body run then, not at the start.
      // The bundler still writes its own, relative name behind the full one; the loader takes the first only.
      const name = JSON.stringify(targetChunk.fileName.replace(/\.js$/, ""));
      return { left: `globalThis.BVUI.Loader.getCurrentLoader().import(${name},`, right: ")" };
    },
    async generateBundle(_options, bundle) {
      const early = startedModules(bundle);
      const modules: string[] = [];
      for (const [file, output] of Object.entries(bundle)) {
        if (output.type !== "chunk") continue;
        const named = withFullNames(output.code);
        const code = early.has(file) ? named : compiledLater(named);
        // A module's helpers stand before its definition, under short names that other modules use as well.
        modules.push(`(function(){${code.trim()}\n})();`);
        delete bundle[file];
      }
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
        'require(["vl-mobile/bv-main"],function(main){',
        'if(typeof define==="function"&&define.amd)define("vl-mobile",[],function(){return main});',
        'else globalThis["vl-mobile"]=main});',
      ].join("");
      const source = [loader.outputFiles[0].text.trim(), ...modules, start].join("\n");
      this.emitFile({ type: "asset", fileName: "application.js", source: inAscii(source) });
    },
  };
}

/** The modules that run at the start: the first one and everything that it imports. */
function startedModules(bundle: Rollup.OutputBundle): Set<string> {
  const early = new Set(Object.keys(bundle).filter((file) => (bundle[file] as Rollup.OutputChunk).isEntry));
  for (const file of early) for (const needed of (bundle[file] as Rollup.OutputChunk).imports) early.add(needed);
  return early;
}

/** The loader would have to work out each of the two thousand relative names of dependencies at every start. */
const withFullNames = (code: string) =>
  code.replace(/define\("([^"]+)",\[[^\]]*\]/, (head, name: string) =>
    head.replace(/"(\.[^"]+)"/g, (_, dependency: string) => `"${posix.join(posix.dirname(name), dependency)}"`),
  );

/** A function in brackets is compiled while the script is read; without them only when it is called. */
const compiledLater = (code: string) =>
  code.replace(/(define\("[^"]*",(?:\[[^\]]*\],)?)\((function[\s\S]*\})\)\)/, "$1$2)");

/** A single character beyond Latin-1 would have the browser keep and read the whole script in double width. */
const inAscii = (source: string) =>
  source.replace(/[^\0-\x7f]/g, (letter) => `\\u${letter.charCodeAt(0).toString(16).padStart(4, "0")}`);

/** Libraries that start when they are first used; nothing else may need them. */
const lateLibrary = /\/node_modules\/(photoswipe)\//;

/** Each source file is a module of its own; the libraries share one, since one for each would make circles. */
export function manualChunks(id: string): string {
  return moduleName(id) ?? id.match(lateLibrary)?.[1] ?? "vendor";
}
