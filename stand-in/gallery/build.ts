import { resolve } from "node:path";
import { build } from "vite";
import { alias } from "../../build/modules";

/** Builds the page that shows every widget in its states, for looking at them and for browser tests. */
export async function buildGallery(outDir = resolve(import.meta.dirname, "../../dist-gallery")): Promise<void> {
  await build({
    configFile: false,
    root: import.meta.dirname,
    base: "./",
    logLevel: "warn",
    resolve: { alias },
    build: { outDir, emptyOutDir: true, target: "es2020", chunkSizeWarningLimit: 10_000 },
  });
}
