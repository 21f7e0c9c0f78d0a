import type { MessageKey } from "language/text";
import type { HomeState } from "../store/home-types";
import type { ServerConfiguration } from "../store/settings-types";

interface AgendaMarker {
  kind: "mission_goingto" | "mission_onsite" | "day_beginning" | "day_ending";
  title: MessageKey;
  question: MessageKey;
  right: keyof ServerConfiguration;
  /** It names the appointment that is next, not the day's first. */
  isOfNext?: boolean;
  /** The way and the arrival take turns. */
  isDue?(travel: HomeState["travel"]): boolean;
}

/** What the worker can tell the office of the day, in the menu's order. */
export const agendaMarkers: readonly AgendaMarker[] = [
  {
    kind: "mission_goingto",
    title: "planning.missionGoingTo",
    question: "home.textConfirmGoingTo",
    right: "notifyGoingToOnMissionSite",
    isOfNext: true,
    isDue: ({ onGoing }) => !onGoing,
  },
  {
    kind: "mission_onsite",
    title: "planning.missionOnSite",
    question: "home.textConfirmOnSite",
    right: "notifyGoingToOnMissionSite",
    isOfNext: true,
    isDue: ({ onGoing }) => onGoing,
  },
  {
    kind: "day_beginning",
    title: "planning.startDay",
    question: "home.textConfirmStartDay",
    right: "canDeclareDaysBeginEnd",
  },
  { kind: "day_ending", title: "planning.endDay", question: "home.textConfirmEndDay", right: "canDeclareDaysBeginEnd" },
];
