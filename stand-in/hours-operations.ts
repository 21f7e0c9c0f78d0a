/**
 * Answers requests about working days and absences from an Office object that the caller passes in
 * and the operations change directly. Each operation takes that office and a request body, and
 * returns the answer or undefined when there is nothing to report. Days are matched by the first
 * ten characters of their start date, so dates must be text that begins with the day and sorts in
 * order of time.
 */
type Body = Record<string, unknown>;

interface Interval {
  start: { hourOfDay: number | string; minuteOfHour: number | string };
  end: { hourOfDay: number | string; minuteOfHour: number | string };
}

interface WorkDay {
  /** By which the office knows a day again whose date was corrected. */
  declaration: string;
  startDate: string;
  endDate: string;
  isWorked: boolean;
  timeOfDayIntervals: Interval[];
  [field: string]: unknown;
}

interface Absence {
  id: string;
  type: "UNAVAILABILITY";
  start: string;
  end: string;
  unavailabilityStatus: string;
  unavailabilityTypeId: string;
  [field: string]: unknown;
}

/** What the office knows that the operations of working hours and absences need. */
interface Office {
  workDays: WorkDay[];
  planning: object[];
  hasChanged: boolean;
  newId(kind: string): string;
}

/**
 * "07:45" becomes hour 7 and minute 45, as numbers without padding.
 */
const interval = (from: string, to: string): Interval => {
  const [start, end] = [from, to].map((text) => {
    const [hourOfDay, minuteOfHour] = text.split(":").map(Number);
    return { hourOfDay, minuteOfHour, secondOfMinute: 0, millisecondOfSecond: 0 };
  });
  return { start, end };
};

/**
 * Sample days, the standard day type and reinitWorkDay share this very array, so changing it in
 * place would alter all of them.
 */
const standardDay = [interval("08:00", "12:00"), interval("13:00", "17:00")];

/** `at` gives the time of the day that lies so many days after today. */
export const sampleWorkDays = (at: (day: number, time: string) => string): WorkDay[] =>
  [
    { day: 0, hours: standardDay },
    { day: 1, hours: [interval("07:45", "12:10"), interval("13:00", "16:30")] },
    { day: 2, hours: standardDay, isWorked: false },
    { day: 3, hours: [interval("08:00", "12:30")] },
  ].map(({ day, hours, isWorked = true }) => ({
    declaration: `H-${day + 1}`,
    startDate: at(day, "00:00"),
    endDate: at(day, "23:59"),
    isWorked,
    nightsAwayAllowed: false,
    isLunchLocated: false,
    lunchDuration: 60,
    timeOfDayIntervals: hours,
  }));

const unavailabilityTypes = [
  {
    id: "training",
    name: "Training",
    defaultLocation: { address: "5 Guildhall Yard", postCode: "QX4 2AB", city: "Aldermere" },
  },
  { id: "leave", name: "Leave" },
];

const dayOf = ({ startDate }: Pick<WorkDay, "startDate">) => startDate.slice(0, 10);

export const hoursOperations = {
  // The start is compared by day, so a startDate in the middle of a day still includes that day.
  // The end is compared as full text.
  getWorkDays: ({ workDays }: Office, { startDate, endDate }: Body) => ({
    workDays: workDays.filter(
      (day) => dayOf(day) >= String(startDate).slice(0, 10) && day.startDate <= String(endDate),
    ),
  }),

  getWorkDayTypes: () => ({ workDayTypes: [{ id: "STDWORKDAY", timeOfDayIntervals: standardDay }] }),

  addWorkDay(office: Office, { workDay }: Body) {
    const declared = workDay as WorkDay;
    // Drops the day with the same declaration as well as the one on the same date. If H-2 is moved
    // to the date of H-3, both go and the declared day takes their place, which keeps one entry
    // for a date.
    const others = office.workDays.filter(
      (day) => day.declaration !== declared.declaration && dayOf(day) !== dayOf(declared),
    );
    office.workDays = [...others, { ...declared, declaration: declared.declaration ?? office.newId("H") }].sort(
      (one, other) => one.startDate.localeCompare(other.startDate),
    );
    return undefined;
  },

  reinitWorkDay({ workDays }: Office, { startDate }: Body) {
    const day = workDays.find((candidate) => dayOf(candidate) === String(startDate).slice(0, 10));
    if (day) day.timeOfDayIntervals = standardDay;
    return undefined;
  },

  getUnavailabilityTypes: () => ({ unavailabilityTypes }),

  askUnavailability(office: Office, { event }: Body) {
    const absence = event as Absence;
    const unavailabilityType = unavailabilityTypes.find(({ id }) => id === absence.unavailabilityTypeId)?.name;
    // The new id follows the spread and so replaces any id in the request. An unknown type id
    // leaves the type name undefined.
    office.planning.push({ ...absence, id: office.newId("U"), unavailabilityType });
    office.hasChanged = true;
    return undefined;
  },
};
