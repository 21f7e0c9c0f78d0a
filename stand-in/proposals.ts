/*
 * Makes up what the worker can ask for and when it could take place. proposeSlots returns three
 * fixed slots for an event, and addEvent in operations.ts stores them until one is chosen. Times
 * stay in the wire format throughout; later does the arithmetic by way of Date. placeOf reshapes a
 * lead's address into the location that appointments carry.
 */
import type { SampleLead } from "./lead-operations";
import { type Appointment, at, taskTypes, wireTime } from "./sample-day";

/** What the worker may ask for. */
export const taskGroups = [
  { taskTypeGroupId: "heating", taskTypeGroupName: "Heating", taskType: taskTypes },
  {
    taskTypeGroupId: "water",
    taskTypeGroupName: "Water",
    taskType: [
      {
        taskTypeId: "sample",
        taskTypeName: "Water sample",
        duration: 20,
        dataItems: [
          { id: "taps", label: "Number of taps", value: "" },
          { id: "laboratory", label: "Laboratory", value: "Northgate" },
        ],
      },
      { taskTypeId: "softener", taskTypeName: "Softener", duration: 90, dataItems: [] },
    ],
  },
];

/** Where a lead is, as the planning has it. */
export function placeOf({ location: { address, xycoordinates } }: SampleLead) {
  const { addressLine, postalCode, ...rest } = address;
  // The coordinates are converted to numbers, x as longitude and y as latitude.
  const [lon, lat] = [xycoordinates.x, xycoordinates.y].map(Number);
  return { ...rest, address: addressLine, postCode: postalCode, lon, lat };
}

interface Placement {
  startDateTime: string;
  endDateTime: string;
}

export interface Proposal extends Placement {
  optimizationSolutionId: number;
  allAppointmentLinked?: { appointmentLinked: ({ appointmentId: string } & Placement)[] };
}

/**
 * Text without a zone is parsed as local time and written back as local time, so the two agree.
 * Midnight is crossed correctly: 23:30 plus 60 minutes is 00:30 on the next day.
 */
export const later = (moment: string, minutes: number) => wireTime(new Date(Date.parse(moment) + minutes * 60_000));

const placed = (start: string, minutes: number) => ({ startDateTime: start, endDateTime: later(start, minutes) });

/**
 * In minutes, as later expects: 1440.
 */
const day = 24 * 60;

/** Three slots on the first day; the next appointment of the same piece of work follows a day later. */
export function proposeSlots(event: Appointment, firstMoment: string): Proposal[] {
  // Only the day of the wanted moment counts, its time is dropped; an empty moment means tomorrow.
  const firstDay = (firstMoment || at(1, "00:00")).slice(0, 10);
  const next = event.nextLinkedEvent as Appointment | undefined;
  // The index makes later slots dearer: ids 1, 2, 3 cost 10, 35 and 60 and add 2, 5 and 8 km.
  // Without a next appointment allAppointmentLinked stays undefined; with one, the 08:00 slot
  // places it at 08:00 to 09:00 a day later.
  return ["08:00", "12:15", "18:15"].map((time, index) => {
    const start = `${firstDay}T${time}:00`;
    return {
      optimizationSolutionId: index + 1,
      ...placed(start, 45),
      cost: 10 + index * 25,
      moveDistanceAdded: { value: 2 + index * 3, unit: "km" },
      moveTimeAdded: { value: 5 + index * 4, unit: "min" },
      allAppointmentLinked: next && {
        appointmentLinked: [{ appointmentId: next.id, ...placed(later(start, day), 60) }],
      },
    };
  });
}
