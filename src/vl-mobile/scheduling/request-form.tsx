/*
 * Draws the form of an appointment request in all its variants and the button that submits a new
 * one. `kind` and `placing` pick an entry of `requestForms`, which names the form model, the
 * validity check and the ids. The controls write into that model, `Form` validates it, and the
 * error comes back through the store as `hasWindowError`. A valid submit hands the values to
 * `onSubmit`, and the caller builds the request. The submit button sits outside the form and is
 * tied to it by the model's name.
 */
import Select from "bv-components/base/select";
import { roundDate } from "bv-components/calendar";
import { readDateValue } from "bv-react-utils/date-value";
import { I18n, Message } from "bv-react-utils/intl";
import { Control } from "form-model/control";
import { Form } from "form-model/form";
import { formOf } from "form-model/form-actions";
import { type ComponentProps, PureComponent } from "react";
import { connect } from "react-redux";
import { HeaderSubmitButton } from "../components/base-components";
import { type Choice, FormField, SelectOptions, Textarea, TextField } from "../components/form-components";
import {
  dayOfDelayed,
  PopupDatePicker,
  PopupDatePickerPlan,
  PopupMultiSelect,
  PopupTimePicker,
  PopupTimePickerInput,
} from "../components/popup-components";
import type { EventRecord } from "../store/event-types";
import type { ManualForm, OptimForm, ReManualForm, ReOptimForm } from "../store/scheduling-types";
import type { RootState } from "../store/state";
import { dayOfDemo } from "../store/today";
import { ReduxTimeFrameField } from "./day-range";
import { type Placing, type RequestKind, requestForms, windowRules } from "./request-forms";
import { checkDataItems, optionsPrioritySelect } from "./request-rules";
import { initialReOptimFormState } from "./scheduling-appt-reducers";

/** A text field whose label and placeholder are message keys. */
export const apptInput = ({ label, placeholder, ...input }: ComponentProps<typeof TextField> & { label: string }) => (
  <I18n>
    {(intl) => (
      <TextField {...input} type="text" placeholder={placeholder && intl.getString(placeholder)}>
        <Message id={label} />
      </TextField>
    )}
  </I18n>
);

/**
 * The `&&` keeps `getString` from being called without a key when there is no placeholder.
 */
export const newApptTextarea = ({ placeholder, ...area }: ComponentProps<typeof Textarea>) => (
  <I18n>{(intl) => <Textarea {...area} resizable placeholder={placeholder && intl.getString(placeholder)} />}</I18n>
);

/**
 * The two keys that together select an entry of `requestForms`.
 */
interface FormKind {
  kind: RequestKind;
  placing: Placing;
}

interface RequestFormProps extends FormKind {
  /** The appointment that is to be moved. */
  event?: EventRecord;
  /**
   * The type joins the fields of both ways of placing, but one form fills only its own: by hand
   * there is no duration or priority, and an optimised search has no times of day.
   */
  onSubmit: (values: ManualForm & OptimForm) => void;
}

/**
 * The error is looked up under the same `check` name that `render` registers as validator. The two
 * must stay the same, or the message would not appear.
 */
const mapStateToProps = (state: RootState, { kind, placing }: RequestFormProps) => {
  const { model, check } = requestForms[kind][placing];
  const { timeFormat, canAskMultiTasksMissions } = state.settings;
  return {
    tasks: state.tasks,
    hasWindowError: Boolean(formOf(state, model).errors[check]),
    timeFormat,
    canAskMultiTasksMissions,
    demoDate: dayOfDemo(state.settings),
  };
};

type FieldsProps = RequestFormProps & ReturnType<typeof mapStateToProps>;

/** How the ends of the window are set. */
const windowFields = {
  site: {
    Day: PopupDatePicker,
    Time: PopupTimePicker,
    labels: ["site.newApptDateStart", "site.newApptDateEnd"],
    isInOneRow: false,
  },
  others: {
    Day: PopupDatePickerPlan,
    Time: PopupTimePickerInput,
    labels: ["appli.textBetween", "appli.textAnd"],
    isInOneRow: true,
  },
};

