import { availableParallelism } from "node:os";
import { defineConfig } from "vitest/config";
import { alias, sourceModules, sourceRoot } from "./build/modules";
import { manualChunks, pageScripts } from "./build/page-scripts";

// The sample day must not end under a run: the tests live where it is between eleven and noon, in a zone without summer
// time. The names of these zones count the hours that they lie behind, not ahead.
const hoursBehind = new Date().getUTCHours() - 11;
process.env.TZ ??= `Etc/GMT${hoursBehind < 0 ? "" : "+"}${hoursBehind}`;

export default defineConfig({
  root: sourceRoot,
  base: "./",
  publicDir: "../public",
  resolve: { alias },
  plugins: [pageScripts()],
  build: {
    outDir: "../dist",
    emptyOutDir: true,
    target: "es2020",
    modulePreload: false,
    cssCodeSplit: false,
    chunkSizeWarningLimit: 10_000,
    // Every start runs these libraries: in functions of their own they would be read twice.
    commonjsOptions: { strictRequires: false },
    rollupOptions: {
      input: sourceModules(),
      preserveEntrySignatures: "strict",
      output: {
        format: "amd",
        amd: { autoId: true },
        exports: "named",
        generatedCode: { preset: "es2015", symbols: false },
        entryFileNames: "[name].js",
        chunkFileNames: "[name].js",
        assetFileNames: "application[extname]",
        manualChunks,
        // The loader finds what a module's dependencies need by itself.
        hoistTransitiveImports: false,
      },
      onwarn(warning, warn) {
        // The loader instantiates a module after all of its dependencies, so a circle could never start.
        if (warning.code === "CIRCULAR_DEPENDENCY" && !warning.ids?.every((id) => id.includes("node_modules")))
          throw new Error(`Circle of imports: ${warning.message}`);
        if (warning.code === "CIRCULAR_CHUNK") throw new Error(warning.message);
        // A module that holds types only is an empty chunk.
        if (!["CIRCULAR_DEPENDENCY", "EMPTY_BUNDLE"].includes(warning.code ?? "")) warn(warning);
      },
    },
  },
  test: {
    // The browser's tests mostly wait, so that a small machine runs several at a time too.
    maxWorkers: Math.max(3, availableParallelism() - 1),
    projects: [
      {
        resolve: { alias },
        test: {
          name: "unit",
          root: import.meta.dirname,
          include: ["src/**/*.test.{ts,tsx}"],
          testTimeout: 30_000,
        },
      },
      {
        resolve: { alias },
        test: {
          name: "browser",
          root: import.meta.dirname,
          include: ["tests/**/*.test.ts"],
          globalSetup: "tests/setup.ts",
          // Each step has a limit of its own; together they take a busy machine long.
          testTimeout: 120_000,
          expect: { poll: { timeout: 10_000 } },
          // A shared machine that is busy for a moment is no fault of the application.
          retry: process.env.CI ? 1 : 0,
          hookTimeout: 30_000,
        },
      },
    ],
  },
});
