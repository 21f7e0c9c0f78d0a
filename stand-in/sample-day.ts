/** An entry of the planning as the server sends it; the fields named here are those that the stand-in itself reads. */
export interface Appointment {
  id: string;
  type: "MISSION" | "UNAVAILABILITY" | "REST" | "BREAK";
  start: string;
  end: string;
  status?: string;
  colorStatus?: string;
  attachment?: { downloadURL?: string[] };
  data?: { dataItem?: unknown[]; detailSet?: { kind: string; items: { id: string; deleteAction?: boolean }[] }[] };
  [field: string]: unknown;
}

/** Everything that the stand-in knows at its start. "{server}" stands for its own address. */
export interface Sample {
  planning: Appointment[];
  candidates: Appointment[];
  messages: { ingoingMessages: Message[]; outgoingMessages: Message[] };
}

export interface Message {
  id: string;
  senderId: string;
  addresseeIds: string[];
  content: string;
  dateTime: string;
  status: string;
  [field: string]: unknown;
}

/** The local date and time without a zone, as the server writes them. */
export function wireTime(date: Date): string {
  const two = (value: number) => String(value).padStart(2, "0");
  const day = [date.getFullYear(), two(date.getMonth() + 1), two(date.getDate())].join("-");
  return `${day}T${[date.getHours(), date.getMinutes(), date.getSeconds()].map(two).join(":")}`;
}

/** The time "HH:MM" of the day that lies so many days after today. */
export function at(day: number, time: string): string {
  const [hour, minute] = time.split(":").map(Number);
  const now = new Date();
  return wireTime(new Date(now.getFullYear(), now.getMonth(), now.getDate() + day, hour, minute));
}

const minutesBefore = (moment: string, minutes: number) => wireTime(new Date(Date.parse(moment) - minutes * 60_000));

export const statusColors: Record<string, string> = {
  CANDIDATE: "#9c9c9c",
  FIXED: "#4a90d9",
  ACCEPTED: "#f2a33a",
  STARTED: "#8e5bd0",
  FINISHED: "#3fa45b",
  REFUSED: "#c0504d",
  CANCELLED: "#7f7f7f",
};

type Customer = [name: string, number: string, street: string, lat: number, lon: number, first: string, last: string];

const customers: Customer[] = [
  ["Hollis Bakery", "4", "Market Square", 52.2051, -1.6203, "Ruth", "Hollis"],
  ["Greenfield Primary School", "18", "Orchard Road", 52.2094, -1.6117, "Daniel", "Okafor"],
  ["Mill Lane Surgery", "27", "Mill Lane", 52.2013, -1.6271, "Priya", "Raman"],
  ["Castle Street Post Office", "61", "Castle Street", 52.2068, -1.6249, "Owen", "Pritchard"],
  ["Riverside Apartments", "2", "Weir Walk", 52.1987, -1.6154, "Hannah", "Lindqvist"],
  ["Aldermere Library", "9", "Priory Gardens", 52.2037, -1.6188, "Samuel", "Achterberg"],
  ["Fenwick & Daughters Joinery", "33", "Station Approach", 52.2122, -1.6302, "Alice", "Fenwick"],
  ["The Copper Kettle", "12", "Bridge Street", 52.2029, -1.6226, "Marco", "Bellini"],
  ["Northgate Garage", "105", "Northgate", 52.2141, -1.6189, "Joan", "Whitlock"],
  ["Aldermere Swimming Pool", "1", "Leisure Way", 52.1968, -1.6243, "Tomasz", "Nowak"],
];

const place = ([, number, address, lat, lon]: Customer) => ({
  number,
  address,
  postCode: "QX4 2AB",
  city: "Aldermere",
  country: "United Kingdom",
  lat,
  lon,
});

const hours = (start: number, end: number) => ({
  start: { hourOfDay: start, minuteOfHour: 0 },
  end: { hourOfDay: end, minuteOfHour: 30 },
});

