/*
 * Holds the server's state in one Office and answers named operations on it. A call enters through
 * Office.answer, which checks the session, runs the matching entry of operations and wraps its
 * result; a Refusal thrown on the way becomes a failed reply. Operations change appointments in
 * place, mostly through setStatus and plan, which raise hasChanged so that getEvents knows there
 * is news. Adding an appointment takes two calls: addEvent stores proposals, and
 * commitOptimizationResult plans the chosen one.
 */
import { randomUUID } from "node:crypto";
import { hoursOperations, sampleWorkDays } from "./hours-operations";
import { leadOperations, sampleLeads } from "./lead-operations";
import { mapOperations } from "./map-operations";
import { messageOperations } from "./message-operations";
import { later, type Proposal, placeOf, proposeSlots, taskGroups } from "./proposals";
import {
  type Appointment,
  at,
  configuration,
  detailSetFields,
  products,
  type Sample,
  statusColors,
  supplies,
  worker,
} from "./sample-day";
import { siteOperations } from "./site-operations";

export type Body = Record<string, unknown>;

export interface Upload {
  /** The name of the file's part: what the file belongs to. */
  part: string;
  fileName: string;
  type: string;
  bytes: Buffer;
  fields: Record<string, string>;
  sessionId: string;
  /**
   * When false, keepUpload puts a fresh number before the file name, so an earlier file of that
   * name stays.
   */
  overwrites: boolean;
}

/** The server's way of saying no. */
export class Refusal extends Error {
  constructor(
    readonly code: number,
    detail = "",
  ) {
    super(detail);
  }
}

/** What the server knows and remembers while it runs. */
export class Office {
  readonly sessions = new Set<string>();
  readonly planning: Appointment[];
  readonly candidates: Appointment[];
  readonly messages: Sample["messages"];
  readonly configuration: Record<string, unknown>;
  readonly leads = sampleLeads();
  workDays = sampleWorkDays(at);
  /**
   * Filled by addEvent under the optimizationId that the phone must send back to commit.
   */
  readonly proposals = new Map<string, { event: Appointment; solutions: Proposal[] }>();
  /** Whether the planning differs from what the phone last received. */
  hasChanged = true;
  avatarURL = "files/nora.svg";
  /** Whose session the next login opens. */
  workerId = worker.id;
  /**
   * Keys are decoded paths with a leading slash, as attach writes them and page looks them up.
   */
  private readonly files = new Map<string, { type: string; content: Buffer | string }>();
  private lastNumber = 0;

  /**
   * The clone lets this office change its appointments and messages without touching the sample it
   * was given. Settings in laidOver replace whole top-level entries of the configuration.
   */
  constructor(sample: Sample, laidOver: Record<string, unknown> = {}) {
    const { planning, candidates, messages } = structuredClone(sample);
    this.planning = planning;
    this.candidates = candidates;
    this.messages = messages;
    this.configuration = { ...configuration, ...laidOver };
  }

  /**
   * One counter serves all kinds, so W-M-1 may be followed by F-2. It is an arrow function because
   * message operations take it out of the office and call it alone, where a method would lose
   * `this`.
   */
  newId = (kind: string) => `${kind}-${++this.lastNumber}`;
  isOpen = (sessionId: unknown) => this.sessions.has(String(sessionId));

  answer(operation: string, body: Body): object {
    try {
      const answer = (operations as Record<string, Operation | undefined>)[operation];
      if (!answer) throw new Refusal(1, `The stand-in server has no operation ${operation}`);
      // openSession is the only operation let through without an open session, as it is the one
      // that creates it.
      if (operation !== "openSession" && !this.isOpen(body.sessionId)) throw new Refusal(10, "Session not found");
      // An operation that returns undefined adds nothing to the success result.
      return { result: { success: true, detail: "" }, ...answer(this, body) };
    } catch (error) {
      if (error instanceof Refusal) return Office.refusal(error);
      // Only a Refusal becomes a reply; any other error goes on to the caller.
      throw error;
    }
  }

  static refusal = ({ code, message }: Refusal) => ({ result: { success: false, detail: message, errorCode: code } });

  /**
   * Throws a Refusal instead of returning undefined, so callers can use the result unchecked.
   */
  find(id: unknown): Appointment {
    const appointment = this.planning.find((candidate) => candidate.id === id);
    if (!appointment) throw new Refusal(100, `There is no appointment ${id} in the planning`);
    return appointment;
  }

