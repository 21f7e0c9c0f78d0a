import { execFileSync } from "node:child_process";
import { mkdtemp, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import chromium from "@sparticuz/chromium";
import type { TestProject } from "vitest/node";
import { buildGallery } from "../stand-in/gallery/build";

declare module "vitest" {
  interface ProvidedContext {
    browserPath: string;
    galleryPath: string;
  }
}

/** What all test files share is made once, before them: unpacking the browser twice at a time would spoil it. */
export default async function prepare({ provide }: TestProject) {
  const galleryPath = await mkdtemp(join(tmpdir(), "gallery-"));
  provide("browserPath", process.env.CHROMIUM ?? (await unpacked()) ?? installed());
  provide("galleryPath", galleryPath);
  // A widget that does not build fails the widgets' tests, not those of the application.
  await buildGallery(galleryPath).catch(console.error);
  return () => rm(galleryPath, { recursive: true });
}

async function unpacked(): Promise<string | undefined> {
  if (process.platform === "linux" && process.arch === "x64") return chromium.executablePath();
}

function installed(): string {
  for (const name of ["chromium", "chromium-browser", "google-chrome", "chrome"])
    try {
      return execFileSync(process.platform === "win32" ? "where" : "which", [name], { encoding: "utf8" }).split(
        /\r?\n/,
      )[0];
    } catch {}
  throw new Error("No Chromium found: set CHROMIUM to the path of one");
}