export const taskTypes = [
  { taskTypeId: "maintenance", taskTypeName: "Yearly maintenance", duration: 60, dataItems: [] },
  { taskTypeId: "repair", taskTypeName: "Repair", duration: 90, dataItems: [] },
  {
    taskTypeId: "survey",
    taskTypeName: "Site survey",
    duration: 45,
    dataItems: [{ id: "floors", label: "Number of floors", value: "" }],
  },
  { taskTypeId: "delivery", taskTypeName: "Delivery", duration: 30, dataItems: [] },
];

/** An appointment at one of the town's customers; `more` adds to it or takes the place of what it has. */
export function mission(
  id: string,
  customer: number,
  [day, from, to]: [day: number, from: string, to: string],
  status: string,
  more: Partial<Appointment> = {},
): Appointment {
  const who = customers[customer % customers.length];
  const [name, , , , , firstName, lastName] = who;
  const [start, end] = [at(day, from), at(day, to)];
  const { taskTypeId, taskTypeName } = taskTypes[customer % taskTypes.length];
  return {
    id,
    type: "MISSION",
    start,
    end,
    status,
    colorStatus: statusColors[status],
    slots: { slot: [{ start, end, previousTripStart: minutesBefore(start, 10) }] },
    customerId: `C-${200 + (customer % customers.length)}`,
    customerName: name,
    location: place(who),
    contact: {
      firstName,
      lastName,
      phone: `01632 9601${String(customer % customers.length).padStart(2, "0")}`,
      email: `${firstName}.${lastName}@example.org`.toLowerCase(),
    },
    description: `${taskTypeName} at ${name}. Ask for ${firstName} ${lastName} at the entrance.`,
    taskTypes: { taskType: [{ taskTypeId, taskTypeName }] },
    priority: 25,
    timeOfDayIntervals: [{ timeOfDayInterval: [hours(8, 12), hours(14, 17)] }],
    customerPreviousEventDate: at(day - 182, from),
    customerNextEventDate: at(day + 182, from),
    data: { dataItem: [], detailSet: [] },
    ...more,
  };
}

/** A report field with its handling before the start, while the work is under way and after its end. */
function reportField(id: string, type: string, label: string, handling: string, value = "", possible?: string[]) {
  const [standardHandling, onStartHandling, onEndHandling] = handling.split(" ");
  const possibleValues = possible && { value: possible };
  return { id, type, label, value, standardHandling, onStartHandling, onEndHandling, possibleValues };
}

const everyReportField = [
  reportField("accessCode", "text", "Access code", "READONLY READONLY READONLY", "A 4711"),
  reportField("contractor", "text", "Other firms on site", "WRITABLE WRITABLE READONLY"),
  reportField("meter", "number", "Meter reading", "HIDDEN MANDATORY READONLY"),
  reportField("state", "text", "State of the boiler", "HIDDEN MANDATORY READONLY", "", ["Good", "Worn", "Unsafe"]),
  reportField("work", "multiline", "Work done", "HIDDEN WRITABLE READONLY"),
  reportField("nextVisit", "date", "Next visit", "HIDDEN WRITABLE READONLY"),
  reportField("left", "time", "Left the site at", "HIDDEN WRITABLE READONLY"),
  reportField("keys", "checkbox", "Keys handed back", "HIDDEN WRITABLE READONLY", "false"),
  reportField("serial", "barcode", "Serial number", "HIDDEN WRITABLE READONLY"),
];

const column = (name: string, label: string, datatype: string, access = "writable", possible?: string[]) => ({
  name,
  label,
  datatype,
  access,
  possibleValues: possible && { value: possible },
});

const scanSteps = [
  "PickupFromDepot",
  "PickupFromCustomer",
  "PickupFromColleague",
  "DeliveryToCustomer",
  "DeliveryToDepot",
  "DeliveryToColleague",
];

const equipment = (idName: string, label: string) => [
  column(idName, label, "list", "mandatory"),
  column("quantity1", "Quantity", "quantity"),
  column("status", "Status", "list"),
];

