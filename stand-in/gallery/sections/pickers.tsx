/*
 * Shows date and time pickers with various options and gathers what they report in one list,
 * printed in the last sample. Callbacks go through log, which appends to state. The first time
 * field also stores its value, and the dial sits in a popup that is opened and closed through a
 * ref.
 */
import DatePicker from "bv-components/date-picker";
import Popup from "bv-components/popup";
import TimePicker from "bv-components/time-picker";
import TimePickerInput from "bv-components/time-picker-input";
import { Component, createRef } from "react";
import { Sample } from "../sample";

/**
 * Months count from 0, so this is 31 January 2026.
 */
const day = new Date(2026, 0, 31);
const afternoon = new Date(2026, 0, 31, 17, 40, 37);

export class Pickers extends Component<object, { log: string[]; time: string }> {
  override state = { log: [] as string[], time: "07:05" };
  /**
   * The popup is opened and closed by calls on this ref, not by state; the optional chaining skips
   * the call while no popup is mounted.
   */
  private readonly dialPopup = createRef<Popup>();

  /**
   * Dates are written in the "sv" form, such as 2026-01-31 17:40:37; anything else goes through
   * String. The updater form keeps every entry when several come in one batch.
   */
  private readonly log = (entry: unknown) =>
    this.setState(({ log }) => ({ log: [...log, entry instanceof Date ? entry.toLocaleString("sv") : String(entry)] }));

  override render() {
    return (
      <>
        <Sample title="A month from which the days before the 10th are not allowed" id="calendar">
          <DatePicker
            selected={day}
            currentDate={new Date(2026, 0, 12)}
            isDateAllowed={(date) => date >= new Date(2026, 0, 10)}
            onSelect={this.log}
            onModifyMonthOrYear={(month) => this.log(`month ${month.toLocaleDateString("sv")}`)}
          />
        </Sample>
        <Sample title="Week numbers, Monday first, loading, with the Today button">
          <DatePicker selected={day} weekStart={1} showWeekNumbers isLoading showToday="true" />
        </Sample>
        <Sample title="Time fields: 24 hours, 12 hours, disabled" id="time-fields">
          <TimePickerInput
            time={this.state.time}
            mode={24}
            autoSubmit
            onValueChange={(time) => {
              // The field is fed from state.time, so a change has to be stored to come back to it.
              // The log entry below touches another key, and the two updates do not clash.
              this.setState({ time });
              this.log(time);
            }}
            onSubmit={this.log}
          />
          <TimePickerInput time="5:40PM" markers={["AM", "PM"]} required onSubmit={this.log} />
          <TimePickerInput time="12:00" mode={24} disabled />
        </Sample>
        <Sample title="The dial over a dimmer">
          <button type="button" id="open-dial" onClick={() => this.dialPopup.current?.open()}>
            Open
          </button>
          <Popup
            ref={this.dialPopup}
            dimmer
            position="screenCenter"
            content={
              <TimePicker
                time={afternoon}
                mode={24}
                roundMinutes={5}
                onCancel={() => this.dialPopup.current?.close()}
                onSubmit={(time) => {
                  // Submitting logs the time and then closes the popup; cancelling closes it
                  // without an entry.
                  this.log(time);
                  this.dialPopup.current?.close();
                }}
              />
            }
          />
        </Sample>
        <Sample title="What the pickers reported">
          <output style={{ whiteSpace: "pre-line" }}>{this.state.log.join("\n")}</output>
        </Sample>
      </>
    );
  }
}