  /**
   * Colour and status are set together and the change is flagged; a status without a colour in
   * statusColors leaves colorStatus undefined.
   */
  setStatus(appointment: Appointment, status: string) {
    Object.assign(appointment, { status, colorStatus: statusColors[status] });
    this.hasChanged = true;
  }

  /** Keeps a file and, when it belongs to an appointment, shows it among the appointment's attachments. */
  attach(owner: Appointment | undefined, name: string, type: string, content: Buffer): string {
    // The address is encoded but the key below is not: "A-1003 Plan.svg" is sent as
    // files/A-1003%20Plan.svg and kept as /files/A-1003 Plan.svg.
    const path = `files/${encodeURIComponent(name)}`;
    this.files.set(`/files/${name}`, { type, content });
    if (owner) {
      // The Set lists an address once even when a file is replaced under the same name.
      const addresses = new Set(owner.attachment?.downloadURL).add(`{server}${path}`);
      owner.attachment = { ...owner.attachment, downloadURL: [...addresses] };
      this.hasChanged = true;
    }
    return path;
  }

  keepUpload({ part, fileName, type, bytes, overwrites }: Upload) {
    // "Appointments/A-1003/Photos" gives the kind, the id and the folder. An owner that is not in
    // the planning does not stop the file from being kept.
    const [kind, id, folder] = part.split("/");
    const owner = kind === "Appointments" ? this.planning.find((appointment) => appointment.id === id) : undefined;
    // Two photos may arrive under one name.
    const name = overwrites ? fileName : `${this.newId("F")} ${fileName}`;
    const path = this.attach(owner, name, type, bytes);
    if (folder === "Avatars") this.avatarURL = path;
  }

  page = (path: string) => this.files.get(path) ?? webPages[path];

  /** Plans an appointment anew, or moves it when it is in the planning already. */
  plan(event: Appointment, start: string, end: string) {
    const planned = this.planning.find(({ id }) => id === event.id);
    // A request names its customer only; where that is stands in the customer's other appointments.
    const known = this.planning.find(({ customerId }) => customerId === event.customerId);
    const lead = this.leads.find(({ leadId }) => leadId === event.customerId);
    const where = { location: known?.location ?? (lead && placeOf(lead)), contact: known?.contact };
    // For a planned appointment the event's other fields are ignored and only the times below
    // move. For a new one the event's own fields win over the place and contact that were looked
    // up.
    const appointment = planned ?? { ...where, ...event, id: event.id || this.newId("P") };
    // The times stand in two places, and both must move together.
    Object.assign(appointment, { start, end, slots: { slot: [{ start, end }] } });
    this.setStatus(appointment, "FIXED");
    if (!planned) this.planning.push(appointment);
  }
}

/**
 * A returned object is merged into the reply; undefined means success with nothing to add.
 */
type Operation = (office: Office, body: Body) => object | undefined;

interface SchedulingRequest {
  event: Appointment;
  dateInterval: { start: string; end: string };
}

const answered = (reply: object) => () => reply;

/** An appointment document brings the worker's changes; what it leaves out stays as it was. */
function update(office: Office, body: Body) {
  // Status and drawings are taken out so that Object.assign cannot overwrite the stored attachment
  // and its download addresses.
  const { status, attachment, otherAttachments, ...rest } = body.event as Appointment & {
    attachment?: { signature?: string };
    otherAttachments?: { signature?: string; fileName?: string }[];
  };
  // An unknown id is refused here, before anything has changed.
  const appointment = office.find(rest.id);
  Object.assign(appointment, rest);
  // Wrapping and flattening accepts a single row as well as a list. Rows marked with deleteAction
  // are dropped for good.
  for (const set of appointment.data?.detailSet ?? [])
    set.items = [set.items ?? []].flat().filter((row) => !row.deleteAction);
  // The client's signature gets a default name, which a fileName in the attachment would replace.
  for (const drawing of [{ fileName: "ClientSignature", ...attachment }, ...(otherAttachments ?? [])])
    if (drawing.signature) {
      const name = `${appointment.id} ${drawing.fileName}.svg`;
      office.attach(appointment, name, "image/svg+xml", Buffer.from(drawing.signature, "base64"));
    }
  office.setStatus(appointment, String(status));
  return undefined;
}