/** The columns of the appointments' tables; a row holds its values in this order. */
export const detailSetFields = [
  {
    kind: "statusTasks",
    title: "Tasks",
    fields: [
      column("status", "Step", "filler", "readonly"),
      column("task_description", "Task", "filler", "readonly"),
      column("realised", "Done", "logical"),
    ],
  },
  {
    kind: "readings",
    title: "Readings",
    displayMode: "table",
    fields: [
      column("room", "Room", "filler", "readonly"),
      column("temperature", "Temperature", "quantity", "mandatory"),
      column("valve", "Valve", "list", "writable", ["Open", "Half open", "Closed"]),
      column("bled", "Bled", "logical"),
      column("read", "Read on", "date"),
      column("sheet", "Data sheet", "url", "readonly"),
    ],
  },
  { kind: "supplies", title: "Devices", fields: equipment("supplyId", "Device") },
  { kind: "products", title: "Items", fields: equipment("productId", "Item") },
  {
    kind: "parcel",
    title: "Packages",
    fields: [
      ...["qrcode", "description", "order", "status", "iconStyle", "comment", "photo"],
      ...scanSteps.flatMap((step) => [`datetime${step}`, `longitude${step}`, `latitude${step}`]),
    ].map((name) => column(name, name, "filler")),
  },
];

/** A table of an appointment; columns that a row leaves out are empty. */
export function table(appointment: string, kind: string, rows: string[][]) {
  const width = detailSetFields.find((set) => set.kind === kind)?.fields.length ?? 0;
  const items = rows.map((row, index) => ({
    id: `${appointment}-${kind}-${index + 1}`,
    isActive: true,
    values: Array.from({ length: width }, (_, position) => row[position] ?? ""),
  }));
  return { kind, items };
}

export const supplies = [
  { id: "D-10", name: "Circulation pump" },
  { id: "D-11", name: "Room thermostat" },
  { id: "D-12", name: "Expansion vessel" },
];

export const products = [
  {
    name: "Seals",
    items: [
      { id: "I-1", name: "Burner seal" },
      { id: "I-2", name: "Flange seal" },
    ],
  },
  { name: "Filters", items: [{ id: 7, name: "Air filter" }, { name: "Filter cleaning" }] },
];

function today(): Appointment[] {
  const school = mission("A-1002", 1, [0, "09:15", "10:15"], "ACCEPTED", {
    attachment: { downloadURL: ["{server}files/boiler-room.svg", "{server}files/access-notes.txt"] },
    data: {
      dataItem: everyReportField,
      detailSet: [
        table("A-1002", "readings", [
          ["Hall", "", "Open", "true", "", "https://example.org/valves"],
          ["Library", "", "Half open"],
          ["Gymnasium", "", "Closed"],
        ]),
      ],
    },
  });
  const surgery = mission("A-1003", 2, [0, "10:30", "11:15"], "FIXED", {
    data: {
      dataItem: [reportField("cause", "multiline", "Cause of the fault", "HIDDEN WRITABLE READONLY")],
      detailSet: [
        table("A-1003", "statusTasks", [
          ["3", "Confirm the time by phone", "true"],
          ["5", "Switch off the pump", "false"],
          ["6", "Test the alarm", "false"],
          ["6", "Label the valve", "false"],
        ]),
        table("A-1003", "supplies", [["D-10", "1"]]),
        table("A-1003", "products", [
          ["I-2", "2"],
          ["7", "1"],
        ]),
      ],
    },
  });
  // Ids come from outside the server too, with signs that mean something in an address.
  const post = mission("DEL.2041 #7", 3, [0, "11:30", "12:00"], "FIXED", {
    data: {
      dataItem: [],
      detailSet: [
        table("DEL.2041 #7", "parcel", [
          ["PX-55120001", "Spare parts", "1"],
          ["PX-55120002", "Tool case", "2"],
          ["https://example.org/parcel?id=55120003", "Documents", "3"],
        ]),
      ],
    },
  });
  const secondVisit = mission("A-1101", 4, [1, "13:00", "14:00"], "FIXED", { linkedEventType: "Second visit" });
  const apartments = mission("A-1006", 4, [0, "13:15", "14:00"], "ACCEPTED", {
    announcedArrivalStartTime: at(0, "13:00"),
    announcedArrivalEndTime: at(0, "13:45"),
    linkedEventType: "First visit",
    nextLinkedEvent: secondVisit,
  });
  const days = [0, 1, 2].map((day) => ({
    start: at(day, "14:15"),
    end: at(day, "15:30"),
    previousTripStart: at(day, "14:05"),
  }));
  const library = mission("A-1007", 5, [0, "14:15", "15:30"], "FIXED", { slots: days, end: days[2].end });
  return [
    mission("A-1001", 0, [0, "08:00", "08:45"], "FINISHED", {
      achievement: {
        startAchievedDate: at(0, "08:03"),
        endAchievedDate: at(0, "08:41"),
        comment: "Oven door adjusted.",
      },
    }),
    school,
    surgery,
    post,
    { id: "B-1", type: "BREAK", start: at(0, "12:00"), end: at(0, "13:00") },
    apartments,
    secondVisit,
    library,
    mission("A-1008", 6, [0, "15:45", "16:15"], "REFUSED"),
    mission("A-1009", 7, [0, "16:30", "17:00"], "CANCELLED"),
    mission("A-1010", 8, [0, "17:15", "18:00"], "FIXED"),
  ];
}