/**
 * Tomorrow at the current time of day, counted from the demo date if there is one. The value is
 * copied first because `setDate` changes the date in place. Going by calendar day rather than by
 * 24 hours keeps the clock time when summer time begins, and rolls over the month: 31 March gives
 * 1 April.
 */
function initializeDate(demoDate: unknown): Date {
  const day = new Date(readDateValue(demoDate) ?? Date.now());
  day.setDate(day.getDate() + 1);
  return day;
}

/** Follows the form's model, which a late answer empties while the next request is filled in. */
const PriorityList = (list: ComponentProps<typeof Select> & { value: Choice }) => (
  <Select {...list}>
    <SelectOptions options={optionsPrioritySelect} value={list.value} />
  </Select>
);

/**
 * The first day is worked out once, when the form is created, so that redrawing doesn't shift the
 * proposed window while the worker fills it in.
 */
class RequestFields extends PureComponent<FieldsProps> {
  /** The first day on offer. */
  private readonly date = initializeDate(this.props.demoDate);

  private get names() {
    const { kind, placing } = this.props;
    return requestForms[kind][placing];
  }

  /**
   * Several types can be chosen only by hand and if the settings allow it. The duration is asked
   * for only in an optimised search.
   */
  private renderTask() {
    const { tasks, placing, canAskMultiTasksMissions } = this.props;
    const { model, fields } = this.names;
    return (
      <>
        <FormField>
          <Control
            path={[model, "typeAppt"]}
            kind="value"
            id={`${fields}-typeAppt`}
            component={PopupMultiSelect}
            tasks={{ tasks }}
            multiple={placing === "byHand" && canAskMultiTasksMissions}
            label="site.newApptType"
            placeholder="site.newApptTypePh"
          />
        </FormField>
        <FormField>
          <Control
            path={[model, "description"]}
            id={`${fields}-description`}
            component={newApptTextarea}
            rows={4}
            label="site.newCustDescription"
            placeholder="site.newCustDescriptionPh"
          />
        </FormField>
        {placing === "optimised" && (
          <FormField>
            <Control
              path={[model, "duration"]}
              id={`${fields}-duration`}
              component={apptInput}
              inputMode="numeric"
              label="site.newApptDuration"
              placeholder="MM"
            />
          </FormField>
        )}
      </>
    );
  }

  /** From a moment to another; an appointment of the planning has bounds of its own. */
  private renderWindow() {
    const { kind, timeFormat, hasWindowError, event } = this.props;
    const { model } = this.names;
    const { Day, Time, labels, isInOneRow } = windowFields[kind === "site" ? "site" : "others"];
    // Either bound may be missing, as both are for a new appointment.
    const [floor, ceiling] = [event?.dateMinStart, event?.dateMaxEnd].map(readDateValue);
    // The later of the earliest allowed start and tomorrow, so a floor that has already passed
    // isn't proposed.
    const day = floor && floor >= this.date ? floor : this.date;
    const usual = floor ?? this.date;
    // Puts the usual time of day on the proposed day and compares it with the ceiling. `setHours`
    // works on a copy, so `day` stays as it was. At 15:00 on the 28th, with no floor and a ceiling
    // of 12:00 on the 29th, the usual start would be 15:00 on the 29th; that is too late, so the
    // start time comes from `roundDate` instead.
    const isTooLate = ceiling && new Date(day).setHours(usual.getHours(), usual.getMinutes()) > ceiling.getTime();
    // On its last day an appointment may have to end before it would usually start.
    const start = { day, date: day, time: isTooLate ? roundDate(day) : floor, offersLater: true, delayed: false };
    // The window ends at the ceiling if there is one. Otherwise the end is the start with
    // `delayed` set, an hour later: a start at 15:20 gives 16:20. `dayOfDelayed` supplies the
    // date, since from 23:40 the end falls on the next day.
    const ends = [
      start,
      ceiling
        ? { day: ceiling, date: ceiling, time: ceiling, offersLater: false, delayed: false }
        : { ...start, date: dayOfDelayed(day, floor), delayed: true },
    ];
    // Both ends are marked, because the check concerns the window as a whole and not one field.
    const errorStyleClass = hasWindowError ? "error-form-field" : undefined;
    // Place 0 is the start and place 1 the end. The initial flag and the default time go only to
    // the pickers of the one-row layout.
    return ends.map(({ day, date, time, offersLater, delayed }, place) => (
      <FormField key={labels[place]} className={isInOneRow ? "inline-window" : undefined}>
        <Message id={labels[place]} as="p" className="label-input-field" />
        <Control
          path={[model, place ? "endDate" : "startDate"]}
          component={Day}
          defaultDate={day}
          date={date}
          errorStyleClass={errorStyleClass}
          {...(isInOneRow && { isInitial: offersLater })}
        />
        <Control
          path={[model, place ? "endTime" : "startTime"]}
          component={Time}
          format={timeFormat}
          delayed={delayed}
          errorStyleClass={errorStyleClass}
          {...(isInOneRow && { defaultTime: time })}
        />
      </FormField>
    ));
  }

