/*
 * Renders picker fields for dates, times, appointment types and day counts inside one VisitForm.
 * Those wrapped in Control name their value by a path under "visit", and some fields also take
 * values and callbacks from this component's state. The two range fields share one date there, and
 * the two steppers share one pair of numbers.
 */
import { Control } from "form-model/control";
import { Component } from "react";
import {
  InputDecreIncrement,
  InputDecreIncrementReplan,
  PopupDate,
  PopupDatePicker,
  PopupDatePickerPlan,
  PopupDateReplan,
  PopupDelay,
  PopupMultiSelect,
  PopupTimePicker,
  PopupTimePickerInput,
  PopupTimePickerSumit,
} from "vl-mobile/components/popup-components";
import { Sample } from "../sample";
import { VisitForm, VisitValues } from "../visit-form";

/**
 * Ids join group and place: group 2, Air, with place 1 gives "21". They stay unique while both are
 * below ten; group 1 with place 11 and group 11 with place 1 would both give "111".
 */
const catalogue = ["Heating", "Water", "Air"].map((name, group) => ({
  taskTypeGroupId: `${group}`,
  taskTypeGroupName: name,
  taskType: ["Repair", "Yearly inspection with a report for the insurer", "Replacement"].map((kind, place) => ({
    taskTypeId: `${group}${place}`,
    taskTypeName: `${name}: ${kind}`,
  })),
}));

interface FieldsState {
  from: Date;
  /**
   * Written by the range fields and by the submitted time alike, so the latest report replaces the
   * one before.
   */
  note: string;
  days: { from: number; to: number };
  /**
   * Set by the button and cleared in onPopUpClose; the popup is told through its isOpen prop.
   */
  isOpen: boolean;
}

/** The fields that open a picker, bound to a form model as the screens bind them. */
export class PopupFields extends Component<object, FieldsState> {
  override state = { from: new Date(2024, 2, 12), note: "", days: { from: 1, to: 16 }, isOpen: false };

  /**
   * Stores date and text in one update, so no render pairs the new date with the old note.
   */
  private readonly moveRange = (from: Date, text: string) => this.setState({ from, note: text });

  private step(end: "from" | "to", days: number) {
    // Spreading state.days keeps the other end, because setState replaces a nested object whole.
    // step("to", 1) turns 1 and 16 into 1 and 17, and the updater form lets quick presses add up.
    this.setState((state) => ({ days: { ...state.days, [end]: state.days[end] + days } }));
  }

  override render() {
    const { from, note, days, isOpen } = this.state;
    // Spread into both steppers, so a press in either moves the numbers in both. The second also
    // gets fixed initial values, 1 and 17, while the state starts at 1 and 16.
    const steps = {
      inputFrom: days.from,
      inputTo: days.to,
      onStartDecrement: () => this.step("from", -1),
      onStartIncrement: () => this.step("from", 1),
      onEndDecrement: () => this.step("to", -1),
      onEndIncrement: () => this.step("to", 1),
    };
    // Spread into both range fields, which then set their own limit: 20 March for the first, 1
    // March for the second. A date reported by either becomes the date of both.
    const range = { date: from, onDateChange: this.moveRange, defaultDate: "2024-03-05T08:00:00" };
    return (
      <VisitForm>
        <Sample title="Dates">
          <Control
            path="visit.start"
            id="start"
            component={PopupDatePicker}
            label="appli.textFrom"
            isDateTime
            defaultDate="2024-03-05T08:00:00"
          />
          <Control
            path="visit.empty"
            id="empty"
            component={PopupDatePicker}
            defaultDate=""
            errorStyleClass="error-form-field"
          />
          <Control
            path="visit.from"
            id="from"
            component={PopupDate}
            {...range}
            limit="2024-03-20T00:00:00"
            label="appli.textFrom"
          />
          <Control
            path="visit.until"
            id="until"
            component={PopupDateReplan}
            {...range}
            limit="2024-03-01T00:00:00"
            label="appli.textTo"
          />
          <output id="note">{note}</output>
        </Sample>
        <Sample title="A date and a time in one row">
          <div style={{ display: "flow-root" }}>
            <Control
              path="visit.day"
              id="day"
              component={PopupDatePickerPlan}
              isInitial
              defaultDate="2024-03-05T08:00:00"
            />
            <Control path="visit.time" component={PopupTimePickerInput} defaultTime="2024-03-05T17:15:00" />
          </div>
        </Sample>
        <Sample title="Times">
          <Control path="visit.begin" id="begin" component={PopupTimePicker} format="H24" label="appli.textFrom" />
          <Control path="visit.end" id="end" component={PopupTimePicker} delayed label="appli.textTo" />
          <PopupTimePickerSumit id="realised" format="H_24" onSubmit={(time) => this.setState({ note: `${time}` })} />
        </Sample>
        <Sample title="Types of an appointment">
          <Control
            path="visit.types"
            kind="value"
            id="types"
            component={PopupMultiSelect}
            multiple
            tasks={{ tasks: { tasks: catalogue } }}
            placeholder="site.newApptTypePh"
          />
          <PopupMultiSelect id="no-types" onChange={() => {}} label="site.newApptType" value={[{ text: "Repair" }]} />
        </Sample>
        <Sample title="Days">
          <button type="button" className="ui button" id="delay" onClick={() => this.setState({ isOpen: true })}>
            {`${days.from} to ${days.to}`}
          </button>
          <PopupDelay
            label="site.newOptimApptDelay"
            isOpen={isOpen}
            onPopUpClose={() => this.setState({ isOpen: false })}
          >
            <InputDecreIncrement {...steps} />
            <InputDecreIncrementReplan {...steps} fromInitial={1} toInitial={17} />
          </PopupDelay>
        </Sample>
        <VisitValues />
      </VisitForm>
    );
  }
}