function otherDays(): Appointment[] {
  const visits = [-3, -2, -1, 1, 2, 3, 4, 6].flatMap((day) =>
    ["09:00", "11:00"].map((from, index) =>
      mission(
        `A-${1100 + day * 10 + index}`,
        day + 5 + index * 3,
        [day, from, `${10 + index * 2}:15`],
        day < 0 ? "FINISHED" : "FIXED",
      ),
    ),
  );
  const absence = { type: "UNAVAILABILITY" as const, unavailabilityStatus: "validated" };
  return [
    ...visits,
    {
      ...absence,
      id: "U-1",
      start: at(1, "16:00"),
      end: at(1, "17:30"),
      unavailabilityTypeId: "training",
      unavailabilityType: "Training",
      description: "First aid",
      location: place(customers[5]),
    },
    {
      ...absence,
      id: "U-2",
      start: at(4, "13:00"),
      end: at(7, "13:00"),
      unavailabilityTypeId: "leave",
      unavailabilityType: "Leave",
    },
    {
      ...absence,
      id: "U-3",
      start: at(3, "08:00"),
      end: at(3, "08:45"),
      unavailabilityStatus: "refused",
      unavailabilityTypeId: "training",
      unavailabilityType: "Training",
    },
    {
      ...absence,
      id: "U-4",
      start: at(6, "16:00"),
      end: at(6, "17:00"),
      unavailabilityStatus: "requested",
      unavailabilityTypeId: "training",
      unavailabilityType: "Training",
    },
  ];
}

export const worker = { id: "W-1", login: "nora", password: "meadow", userName: "Mrs Nora Bennett" };

const person = (id: string, firstName: string, lastName: string, phone: string) => ({
  id,
  firstName,
  lastName,
  avatarURL: `{server}files/${firstName.toLowerCase()}.svg`,
  phone,
  email: `${firstName}.${lastName}@example.org`.toLowerCase(),
});

const granted = [
  "canAcceptMissions canRejectMissions canGiveUpMissions canStartStopMissions canModifyRealizationTimes",
  "canAcceptAllDayMissions canRejectAllDayMissions canAskMissions canAskOptimizedMissions canAskMultiTasksMissions",
  "canAskImmediateMissionsAround canReplanEventOnCustomerUnavailability canAskUnavailabilities canDeclareWorkingHours",
  "canDeclareDaysBeginEnd notifyGoingToOnMissionSite canSignMissions canSignMissionsByWorker canAddMissionsPhotos",
  "canFillClientReport canHandleStatusTasks canAddStatusTask canRemoveStatusTask canAddDetail canRemoveDetail",
  "canHandleSupplies canAddSupply canRemoveSupply canHandleProducts canAddProduct canRemoveProduct canScanCodes",
  "canViewContacts canViewSites canViewCustomerPreviousEventDate canViewCustomerNextEventDate canContactCoWorkers",
  "canHandleMessages canSendAlertMessages canHandleLeads canHandleLeadsTypes canHandleLeadsKinds canHandleSectors",
  "canAddLead canRemoveLead canEditLeadSector canUserDisableTracking canUserChangeConfiguration displayBreaks displayRests displayMoves",
  "displayTimetableInformations trackingEnabled",
]
  .join(" ")
  .split(" ");

