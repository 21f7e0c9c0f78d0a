import { mkdtemp, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { TestProject } from "vitest/node";
import { buildGallery } from "../stand-in/gallery/build";
import { browserPath } from "./browser-path";

declare module "vitest" {
  interface ProvidedContext {
    browserPath: string;
    galleryPath: string;
  }
}

/** What all test files share is made once, before them: unpacking the browser twice at a time would spoil it. */
export default async function prepare({ provide }: TestProject) {
  const galleryPath = await mkdtemp(join(tmpdir(), "gallery-"));
  provide("browserPath", await browserPath());
  provide("galleryPath", galleryPath);
  // A widget that does not build fails the widgets' tests, not those of the application.
  await buildGallery(galleryPath).catch(console.error);
  return () => rm(galleryPath, { recursive: true });
}
