import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import { type ChangeEvent, type ReactNode, useState } from "react";
import { PopupDatePicker } from "../components/date-fields";
import { SelectOptions } from "../components/form-selects";
import { nameOfIcon } from "../components/icon-names";
import { IconRow } from "../components/model-fields";
import { createHoursOptions, type DayHours } from "./day-hours";

const hourOptions = createHoursOptions().map((hour) => ({ value: hour, label: hour }));

interface HourSelectProps {
  id?: string;
  /** "HH:MM" */
  hour: string;
  onInputChange: (event: ChangeEvent<HTMLSelectElement>) => void;
}

/** Shows an hour as a text; the phone's own list of hours opens on a tap. */
export const HourSelect = ({ id, hour, onInputChange }: HourSelectProps) => (
  <div className="ui-btn hour-choice">
    <span>{hour}</span>
    <select id={id} value={hour} onChange={onInputChange}>
      <SelectOptions options={hourOptions} value={hour} />
    </select>
  </div>
);

/** An hour that nobody but the worker needs. */
export function DayHoursDefinitionSelect({ id, hour }: Pick<HourSelectProps, "id" | "hour">) {
  const [value, setValue] = useState(hour);
  return <HourSelect id={id} hour={value} onInputChange={(event) => setValue(event.target.value)} />;
}

interface TimeFieldProps {
  icon: string;
  start: ReactNode;
  end: ReactNode;
  fullPage?: boolean;
  canBeDelete?: boolean;
  displayedfield: boolean;
  setDisplay?: (isDisplayed: boolean) => void;
}

/** A part of the day, or the mark that brings it back. */
function TimeField({ icon, start, end, fullPage, canBeDelete, displayedfield, setDisplay }: TimeFieldProps) {
  const room = `${canBeDelete ? "canDelete" : "cannotDelete"}-hour${fullPage ? "-fullPage" : ""}`;
  return (
    <IconRow icon="clock" className={clsx("ui-field-contain", icon, room)}>
      <div className="hour-pair">
        {displayedfield && (
          <>
            {start}-{end}
          </>
        )}
        {canBeDelete && (
          <button
            type="button"
            className={displayedfield ? "label-delete-new-day inline-block" : "label-plus-new-day"}
            aria-label={displayedfield ? nameOfIcon("close") : "+"}
            onClick={() => setDisplay?.(!displayedfield)}
          >
            <SVGIcon raw name={displayedfield ? "close" : "plus"} size={28} />
          </button>
        )}
      </div>
    </IconRow>
  );
}

interface HourFieldsProps {
  hours: DayHours;
  /** How the ids of the choices end. */
  names: readonly ["am" | "AM", "pm" | "PM"];
  fullPage?: boolean;
  onChange: (changes: Partial<DayHours>) => void;
}

/** The morning and, unless the worker takes it away, the afternoon of a day. */
export function HourFields({ hours, names: [morning, afternoon], fullPage, onChange }: HourFieldsProps) {
  const choice = (field: "start_am" | "end_am" | "start_pm" | "end_pm", id: string) => (
    <HourSelect id={id} hour={hours[field]} onInputChange={({ target }) => onChange({ [field]: target.value })} />
  );
  const look = { icon: "label-hourDetail-new-day", fullPage };
  return (
    <>
      <TimeField
        {...look}
        start={choice("start_am", `startHour_${morning}`)}
        end={choice("end_am", `endHour_${morning}`)}
        displayedfield
      />
      <TimeField
        {...look}
        start={choice("start_pm", `startHour_${afternoon}`)}
        end={choice("end_pm", `endHour_${afternoon}`)}
        canBeDelete
        displayedfield={hours.hasAfternoon}
        setDisplay={(hasAfternoon) => onChange({ hasAfternoon })}
      />
    </>
  );
}

interface DateFieldProps {
  /** The first day on offer. */
  defaultDay: Date;
  onChange: (date: Date) => void;
}

export const DetailsHoursDateField = ({ defaultDay, onChange }: DateFieldProps) => (
  <IconRow icon="calendar" className="ui-field-contain label-dateDetail-new-day">
    <PopupDatePicker defaultDate={defaultDay} onChange={onChange} label="" />
  </IconRow>
);

/** Told in place of the hours of a day on which the worker usually has none. */
export const FreeDay = () => (
  <p className="free-day">
    <Message id="hours.labelFreeDay" />
    <br />
    <Message id="hours.labelFreeDay.clueToSet" className="free-day-hint" />
  </p>
);
