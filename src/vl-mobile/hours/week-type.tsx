/*
 * Shows the typical week, one row for each day of the model, with a checkbox that says whether the
 * day is worked. A tick travels up as the row's index; the screen looks the day up in its props
 * and dispatches a changed copy. The store then hands down a new model, which draws the rows
 * again, so no state is kept here.
 */
import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import { PureComponent } from "react";
import { BackButton, Content, Header, Page } from "../components/base-components";
import { CheckboxComp } from "../components/form-selects";
import type { HoursState, ModelDay } from "../store/hours-types";
import type { Dispatch } from "../store/state";
import { DayHoursDefinitionSelect } from "./hour-fields";
import { updateModelDay } from "./hours-actions";

interface DayProps {
  day: ModelDay;
  index: number;
  /**
   * Receives the place of the day in the model's list, not the new checkbox value.
   */
  onChange: (change: { index: number }) => void;
}

/**
 * The hours are shown without a change handler, so a row can switch its day on or off and nothing
 * more. The afternoon pair needs both its hours; with one of them empty the morning stands alone.
 */
function DayHoursDefinitionField({ day, index, onChange }: DayProps) {
  const { worked, start_am, end_am, start_pm, end_pm } = day;
  return (
    <div className={clsx("ui-field-contain week-day", `hoursPage-fieldHeight${worked ? "" : "-closed"}`)}>
      <CheckboxComp
        className="checkbox-days"
        label={<Message id={`date.day.${day.day}`} />}
        value={worked}
        onChange={() => onChange({ index })}
      />
      {worked ? (
        <div className="week-day-hours">
          <div className="hour-pair">
            <DayHoursDefinitionSelect hour={start_am} />-<DayHoursDefinitionSelect hour={end_am} />
          </div>
          {start_pm && end_pm && (
            <div className="hour-pair">
              <DayHoursDefinitionSelect hour={start_pm} />-<DayHoursDefinitionSelect hour={end_pm} />
            </div>
          )}
        </div>
      ) : (
        <Message id="hours.noActivity" />
      )}
    </div>
  );
}

interface WeekTypeProps {
  model: HoursState["model"];
  dispatch: Dispatch;
}

/** On which days of the week the worker usually works. */
export class HoursWeekTypeView extends PureComponent<WeekTypeProps> {
  /**
   * An arrow field keeps `this` when it is handed to the rows, and stays the same function between
   * draws.
   */
  private readonly update = ({ index }: { index: number }) => {
    const day = this.props.model.days[index];
    // Reverses the value found in the props and copies the day: changing it in place would alter
    // the store's own record.
    this.props.dispatch(updateModelDay({ ...day, worked: !day.worked }));
  };

  override render() {
    return (
      <Page id="weekTypePage">
        <Header>
          <BackButton />
          <Message id="hours.weekType.title" as="h1" className="header-title" />
        </Header>
        <Content>
          {(this.props.model.days ?? []).map((day, index) => (
            <DayHoursDefinitionField key={day.day} day={day} index={index} onChange={this.update} />
          ))}
        </Content>
      </Page>
    );
  }
}
