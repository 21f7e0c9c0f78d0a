/*
 * Tests the test server itself, on which the other tests rely. Requests are made with fetch inside
 * the page, past the application's own code, and compared with what the server answers, remembers
 * and records. The faults are switched on one after another: a refusal, a cut connection, a lost
 * network and a lost session. A photo is also followed from the fake camera to the address at
 * which its appointment offers it.
 */
import { expect, test } from "vitest";
import { openGallery, openWorker } from "./harness";

test("the stand-in server remembers what it is told and goes wrong when asked to", async () => {
  const { page, server } = await openWorker();
  // The address is relative, so the request goes to the server from which the page came. "as
  // const" keeps the pair a tuple, so that the name and the body have their own types inside the
  // page.
  const ask = (operation: string, body: object) =>
    page.evaluate(
      async ([operation, body]) =>
        (await fetch(`rest/vlmobile/json/${operation}.json`, { method: "POST", body: JSON.stringify(body) })).json(),
      [operation, body] as const,
    );
  const statusOf = async (sessionId: string, id: string) => {
    const { events } = await ask("getEvents", { sessionId, startDate: "2000", endDate: "2999" });
    return events.event.find((appointment: { id: string }) => appointment.id === id).status;
  };
  const account = { login: "nora", password: "meadow" };

  expect((await ask("openSession", { ...account, password: "" })).result).toMatchObject({ errorCode: 20 });
  const { sessionId } = await ask("openSession", account);
  expect(await statusOf(sessionId, "A-1003")).toBe("FIXED");
  await ask("updateEvent", { sessionId, event: { id: "A-1003", status: "ACCEPTED" } });
  expect(await statusOf(sessionId, "A-1003")).toBe("ACCEPTED");

  // With times set to 1 the refusal is used up by the next request and does not mix with the cut
  // that follows.
  server.disturb("updateEvent", { code: 100, detail: "Too late", times: 1 });
  const refused = { sessionId, event: { id: "A-1003", status: "STARTED" } };
  expect((await ask("updateEvent", refused)).result).toEqual({ success: false, detail: "Too late", errorCode: 100 });
  server.disturb("updateEvent", { cut: true });
  await expect(ask("updateEvent", refused)).rejects.toThrow("Failed to fetch");
  await server.loseNetwork();
  await expect(ask("updateEvent", refused)).rejects.toThrow("Failed to fetch");
  await server.findNetwork();
  // Four updates were sent: one accepted, one refused, one cut and one without a network. The last
  // never arrived, which leaves three.
  expect(await server.received("updateEvent")).toHaveLength(3);
  // Neither the refused nor the cut update has changed the appointment.
  expect(await statusOf(sessionId, "A-1003")).toBe("ACCEPTED");

  server.loseSession();
  expect((await ask("getTasks", { sessionId })).result).toMatchObject({ errorCode: 10 });
});

test("a photo reaches the server and its appointment", async () => {
  const { page, server } = await openWorker({ phone: true });
  // A session is entered by hand, so the upload needs no login.
  server.office.sessions.add("open");
  const upload = (sessionId: string) =>
    page.evaluate(async (sessionId) => {
      const picture = await phoneBridge?.camera?.getPicture({} as never);
      // The camera gives bare base64, and the prefix makes it an address that fetch can turn into
      // a blob.
      const photo = await (await fetch(`data:image/jpeg;base64,${picture}`)).blob();
      const form = new FormData();
      // The name of the form field is the path under which the photo is filed. The blank, the dot
      // and the # in the appointment's id must all survive the way.
      form.append("Appointments/DEL.2041 #7", photo, "photo 1.jpeg");
      return (await fetch(`rest/vlmobile/upload?sessionId=${sessionId}`, { method: "POST", body: form })).status;
    }, sessionId);

  expect(await upload("lost")).toBe(401);
  expect(await upload("open")).toBe(200);
  // The upload with the lost session was recorded too, although it was answered with 401, so the
  // first entry is skipped.
  const [, { part, fileName, type, bytes }] = await server.uploads(2);
  expect([part, fileName, type]).toEqual(["Appointments/DEL.2041 #7", "photo 1.jpeg", "image/jpeg"]);
  expect([...bytes.subarray(0, 2)]).toEqual([0xff, 0xd8]);
  const [address] = server.office.find("DEL.2041 #7").attachment?.downloadURL ?? [];
  // The appointment's address holds a placeholder for the server, which the reader has to fill in.
  const kept = await fetch(address.replace("{server}", server.url));
  expect(Buffer.from(await kept.arrayBuffer())).toEqual(bytes);
});

test("the gallery shows its sections", async () => {
  const worker = await openGallery("");
  await worker.press("icons");
  await worker.page.waitForURL(/section=icons$/);
});
