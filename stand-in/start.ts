import { resolve } from "node:path";
import { driverDay } from "./driver-day";
import { buildGallery } from "./gallery/build";
import { worker } from "./sample-day";
import { type StandIn, startServer } from "./server";

const pages = {
  "/": resolve(import.meta.dirname, "../dist"),
  "/gallery/": resolve(import.meta.dirname, "../dist-gallery"),
};

const sample = process.env.DAY === "driver" ? { planning: driverDay() } : undefined;

async function startFrom(port: number): Promise<StandIn> {
  try {
    return await startServer({ port, host: process.env.HOST, pages, sample });
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== "EADDRINUSE") throw error;
    // With 8080 and 8081 in use this ends at 8082; other errors stop the start.
    return startFrom(port + 1);
  }
}

const { url } = await startFrom(Number(process.env.PORT ?? 8080));

console.log(`
Velmora Mobile is at ${url}

Type into the login form:
  user name   ${worker.login}
  password    ${worker.password}
  server      ${url}

Every widget in its states: ${url}gallery/
PORT and HOST choose another address, DAY=driver a day of parcels; Ctrl+C ends the server.
`);

await buildGallery(pages["/gallery/"]);
