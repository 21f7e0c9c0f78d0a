/*
 * Checks the text that an appointment is sent as, the way back from that text to a record, and the
 * choice of waiting documents that go out ahead of a newer one. The first table runs records
 * through formatEventToSend and compares the parsed JSON; the second test feeds that text to
 * withDocument; the last table hands earlierVisits serialized visits. No store or server takes
 * part.
 */
import { expect, test } from "vitest";
import type { EventRecord } from "../store/event-types";
import { earlierVisits, formatEventToSend, withDocument } from "./event-document";

/**
 * A signature as a record holds it. Only what follows the comma is sent, so drawn("QUFB") has to
 * leave as "QUFB".
 */
const drawn = (content: string) => `data:image/svg+xml;base64,${content}`;
const [startPosition, endPosition] = [
  { lon: 1, lat: 2 },
  { lon: 3, lat: 4 },
];
/**
 * The empty end counts as no end when the document is built, so "typed" stays back until a row
 * fills endAchievedDate.
 */
const begun = { startAchievedDate: "2024/03/05 08:03:00", endAchievedDate: "", comment: "typed", startPosition };

// Columns: title, what the record has beyond the defaults, what the document has beyond its own,
// and a reason given at sending. Stringifying drops undefined fields, so a key missing from the
// expected object must not leave at all.
test.each<[string, Partial<EventRecord>, object, string?]>([
  ["a record that nothing happened to", {}, { achievement: {}, attachment: {} }],
  [
    "a started appointment keeps its comment until the end",
    { achievement: begun },
    { achievement: { startAchievedDate: "2024-03-05T08:03:00", startPosition } },
  ],
  [
    "a finished appointment",
    { achievement: { ...begun, endAchievedDate: "2024/03/05 09:00:00", endPosition } },
    {
      achievement: {
        startAchievedDate: "2024-03-05T08:03:00",
        endAchievedDate: "2024-03-05T09:00:00",
        comment: "typed",
        startPosition,
        endPosition,
      },
    },
  ],
  [
    "an end without a start",
    { achievement: { endAchievedDate: "2024/03/05 09:00:00" } },
    { achievement: { endAchievedDate: "2024-03-05T09:00:00" } },
  ],
  ["a refusal with its reason", {}, { achievement: { comment: "no key" } }, "no key"],
  [
    "an abandonment with its reason after a start that the office took back",
    { achievement: begun },
    { achievement: { startAchievedDate: "2024-03-05T08:03:00", comment: "no key", startPosition } },
    "no key",
  ],
  [
    "a later change of an abandoned appointment",
    { status: "CANCELLED", achievement: { ...begun, reason: "no key" } },
    {
      status: "CANCELLED",
      achievement: { startAchievedDate: "2024-03-05T08:03:00", comment: "no key", startPosition },
    },
  ],
  ["an abandoned appointment that the office planned again", { achievement: { reason: "no key" } }, {}],
  [
    "both signatures",
    {
      attachment: {
        downloadURL: ["x"],
        signature: drawn("PHN2Zz4="),
        fileExtension: "svg",
        fileName: "ClientSignature",
      },
      otherAttachments: [{ signature: drawn("QUFB"), fileExtension: "svg", fileName: "WorkerSignature" }],
    },
    {
      attachment: { downloadURL: ["x"], signature: "PHN2Zz4=", fileExtension: "svg", fileName: "ClientSignature" },
      otherAttachments: [{ signature: "QUFB", fileExtension: "svg", fileName: "WorkerSignature" }],
    },
  ],
  [
    "empty pads",
    {
      attachment: { signature: "no drawing", fileExtension: "svg" },
      otherAttachments: [{ signature: null, fileExtension: "svg" }],
    },
    { attachment: { fileExtension: "svg" }, otherAttachments: [{ fileExtension: "svg" }] },
  ],
  ["no worker's signature", { otherAttachments: [] }, {}],
])("%s", (_, record, expected, commentGiveUp) => {
  // The row is spread last so that it can replace FIXED. The slotId, type, start and end are set
  // here but not expected below, because the document leaves them out.
  const event = { id: "A", slotId: "0-A", type: "MISSION", start: "", end: "", status: "FIXED", ...record };
  expect(JSON.parse(formatEventToSend(event, { commentGiveUp }))).toEqual({
    id: "A",
    status: "FIXED",
    achievement: {},
    attachment: {},
    ...expected,
  });
});

test("a record that the phone has lost is found again in its document", () => {
  const planned = { id: "A", type: "MISSION", start: "", end: "", customerName: "Mill", status: "ACCEPTED" };
  const entered = {
    status: "STARTED",
    data: { dataItem: [{ id: "1", value: "typed" }] },
    attachment: { signature: drawn("PHN2Zz4="), fileExtension: "svg", fileName: "ClientSignature" },
    otherAttachments: [{ signature: drawn("QUFB"), fileExtension: "svg", fileName: "WorkerSignature" }],
  };
  // A looser match, since the rebuilt record also gains fields from the document, such as an empty
  // achievement.
  expect(withDocument(planned, formatEventToSend({ ...planned, ...entered }))).toMatchObject({
    ...planned,
    ...entered,
  });
});

/**
 * Times are only compared for equality here, so "04T08" will do. An undefined end disappears in
 * the JSON and reads back as undefined.
 */
const visit = (status: string, start: string, end?: string) => ({
  id: "A",
  type: "MISSION",
  start: "",
  end: "",
  status,
  achievement: { startAchievedDate: start, endAchievedDate: end },
});
const [first, second] = [visit("FINISHED", "04T08", "04T09"), visit("FINISHED", "05T08", "05T09")];
const again = { ...first, noSignatory: true };

// A waiting visit is dropped if it shares its start or its end with the newest: 04T07 to 04T09
// still matches first by its end. In the last case, again has the start of first, so it replaces
// that entry and moves behind second.
test.each([
  { name: "starts the next visit", newest: visit("STARTED", "05T08"), waiting: [first], earlier: [first] },
  { name: "corrects the start", newest: visit("FINISHED", "04T07", "04T09"), waiting: [first], earlier: [] },
  { name: "corrects the end", newest: visit("FINISHED", "04T08", "04T10"), waiting: [first], earlier: [] },
  {
    name: "accepts a slot that shows the first one's times",
    newest: { ...first, status: "ACCEPTED" },
    waiting: [first],
    earlier: [first],
  },
  {
    name: "starts a third one after the first was sent again",
    newest: visit("STARTED", "06T08"),
    waiting: [first, second, again],
    earlier: [second, again],
  },
])("what waits of earlier visits goes before a document that $name", ({ newest, waiting, earlier }) => {
  expect(
    earlierVisits(
      waiting.map((told) => JSON.stringify(told)),
      newest,
    ),
  ).toEqual(earlier.map((told) => JSON.stringify(told)));
});
