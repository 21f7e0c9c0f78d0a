import Popup from "bv-components/popup";
import SVGIcon from "bv-components/svg-icon";
import { I18n, Message } from "bv-react-utils/intl";
import { type MouseEvent, PureComponent, type ReactNode } from "react";
import { listOf } from "../store/list-of";
import type { TaskGroup, TaskType } from "../store/scheduling-types";
import { CheckboxField, CheckboxRadio } from "./form-choices";
import { PickerField } from "./picker-field";
import { framedBox, modal, PopupFrame, TextButtons } from "./popup-frame";

/** A chosen task type. */
interface TaskChoice {
  id: string;
  text: string;
}

interface TaskTypesProps {
  groups: readonly TaskGroup[];
  selectedTypes: readonly TaskChoice[];
  isMultiSelect?: boolean;
  onSelectType: (id: string, text: string, isTicked: boolean) => void;
}

function TaskTypes({ groups, selectedTypes, isMultiSelect, onSelectType }: TaskTypesProps) {
  const Option = isMultiSelect ? CheckboxField : CheckboxRadio;
  return groups.map((group) => (
    <div key={group.taskTypeGroupId}>
      <p className="popup-group-title">{group.taskTypeGroupName}</p>
      {listOf(group.taskType).map(({ taskTypeId, taskTypeName }) => (
        <Option
          key={taskTypeId}
          id={`taskType-${taskTypeId}-checkbox`}
          name={`group-${group.taskTypeGroupId}-list`}
          label={taskTypeName}
          value={taskTypeId}
          checked={selectedTypes.some(({ id }) => id === taskTypeId)}
          onChange={onSelectType}
        />
      ))}
    </div>
  ));
}

interface MultiSelectProps {
  /** Holds the slice `tasks`, whose catalogue is not there before the first reply. */
  tasks?: { tasks?: { tasks?: readonly TaskGroup[] } };
  multiple?: boolean;
  /** Read once, for the text shown at first. */
  value?: unknown;
  /** Told of the whole selection at each pick, before OK. */
  onChange: (types: TaskChoice[]) => void;
  label?: string;
  placeholder?: string;
  id?: string;
}

const joinNames = (value: unknown) =>
  Array.isArray(value)
    ? value.map((type: Partial<TaskType & TaskChoice>) => type.taskTypeName ?? type.text ?? "").join(";")
    : "";

/** The field for the types of an appointment. */
export class PopupMultiSelect extends PureComponent<MultiSelectProps, { types: TaskChoice[]; text: string }> {
  override state = { types: [] as TaskChoice[], text: joinNames(this.props.value) };

  private readonly handleSelectType = (id: string, text: string, isTicked: boolean) => {
    const others = this.props.multiple ? this.state.types.filter((type) => type.id !== id) : [];
    const types = isTicked || !this.props.multiple ? [...others, { id, text }] : others;
    this.setState({ types });
    this.props.onChange(types);
  };

  private confirmSelection(event: MouseEvent, close: () => void) {
    event.preventDefault();
    this.setState(({ types }) => ({ text: joinNames(types) }));
    close();
  }

  private renderList(close: () => void) {
    const { tasks, multiple } = this.props;
    const buttons = [
      { label: "appli.alertOk", onClick: (event: MouseEvent) => this.confirmSelection(event, close) },
      { label: "task.buttonCancel", onClick: close },
    ];
    return (
      <PopupFrame title="site.newApptType" onClose={close} footer={<TextButtons buttons={buttons} />}>
        <div className="task-type-list">
          <TaskTypes
            groups={tasks?.tasks?.tasks ?? []}
            selectedTypes={this.state.types}
            isMultiSelect={multiple}
            onSelectType={this.handleSelectType}
          />
        </div>
      </PopupFrame>
    );
  }

  override render() {
    const { id, label, placeholder } = this.props;
    return (
      <I18n>
        {(intl) => (
          <PickerField
            id={id}
            label={label}
            placeholder={placeholder && intl.getString(placeholder)}
            text={this.state.text}
            popup={{ dimmer: true, position: "screenCenter", className: framedBox }}
            picker={(close) => this.renderList(close)}
          />
        )}
      </I18n>
    );
  }
}

interface DelayProps {
  label?: string;
  isOpen?: boolean;
  /** The close icon was touched: only the owner can close the popup. */
  onPopUpClose: () => void;
  children?: ReactNode;
}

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
    <button type="button" className="day-step" disabled={!onStep} onClick={() => onStep?.()}>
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

export const InputDecreIncrement = (props: RangeProps) => <DayRange {...props} from={{ min: 1 }} to={{ min: 16 }} />;

type ReplanProps = RangeProps & { fromInitial: number; toInitial: number };

export function InputDecreIncrementReplan({ fromInitial: min, toInitial: max, ...props }: ReplanProps) {
  return <DayRange {...props} from={{ min, max }} to={{ min, max }} />;
}
