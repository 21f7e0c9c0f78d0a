import { readFile } from "node:fs/promises";
import { createServer, type IncomingMessage, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { extname, resolve, sep } from "node:path";
import { setTimeout as sleep } from "node:timers/promises";
import { answerMap } from "./map-service";
import { type Body, Office, type operations, Refusal, type Upload } from "./operations";
import { type Sample, sampleDay } from "./sample-day";

export interface StandInOptions {
  /** 0, the default, takes any free port. */
  port?: number;
  host?: string;
  /** Where the pages under an address come from: {"/": "dist"}. */
  pages?: Record<string, string>;
  /** Takes the place of parts of the sample day. */
  sample?: Partial<Sample>;
  /** Laid over the configuration that a login receives; undefined takes a key away. */
  configuration?: Record<string, unknown>;
}

/** What goes wrong with the requests of one operation. */
export interface Disturbance {
  /** Refused with this error code and text. */
  code?: number;
  detail?: string;
  /** Answered with this HTTP status, without a JSON body unless there is a code too. */
  status?: number;
  /** The connection ends without an answer. */
  cut?: boolean;
  /** Milliseconds before the answer, or what it waits for. */
  wait?: number | Promise<unknown>;
  /** How many requests it meets before all is well again; without it, every one. */
  times?: number;
}

export type StandIn = Awaited<ReturnType<typeof startServer>>;

const mediaTypes: Record<string, string> = {
  ".html": "text/html; charset=utf-8",
  ".js": "text/javascript; charset=utf-8",
  ".css": "text/css; charset=utf-8",
  ".json": "application/json",
  ".svg": "image/svg+xml",
  ".png": "image/png",
  ".jpg": "image/jpeg",
  ".jpeg": "image/jpeg",
  ".txt": "text/plain; charset=utf-8",
};

export async function startServer(options: StandInOptions = {}) {
  const office = new Office({ ...sampleDay(), ...options.sample }, options.configuration);
  const bodies = new Map<string, Body[]>();
  const uploads: Upload[] = [];
  const host = options.host ?? "127.0.0.1";
  const disturbances = new Map<string, Disturbance>();
  const pages = Object.entries({ "/files/": resolve(import.meta.dirname, "files"), ...options.pages }).sort(
    ([one], [other]) => other.length - one.length,
  );

  const server = createServer((request, response) => {
    // A browser silently repeats a request whose kept connection was cut; a connection of its own makes a cut count.
    response.setHeader("Connection", "close");
    response.setHeader("Access-Control-Allow-Origin", "*");
    response.setHeader("Access-Control-Allow-Headers", "*");
    answer(request, response).catch((error) => {
      console.error(error);
      if (!response.headersSent) response.writeHead(500);
      response.end();
    });
  });

  async function answer(request: IncomingMessage, response: ServerResponse) {
    const address = new URL(request.url ?? "/", `http://${request.headers.host}`);
    const operation = address.pathname.match(/\/rest\/vlmobile\/(?:json\/(\w+)\.json|(upload))$/);
    if (request.method === "OPTIONS") response.writeHead(204).end();
    else if (operation) await answerOperation(operation[1] ?? operation[2], address, request, response);
    else await answerPage(address, request, response);
  }

  async function answerOperation(name: string, address: URL, request: IncomingMessage, response: ServerResponse) {
    const chunks: Buffer[] = [];
    for await (const chunk of request) chunks.push(chunk);
    const isUpload = name === "upload";
    const content = Buffer.concat(chunks);
    const upload = isUpload ? await readUpload(address, content, request) : undefined;
    const body: Body = isUpload ? {} : JSON.parse(content.toString() || "{}");
    if (upload) uploads.push(upload);
    // The office works on with what it received.
    else bodies.set(name, [...(bodies.get(name) ?? []), structuredClone(body)]);

    const { code, detail, status, cut, wait } = meetDisturbance(name);
    if (typeof wait === "number") await sleep(wait);
    else await wait;
    if (cut) return void request.socket.destroy();
    if (status && code === undefined) return void response.writeHead(status).end();

    if (upload) {
      const isOpen = office.isOpen(upload.sessionId);
      if (isOpen) office.keepUpload(upload);
      return void response.writeHead(isOpen ? 200 : 401).end();
    }
    const reply = code === undefined ? office.answer(name, body) : Office.refusal(new Refusal(code, detail));
    // What the sample names on this server is found under whatever address the phone reached it.
    const text = JSON.stringify(reply).replaceAll("{server}", `${address.origin}/`);
    response.writeHead(status ?? 200, { "Content-Type": "application/json" }).end(text);
  }

  function meetDisturbance(name: string): Disturbance {
    const disturbance = disturbances.get(name);
    if (disturbance?.times !== undefined && --disturbance.times <= 0) disturbances.delete(name);
    return disturbance ?? {};
  }

  async function answerPage(address: URL, request: IncomingMessage, response: ServerResponse) {
    const path = decodeURIComponent(address.pathname);
    const own = office.page(path) ?? (await answerMap(address, request));
    if (own) return void response.writeHead(200, { "Content-Type": own.type }).end(own.content);
    const [prefix, folder] = pages.find(([prefix]) => path.startsWith(prefix)) ?? ["", ""];
    const root = resolve(folder);
    const file = resolve(root, path.slice(prefix.length) || "index.html");
    const content = prefix && file.startsWith(root + sep) ? await readFile(file).catch(() => undefined) : undefined;
    if (!content) return void response.writeHead(404).end("Not found");
    response.writeHead(200, { "Content-Type": mediaTypes[extname(file)] ?? "application/octet-stream" }).end(content);
  }

  await new Promise<void>((listening, failed) => {
    server.once("error", failed);
    server.listen(options.port ?? 0, host, listening);
  });

  return {
    url: `http://${host}:${(server.address() as AddressInfo).port}/`,
    office,

    /** The bodies that an operation has received, once there are this many of them (or none came for 10 seconds). */
    received: (operation: keyof typeof operations, atLeast = 1): Promise<Body[]> =>
      arrived(() => bodies.get(operation) ?? [], atLeast),

    /** The files that were uploaded, refused ones too; waits as `received` does. */
    uploads: (atLeast = 1): Promise<Upload[]> => arrived(() => uploads, atLeast),

    /** Makes an operation (or "upload") go wrong until told otherwise; without a disturbance all is well again. */
    disturb(operation: keyof typeof operations | "upload", disturbance?: Disturbance) {
      if (disturbance) disturbances.set(operation, { ...disturbance });
      else disturbances.delete(operation);
    },

    /** Every open session is lost: operations answer with the error code 10 and uploads with 401 until a new login. */
    loseSession: () => office.sessions.clear(),

    async close() {
      server.closeAllConnections();
      await new Promise((closed) => server.close(closed));
    },
  };
}

async function readUpload(address: URL, content: Buffer, request: IncomingMessage): Promise<Upload> {
  const form = await new Response(new Uint8Array(content), {
    headers: { "Content-Type": request.headers["content-type"] ?? "" },
  }).formData();
  const parts = [...form.entries()];
  const [part, file] = parts.find(([, value]) => value instanceof File) as [string, File];
  return {
    part,
    fileName: file.name,
    type: file.type,
    bytes: Buffer.from(await file.arrayBuffer()),
    fields: Object.fromEntries(parts.filter(([, value]) => typeof value === "string")) as Record<string, string>,
    sessionId: address.searchParams.get("sessionId") ?? "",
    overwrites: address.searchParams.get("overwritePreviousFile") === "true",
  };
}

async function arrived<Item>(list: () => Item[], atLeast: number): Promise<Item[]> {
  const patience = Date.now() + 10_000;
  while (list().length < atLeast && Date.now() < patience) await sleep(20);
  return [...list()];
}