export const configuration: Record<string, unknown> = {
  ...Object.fromEntries(granted.map((right) => [right, true])),
  canGetEventsOnlyIfChanges: true,
  planningDaysDepth: 7,
  synchroTimeout: 5,
  timeFormat: "H_24",
  searchAroundMaxResults: 10,
  searchAroundMaxTravelTimeMinutes: 60,
  searchAroundMaxTravelDistanceKilometers: 50,
  canAccessBrevalisMap: true,
  mapServer: "{server}wmts",
  mapLayerName: "STREETS",
  mapName: "Aldermere",
  mapTabName: "DAY",
  supportMailAddress: "support@example.org",
  statusColors: { statusColor: Object.entries(statusColors).map(([status, color]) => ({ status, color })) },
  alerts: { alertMessage: [{ messageAdressees: "W-2,W-3", messageResource: "I need help at once." }] },
  coWorkersList: [
    person("W-1", "Nora", "Bennett", "07700 900101"),
    person("W-2", "Idris", "Vaughan", "07700 900102"),
    person("W-3", "Clara", "Moreau", "07700 900103"),
  ],
};

/** A working day around now, with a few appointments on the days before and after. */
export function sampleDay(): Sample {
  const message = { addresseeIds: ["W-1"], replyToId: "", linkedEntityId: "", linkedEntityName: "" };
  const around = { searchedLocationDistance: 1200, searchedLocationTime: 300 };
  return {
    planning: [...today(), ...otherDays()],
    candidates: [
      mission("N-1", 9, [0, "16:00", "16:45"], "CANDIDATE", { ...around, priority: 80 }),
      mission("N-2", 7, [1, "11:30", "12:00"], "CANDIDATE", { ...around, searchedLocationDistance: 450 }),
    ],
    messages: {
      ingoingMessages: [
        {
          ...message,
          id: "M-1",
          senderId: "W-2",
          content: "The key to the surgery is in the safe, code on the back of the plan.",
          dateTime: at(0, "07:40"),
          status: "SEND",
          linkedEntityId: "A-1003",
          linkedEntityName: "Appointment",
        },
        {
          ...message,
          id: "M-2",
          senderId: "W-3",
          content: "Thanks for taking the library.",
          dateTime: at(-1, "17:05"),
          status: "READ",
        },
        {
          ...message,
          id: "M-4",
          senderId: "W-2",
          content: "The gas at the bakery is off until we have replaced the valve.\nPlease tell me when you are there.",
          dateTime: at(-2, "14:20"),
          status: "REPLY",
          emergency: true,
          expectReply: true,
        },
      ],
      outgoingMessages: [
        {
          ...message,
          id: "M-3",
          senderId: "W-1",
          addresseeIds: ["W-2"],
          content: "On my way.",
          dateTime: at(-1, "08:15"),
          status: "READ",
        },
        {
          ...message,
          id: "M-5",
          senderId: "W-1",
          addresseeIds: ["W-2"],
          replyToId: "M-4",
          content: "I am there at ten.",
          dateTime: at(-2, "14:31"),
          status: "READ",
        },
        {
          ...message,
          id: "M-6",
          senderId: "W-1",
          addresseeIds: ["W-2", "W-3"],
          content: "Who has the long ladder",
          dateTime: at(-1, "16:40"),
          status: "DRAFT",
          confidential: true,
        },
      ],
    },
  };
}