  /**
   * The bounds are passed on unparsed, and no model path is given: the range field is connected to
   * the store itself.
   */
  private renderDays() {
    const { event, hasWindowError } = this.props;
    return (
      <FormField>
        <ReduxTimeFrameField
          label="site.newOptimApptDelay"
          hasDateError={hasWindowError}
          earliestDate={event?.dateMinStart}
          latestDate={event?.dateMaxEnd}
        />
      </FormField>
    );
  }

  /**
   * A new request gets no start value from here. A moved appointment brings its own priority, or
   * the initial one if it has none; `??` lets a priority of 0 stand.
   */
  private renderPriority() {
    const { event } = this.props;
    const { model, fields } = this.names;
    return (
      <FormField>
        <Control
          path={[model, "priority"]}
          id={`${fields}-priority`}
          kind="value"
          component={PriorityList}
          label={<Message id="site.newApptPriority" />}
          startValue={event && (event.priority ?? initialReOptimFormState.priority)}
        />
      </FormField>
    );
  }

  /**
   * Moving an appointment leaves out the task fields, since its types and description are already
   * recorded. The form's `id` is the model name, which submit buttons elsewhere on the screen
   * refer to.
   */
  override render() {
    const { kind, placing, hasWindowError, onSubmit } = this.props;
    const { model, check } = this.names;
    const rule = windowRules[placing];
    const isByHand = placing === "byHand";
    return (
      <Form<ManualForm & OptimForm>
        id={model}
        model={model}
        validators={{ [check]: rule.isValid as (values: ReManualForm & ReOptimForm) => boolean }}
        onSubmit={onSubmit}
      >
        {kind !== "rePlan" && this.renderTask()}
        {isByHand ? this.renderWindow() : this.renderDays()}
        {hasWindowError && <Message id={rule.message} as="p" className="form-error" />}
        {!isByHand && this.renderPriority()}
      </Form>
    );
  }
}

/** The fields of a request for an appointment; what they hold is in the form model. */
export const RequestForm = connect(mapStateToProps)(RequestFields);

/** Sends the form of a new appointment, once it holds what such a request needs. */
export const RequestSubmit = connect((state: RootState, { kind, placing }: FormKind) => {
  // Partial, because the model selected may lack fields of the other way of placing.
  const values: Partial<ManualForm & OptimForm> = state[requestForms[kind][placing].model];
  // By hand the button appears only once at least one type is chosen; an optimised search offers
  // it at once. `hasDataItems` changes nothing but its text.
  return {
    isOffered: placing === "optimised" || Boolean(values.typeAppt?.length),
    hasDataItems: checkDataItems(values.typeAppt, state.tasks.tasks),
  };
})(({ kind, placing, isOffered, hasDataItems }: FormKind & { isOffered: boolean; hasDataItems: boolean }) => {
  const { submit, model } = requestForms[kind][placing];
  return isOffered ? (
    <HeaderSubmitButton id={submit} form={model}>
      <Message id={hasDataItems ? "site.nextText" : "site.sendText"} />
    </HeaderSubmitButton>
  ) : null;
});
