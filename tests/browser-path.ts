import { execFileSync } from "node:child_process";
import chromium from "@sparticuz/chromium";

/** The browser that pages are opened in: the one in CHROMIUM, the one that npm brought, else an installed one. */
export async function browserPath(): Promise<string> {
  return process.env.CHROMIUM ?? (await unpacked()) ?? installed();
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
