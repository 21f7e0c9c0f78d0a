import Input, { type InputProps } from "bv-components/base/input";
import TimePickerInput from "bv-components/time-picker-input";
import { readDateValue } from "bv-react-utils/date-value";
import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import { Form } from "form-model/form";
import { usedStrings } from "language/choice";
import type { InputHTMLAttributes } from "react";
import { dateToJSON, isDayClock, validateDateString } from "../../components/base-components";
import { DropdownComp, TextField, ToggleCheckBoxRRF } from "../../components/form-components";
import { PopupDatePicker } from "../../components/popup-components";
import { itemsOf } from "../../store/event-records";
import type { DataItem } from "../../store/event-types";
import { listOf } from "../../store/list-of";
import type { AppointmentProps } from "./appointment-props";
import { ReportControl } from "./report-control";
import { getHandlingMode, hasField, isTicked, missingMark, toOptions } from "./report-values";

/** The text of a time, its second word replaced by the one that the table has in its place. */
const replaceMarker = (text: string, table: Readonly<Partial<Record<string, string>>>) => {
  const [time, marker, ...rest] = text.split(" ");
  const replacement = marker && !rest.length && Object.hasOwn(table, marker) ? table[marker] : undefined;
  return replacement ? `${time} ${replacement}` : text;
};

const { "date.AM": morning, "date.PM": afternoon } = usedStrings;

/** Writes "am" and "pm" in the worker's language. */
export const parseTimeString = (text: string) => replaceMarker(text, { am: morning, pm: afternoon });
const readTimeString = (text: string) => replaceMarker(text, { [morning]: "am", [afternoon]: "pm" });

interface FieldProps {
  id: string;
  label?: string;
  readOnly: boolean;
}

/** A labelled line of text or a number. */
export const textField = ({ label, ...input }: InputHTMLAttributes<HTMLInputElement> & { label?: string }) => (
  <TextField {...input}>
    <Message id={label} />
  </TextField>
);

/** A labelled text of several lines; its box grows with it. */
export function LongText({ label, ...input }: InputProps) {
  return (
    <>
      <label className="label-input-field" htmlFor={input.id}>
        <Message id={label} />
      </label>
      <Input {...input} type="textarea" rows={2} fluid />
    </>
  );
}

interface TimeFieldProps extends FieldProps {
  value: string;
  onChange(text: string): void;
  timeFormat?: string;
}

function TimeField({ id, label, readOnly, value, onChange, timeFormat }: TimeFieldProps) {
  const report = (text: string) => {
    if (text !== readTimeString(value)) onChange(parseTimeString(text));
  };
  return (
    <>
      <label className="label-input-field" htmlFor={id}>
        <Message id={label} />
      </label>
      <TimePickerInput
        id={id}
        time={readTimeString(value)}
        mode={isDayClock(timeFormat) ? 24 : 12}
        autoSubmit
        roundMinutes={5}
        disabled={readOnly}
        onValueChange={report}
        // What was typed and is no time goes from view, and has to go from the report too.
        onBlur={(_, accepted) => report(accepted)}
      />
    </>
  );
}

interface ItemProps extends Pick<AppointmentProps, "recordKey" | "demoDate"> {
  item: DataItem;
  timeFormat?: string;
  readOnly: boolean;
}

const isFilled = (value: unknown) => value !== undefined && value !== null && value !== "";

/** Kind of a report item -> its control. */
const controls: Readonly<Partial<Record<string, (props: ItemProps) => object>>> = {
  MULTILINE: ({ item }) => ({ component: LongText, startValue: item.value ?? "" }),
  DATE({ item: { value }, demoDate }) {
    const day = isFilled(value) ? validateDateString(value) : (readDateValue(demoDate) ?? new Date());
    return {
      kind: "value",
      component: PopupDatePicker,
      startValue: dateToJSON(day),
      defaultDate: day,
      mapProps: (date: unknown) => ({ date }),
      parser: (date: unknown) => dateToJSON(readDateValue(date)),
    };
  },
  CHECKBOX: ({ item: { id, value } }) => ({
    kind: "flag",
    component: ToggleCheckBoxRRF,
    name: `attrib_${id}`,
    startValue: isTicked(value),
  }),
  TIME: ({ item, timeFormat }) => ({ component: TimeField, startValue: item.value ?? "", timeFormat }),
};

/** Any other kind is a list when there are values to choose from, else a line of text. */
function choiceOrText({ item: { type, value, possibleValues }, readOnly }: ItemProps): object {
  if (!listOf(possibleValues?.value).length)
    return {
      component: textField,
      type: type?.toUpperCase() === "NUMBER" ? "number" : "text",
      startValue: value ?? "",
    };
  return {
    kind: "value",
    component: DropdownComp,
    startValue: value ?? "",
    mapProps: (selected: unknown) => ({ selected }),
    optionsLabel: toOptions(possibleValues),
    disabled: readOnly,
  };
}

/** The field of one report item, bound to its value in the form model. */
function ItemControl(props: ItemProps) {
  const { item, recordKey, readOnly } = props;
  const makeControl = controls[String(item.type).toUpperCase()] ?? choiceOrText;
  return (
    <ReportControl
      path={["eventForms", recordKey, String(item.id)]}
      held={item.value}
      id={`attrib_${item.id}`}
      label={item.label}
      readOnly={readOnly}
      {...makeControl(props)}
    />
  );
}

type DataItemFieldsProps = Pick<AppointmentProps, "event" | "recordKey" | "settings" | "demoDate" | "dataItemForm"> & {
  /** Marks the mandatory fields that are empty. */
  isMandatoryNotFilled: boolean;
};

/** The form of a record's report. What is not for its present status is there and not shown. */
export function DataItemFields(props: DataItemFieldsProps) {
  const { event, recordKey, settings, demoDate, dataItemForm = {}, isMandatoryNotFilled } = props;
  return (
    <Form model="eventForms">
      {itemsOf(event).map((item) => {
        const { class: className, readOnly, mandatory } = getHandlingMode(item, event.status);
        const isMissing = isMandatoryNotFilled && mandatory && hasField(item) && !dataItemForm[item.id];
        const isCheckbox = item.type?.toUpperCase() === "CHECKBOX";
        const mark = isMissing ? missingMark(isCheckbox) : isCheckbox && "field-border";
        return (
          <div key={item.id} className={clsx("report-item", className, mark)}>
            {hasField(item) && (
              <ItemControl {...{ item, recordKey, demoDate, readOnly }} timeFormat={settings.timeFormat} />
            )}
          </div>
        );
      })}
    </Form>
  );
}
