/*
 * Holds the inputs for planning an appointment: a field that opens a list of task types, a popup
 * whose owner decides when it is open, and pairs of day counters for a range. The task list works
 * on its own draft and hands it over through `onConfirm`, so leaving it by cancel changes nothing
 * outside. The counters keep no value at all: they show the numbers they are given, call the
 * owner's handlers for a step, and switch off a button whose step would pass a limit.
 */
import Popup from "bv-components/popup";
import SVGIcon from "bv-components/svg-icon";
import { I18n, Message } from "bv-react-utils/intl";
import { type MouseEvent, PureComponent, type ReactNode } from "react";
import { listOf } from "../store/list-of";
import type { ChosenTask, TaskGroup } from "../store/scheduling-types";
import { CheckboxField, CheckboxRadio } from "./form-choices";
import { PickerField } from "./picker-field";
import { framedBox, modal, PopupFrame, TextButtons } from "./popup-frame";

/** A chosen task type. */
interface TaskChoice {
  id: string;
  text: string;
}

type Catalogue = readonly TaskGroup[];

interface TaskTypesProps {
  groups: Catalogue;
  /** What is ticked at first. */
  chosen: readonly TaskChoice[];
  isMultiSelect?: boolean;
  onConfirm: (types: TaskChoice[]) => void;
  onClose: () => void;
}

/** The list of task types, made anew at each opening: what was ticked counts once it is confirmed. */
class TaskTypes extends PureComponent<TaskTypesProps, { types: readonly TaskChoice[] }> {
  /**
   * Read once, when the list is created: a later change of `chosen` does not reach a list that is
   * already open.
   */
  override state = { types: this.props.chosen };

  /**
   * With multiple choice the entry is first taken out by its id and then put back at the end if it
   * is ticked, so no id is there twice: from A and B, unticking A leaves B, and ticking A again
   * gives B, A. With single choice the new entry replaces whatever was there, and `isTicked` has
   * no say.
   */
  private readonly select = (id: string, text: string, isTicked: boolean) => {
    const { isMultiSelect } = this.props;
    this.setState(({ types }) => {
      const others = isMultiSelect ? types.filter((type) => type.id !== id) : [];
      return { types: isTicked || !isMultiSelect ? [...others, { id, text }] : others };
    });
  };

  /**
   * Hands over a copy, because the state is read-only and the receiver's type lets it change the
   * array. The choice is reported before the list closes.
   */
  private readonly confirm = (event: MouseEvent) => {
    event.preventDefault();
    this.props.onConfirm([...this.state.types]);
    this.props.onClose();
  };

  override render() {
    const { groups, isMultiSelect, onClose } = this.props;
    // Both take the same props below; the `name` shared by a group does not limit a single choice
    // to that group, since `select` keeps one entry for the whole list.
    const Option = isMultiSelect ? CheckboxField : CheckboxRadio;
    const buttons = [
      { label: "appli.alertOk", onClick: this.confirm },
      { label: "task.buttonCancel", onClick: onClose },
    ];
    return (
      <PopupFrame title="site.newApptType" onClose={onClose} footer={<TextButtons buttons={buttons} />}>
        <div className="task-type-list">
          {groups.map((group) => (
            <div key={group.taskTypeGroupId}>
              <p className="popup-group-title">{group.taskTypeGroupName}</p>
              {listOf(group.taskType).map(({ taskTypeId, taskTypeName }) => (
                <Option
                  key={taskTypeId}
                  id={`taskType-${taskTypeId}-checkbox`}
                  name={`group-${group.taskTypeGroupId}-list`}
                  label={taskTypeName}
                  value={taskTypeId}
                  checked={this.state.types.some(({ id }) => id === taskTypeId)}
                  onChange={this.select}
                />
              ))}
            </div>
          ))}
        </div>
      </PopupFrame>
    );
  }
}

interface MultiSelectProps {
  /** Holds the slice `tasks`, whose catalogue is not there before the first reply. */
  tasks?: { tasks?: { tasks?: Catalogue } };
  multiple?: boolean;
  /** The chosen task types, as they were picked or as they were sent. */
  value?: readonly ChosenTask[] | null;
  onChange: (types: TaskChoice[]) => void;
  label?: string;
  placeholder?: string;
  id?: string;
}