export const operations = {
  openSession(office, { login, password, sessionId }) {
    // Either the token from the sign-on page, sent as sessionId, or the worker's login and
    // password opens a session.
    const isKnown = sessionId === signOnToken || (login === worker.login && password === worker.password);
    if (!isKnown) throw new Refusal(20, "Unknown user name or password");
    const opened = randomUUID();
    office.sessions.add(opened);
    const { userName } = worker;
    const { workerId, avatarURL, configuration: wsconfig } = office;
    return {
      sessionId: opened,
      workerId,
      userName,
      avatarURL: `{server}${avatarURL}`,
      deviceId: "phone-1",
      wsconfig,
      detailSetFields,
    };
  },

  getEvents(office, { startDate, endDate, onlyIfChanges }) {
    // onlyIfChanges is compared as text. The flag belongs to the whole office, so an answer to one
    // session clears it for the others too.
    if (onlyIfChanges === "true" && !office.hasChanged) return { noChange: true };
    office.hasChanged = false;
    // Wire times sort as text, so strings can be compared directly. Cutting to the day keeps
    // appointments that ended earlier on the first day.
    const firstDay = String(startDate).slice(0, 10);
    return {
      events: { event: office.planning.filter(({ start, end }) => end >= firstDay && start <= String(endDate)) },
    };
  },

  updateEvent: update,

  eventHandling(office, { ids, accept }) {
    for (const id of ids as string[]) office.setStatus(office.find(id), accept ? "ACCEPTED" : "REFUSED");
    return undefined;
  },

  searchEventAround: (office) => ({ event: office.candidates }),

  askEvent(office, { optimParams }) {
    const { event, dateInterval } = optimParams as SchedulingRequest;
    // An empty start means tomorrow at eight; the appointment lasts an hour and is planned at
    // once, without proposals.
    const start = dateInterval.start || at(1, "08:00");
    office.plan(event, start, later(start, 60));
    return undefined;
  },

  addEvent(office, { optimParams }) {
    const { event, dateInterval } = optimParams as SchedulingRequest;
    const solutions = proposeSlots(event, dateInterval.start);
    const optimizationId = office.newId("O");
    office.proposals.set(optimizationId, { event, solutions });
    return {
      optimizationResult: {
        optimizationId,
        appointmentId: event.id,
        optimizationSolutions: { optimizationSolution: solutions },
      },
      ...{ costThreshold1: 15, costThreshold2: 30, costThreshold3: 45, costThreshold4: 60, costThreshold5: 75 },
    };
  },

  commitOptimizationResult(office, { optimizationId, optimizationSolutionId }) {
    const proposal = office.proposals.get(String(optimizationId));
    const solution = proposal?.solutions.find(
      (candidate) => candidate.optimizationSolutionId === optimizationSolutionId,
    );
    // Solution ids are compared strictly and are numbers, so "1" as text would not match 1.
    if (!proposal || !solution) throw new Refusal(1, "This proposal is no longer open");
    // The phone sends a candidate back with a few of its fields only.
    const place = office.candidates.findIndex(({ id }) => id === proposal.event.id);
    // The candidate leaves its list as it enters the planning; an event that was no candidate
    // leaves `candidate` undefined, and spreading that adds nothing.
    const [candidate] = place < 0 ? [] : office.candidates.splice(place, 1);
    office.plan({ ...proposal.event, ...candidate }, solution.startDateTime, solution.endDateTime);
    // Linked appointments must be in the planning already: find refuses unknown ones, and plan
    // then only moves them.
    for (const { appointmentId, startDateTime, endDateTime } of solution.allAppointmentLinked?.appointmentLinked ?? [])
      office.plan(office.find(appointmentId), startDateTime, endDateTime);
    return undefined;
  },

  getTasks: answered({ tasks: taskGroups }),
  getSupplies: answered({ supplies }),
  getProducts: answered({ products }),
  setAgendaMarker: answered({}),
  updateWorkerPosition: answered({}),
  ...hoursOperations,
  ...mapOperations,
  ...messageOperations,
  ...siteOperations,
  ...leadOperations,
} satisfies Record<string, Operation>;

/**
 * Must stand before webPages, whose text reads it while the module loads; openSession reads it
 * only when called.
 */
const signOnToken = "signed-on";

const webPages: Record<string, { type: string; content: string }> = {
  "/connectVlmobile.do": {
    type: "text/html",
    content: `<title>Sign on</title><button onclick="opener.postMessage({ token: '${signOnToken}' }, '*')">Sign on</button>`,
  },
  "/credentialVLMobile.do": { type: "text/html", content: "<title>Password</title><p>Choose a new password here." },
};
