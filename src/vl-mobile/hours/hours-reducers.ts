/*
 * Keeps the declared work days and a model week from which new days take their hours. The week
 * starts with built-in hours, which the server's standard day can overwrite and the worker can
 * change day by day. Each case returns new objects and leaves the old state untouched.
 */
import type { HoursState, ModelDay } from "../store/hours-types";
import { listOf } from "../store/list-of";
import { tableReducer } from "../store/reducer-table";
import { clockText } from "../store/work-days";
import type { HoursAction } from "./hours-actions";

const modelDay = (day: string, start_am: string, worked: boolean): ModelDay => ({
  day,
  start_am,
  end_am: "12:30",
  start_pm: "14:00",
  end_pm: "18:00",
  worked,
});

/**
 * Sunday must stay first: `modelHours` picks a day with `getDay()`, where Sunday is 0.
 */
export const initialHoursState: HoursState = {
  model: {
    days: [
      modelDay("sunday", "10:00", false),
      modelDay("monday", "08:00", true),
      modelDay("tuesday", "09:30", true),
      modelDay("wednesday", "08:30", true),
      modelDay("thursday", "08:30", true),
      modelDay("friday", "09:30", true),
      modelDay("saturday", "09:30", false),
    ],
  },
};

const reduce = tableReducer<HoursState, HoursAction>(initialHoursState, {
  // Replaces the whole list. Ids follow the position, so "workday_0" may be another day after the
  // next download.
  INIT_HOURS: (hours, workDays) => ({
    ...hours,
    workDays: workDays.map((workDay, index) => ({ ...workDay, id: `workday_${index}` })),
  }),
  INIT_MODEL: (hours, workDayTypes) => {
    const standard = workDayTypes.find(({ id }) => id === "STDWORKDAY");
    const [morning, afternoon] = listOf(standard?.timeOfDayIntervals);
    // All four times or none: a standard day without an afternoon leaves the model as it was.
    if (!morning?.start || !morning.end || !afternoon?.start || !afternoon.end) return hours;
    const times = {
      start_am: clockText(morning.start),
      end_am: clockText(morning.end),
      start_pm: clockText(afternoon.start),
      end_pm: clockText(afternoon.end),
    };
    // All seven days get the same times, free ones included; only `day` and `worked` stay.
    return { ...hours, model: { days: hours.model.days.map((day) => ({ ...day, ...times })) } };
  },
  UPDATE_MODEL_DAY: (hours, { day }) => ({
    ...hours,
    model: { days: hours.model.days.map((known) => (known.day === day.day ? day : known)) },
  }),
});

export default reduce;