/** The field for the types of an appointment. */
export function PopupMultiSelect({ tasks, multiple, value, onChange, id, label, placeholder }: MultiSelectProps) {
  const groups = tasks?.tasks?.tasks ?? [];
  // `onChange` hands out entries with `id` and `text`, while others carry `taskTypeId` and
  // `taskTypeName`, so both shapes are read here. The fallback is for null and undefined, and the
  // last resort is an empty text.
  const chosen = (value ?? []).map((type) => ({
    id: type.taskTypeId ?? type.id ?? "",
    text: type.taskTypeName ?? type.text ?? "",
  }));
  // A type that the office has taken from the catalogue could not be unticked.
  const isOffered = ({ id }: TaskChoice) =>
    groups.some(({ taskType }) => listOf(taskType).some(({ taskTypeId }) => taskTypeId === id));
  return (
    <I18n>
      {(intl) => (
        <PickerField
          id={id}
          label={label}
          placeholder={placeholder && intl.getString(placeholder)}
          text={chosen.map(({ text }) => text).join(";")}
          popup={{ dimmer: true, position: "screenCenter", className: framedBox }}
          picker={(close) => (
            <TaskTypes
              groups={groups}
              chosen={chosen.filter(isOffered)}
              isMultiSelect={multiple}
              onConfirm={onChange}
              onClose={close}
            />
          )}
        />
      )}
    </I18n>
  );
}

interface DelayProps {
  label?: string;
  isOpen?: boolean;
  /** The close icon was touched: only the owner can close the popup. */
  onPopUpClose: () => void;
  children?: ReactNode;
}

/**
 * Controlled by its owner: touching the close icon just calls `onPopUpClose`, and the popup goes
 * once `isOpen` is false.
 */
export class PopupDelay extends PureComponent<DelayProps> {
  override render() {
    const { label, isOpen = false, onPopUpClose, children } = this.props;
    return (
      <Popup isOpen={isOpen} {...modal} className={framedBox}>
        <PopupFrame title={label} onClose={() => onPopUpClose()}>
          {children}
        </PopupFrame>
      </Popup>
    );
  }
}

/** A step without work is shown inactive. */
function Step({ icon, onStep }: { icon: "minus" | "plus"; onStep?: () => void }) {
  return (
    <button
      type="button"
      className="day-step"
      aria-label={icon === "plus" ? "+" : "-"}
      disabled={!onStep}
      onClick={() => onStep?.()}
    >
      <SVGIcon raw name={icon} size={onStep ? 32 : 24} color={onStep ? "#000000" : "#E0E0E0"} />
    </button>
  );
}

interface CounterProps {
  label: string;
  days: number;
  min: number;
  max?: number;
  onDecrement: () => void;
  onIncrement: () => void;
}

/**
 * A step is handed on while the number is strictly inside its limit: at `days` 1 with `min` 1 the
 * minus gets undefined and is disabled, at 2 it works and can lead to 1. Without `max` the plus
 * has no limit. The input is read-only, so the buttons are the one way to change the number.
 */
const DayCounter = ({ label, days, min, max = Number.POSITIVE_INFINITY, onDecrement, onIncrement }: CounterProps) => (
  <div className="day-counter">
    <Message id={label} className="day-counter-label" />
    <Step icon="minus" onStep={days > min ? onDecrement : undefined} />
    <input type="text" readOnly value={days} />
    <Step icon="plus" onStep={days < max ? onIncrement : undefined} />
    <Message id="appli.textDays" />
  </div>
);

interface RangeProps {
  /** The first and the last day of the range, counted from today. */
  inputFrom: number;
  inputTo: number;
  onStartDecrement: () => void;
  onStartIncrement: () => void;
  onEndDecrement: () => void;
  onEndIncrement: () => void;
}

/**
 * `from` and `to` carry the limits, the remaining props the values and handlers. Neither counter
 * looks at the other's value, so the order of the two days is up to the owner.
 */
const DayRange = ({ from, to, ...range }: RangeProps & Record<"from" | "to", { min: number; max?: number }>) => (
  <>
    <DayCounter
      {...from}
      label="appli.textFrom"
      days={range.inputFrom}
      onDecrement={range.onStartDecrement}
      onIncrement={range.onStartIncrement}
    />
    <DayCounter
      {...to}
      label="appli.textTo"
      days={range.inputTo}
      onDecrement={range.onEndDecrement}
      onIncrement={range.onEndIncrement}
    />
  </>
);

/**
 * The first day can be stepped down to 1 and the last day down to 16; neither has an upper limit
 * here.
 */
export const InputDecreIncrement = (props: RangeProps) => <DayRange {...props} from={{ min: 1 }} to={{ min: 16 }} />;

type ReplanProps = RangeProps & { fromInitial: number; toInitial: number };

/**
 * The initial range bounds both counters: with 3 and 10, each can be stepped between 3 and 10, so
 * the range can shrink and grow back but not go beyond where it began.
 */
export function InputDecreIncrementReplan({ fromInitial: min, toInitial: max, ...props }: ReplanProps) {
  return <DayRange {...props} from={{ min, max }} to={{ min, max }} />;
}
