/*
 * Offers pop-ups in which the worker ticks choices and then confirms or cancels them. ChoicePopup
 * supplies the frame and the two buttons; OneOf puts radio choices into it and GroupFilter two
 * groups of boxes. Both copy the owner's values into their state when they are created, change
 * only that copy while the worker ticks, and report it through the owner's callback on OK. The
 * exported components are thin wrappers that fix the handle, the titles and the options.
 */
import { Message } from "bv-react-utils/intl";
import { type MouseEvent, PureComponent, type ReactNode } from "react";
import { CheckboxField, CheckboxRadio } from "./form-choices";
import { framedBox, PopupFrame, TextButtons } from "./popup-frame";
import { type HandleField, OwnedPopup, type OwnedProps } from "./popup-handle";

interface ChoicePopupProps extends OwnedProps {
  handle: HandleField;
  title: string;
  onConfirm: () => void;
  children: ReactNode;
}

/** Holds choices that count once the worker has confirmed them. */
export function ChoicePopup({ title, onConfirm, children, ...owned }: ChoicePopupProps) {
  return (
    <OwnedPopup {...owned} dimmer position="screenCenter" className={framedBox}>
      {(close) => {
        // Reports before it closes, the reverse of the alert pop-ups, so the owner has the choice
        // by the time `close` runs. Cancel and the frame's own closing call `close` alone and
        // report nothing.
        const confirm = (event: MouseEvent) => {
          event.preventDefault();
          onConfirm();
          close();
        };
        const buttons = [
          { label: "appli.alertOk", onClick: confirm },
          { label: "task.buttonCancel", onClick: close },
        ];
        return (
          <PopupFrame title={title} onClose={close} footer={<TextButtons buttons={buttons} />}>
            {children}
          </PopupFrame>
        );
      }}
    </OwnedPopup>
  );
}

/**
 * Keyed by option id. An id that is missing here, such as "ascending", gets no marker, so
 * MarkedText serves options without a status too.
 */
const statusColors: Record<string, string> = {
  validated: "#9BBB59",
  none: "#9BBB59",
  requested: "#a6a6a6",
  refused: "#C0504D",
};

function MarkedText({ id, text }: { id: string; text: string }) {
  const color = statusColors[id];
  return (
    <>
      {color && <span className="status-marker" style={{ backgroundColor: color }} />}
      <Message id={text} />
    </>
  );
}

const GroupTitle = ({ id }: { id?: string }) => <Message id={id} as="p" className="popup-group-title" />;

interface OneOfProps extends OwnedProps {
  handle: HandleField;
  title: string;
  groupTitle?: string;
  options: readonly { id: string; text: string }[];
  /** Read once; an abandoned choice is shown again at the next opening. */
  value?: string;
  /**
   * Compares an option's id with the current choice. By default they must be the same value, so an
   * undefined choice ticks no option.
   */
  isChosen?: (id: string, value?: string) => boolean;
  onChange: (value?: string) => void;
}

/**
 * The choice lives here and not inside the pop-up, so closing does not reset it while this
 * component stays mounted. A later change of the `value` prop does not reach the state; giving the
 * component a new `key` would start it afresh.
 */
class OneOf extends PureComponent<OneOfProps, { value?: string }> {
  override state = { value: this.props.value };

  private readonly choose = (value: string) => this.setState({ value });

  override render() {
    // `value` is taken out under another name to keep it from both the state's value and the props
    // passed on to ChoicePopup.
    const { groupTitle, options, value: startValue, isChosen = Object.is, onChange, ...popup } = this.props;
    const { value } = this.state;
    return (
      <ChoicePopup {...popup} onConfirm={() => onChange(value)}>
        <GroupTitle id={groupTitle} />
        {options.map(({ id, text }) => (
          <CheckboxRadio key={id} value={id} checked={isChosen(id, value)} onChange={this.choose}>
            <MarkedText id={id} text={text} />
          </CheckboxRadio>
        ))}
      </ChoicePopup>
    );
  }
}

const orders = [
  { id: "ascending", text: "unavailabilities.chrono" },
  { id: "descending", text: "unavailabilities.chronoInv" },
];

/**
 * PopupSort ticks by its own rule: with `sortType` undefined, "descending" is ticked, because
 * neither side of the comparison is "ascending". OK without a tick then still reports undefined,
 * not "descending".
 */
type SortProps = OwnedProps & { sortType?: string; onChange: (order?: string) => void };

/** Any order but "ascending" shows as the reverse one. */
export const PopupSort = ({ sortType, ...props }: SortProps) => (
  <OneOf
    {...props}
    handle="sort"
    title="unavailabilities.sort"
    options={orders}
    value={sortType}
    isChosen={(order, value) => (order === "ascending") === (value === "ascending")}
  />
);

interface RadioFilterProps extends OwnedProps {
  filterOptions: { title: string; options: readonly { id: string; text: string }[] };
  filterType?: string;
  onValidate: (id?: string) => void;
}

/**
 * `onValidate` gets the chosen id, or undefined when nothing was chosen at the start or since.
 */
export const PopupRadioFilter = ({ filterOptions, filterType, onValidate, ...props }: RadioFilterProps) => (
  <OneOf
    {...props}
    handle="filter"
    title="unavailabilities.filterOn"
    groupTitle={filterOptions.title}
    options={filterOptions.options}
    value={filterType}
    onChange={onValidate}
  />
);

/** What a filter offers. */
export interface FilterEntry {
  id: string;
  name: string;
}

interface FilterGroup {
  title: string;
  entries: readonly FilterEntry[];
  /** The ids that the owner's filter lets through; read once. */
  filter: readonly string[];
  /**
   * Hides the boxes only: the group still counts for the see-all box and still has its place in
   * the report.
   */
  isHidden?: boolean;
}

interface GroupFilterProps extends OwnedProps {
  /**
   * A pair, because `onValidate` takes the ids of the first and second group as separate
   * arguments. The titles must differ, as they serve as React keys.
   */
  groups: readonly [FilterGroup, FilterGroup];
  /** The see-all box starts ticked when the owner's filter lets everything through. */
  recognisesAll?: boolean;
  onValidate: (first: string[], second: string[]) => void;
}

interface GroupFilterState {
  isAllChecked: boolean;
  /**
   * One list of ids for each group, in the order of `groups`; the place in the array is the only
   * link between the two.
   */
  selected: string[][];
}

const idsOf = (entries: readonly FilterEntry[]) => entries.map(({ id }) => id);

/**
 * Keeps the offered ids that the filter lets through, in the order of the entries. Entries a, b, c
 * with the filter c, x, a give a, c: x is not offered, and 2 of 3 is not all. A group without
 * entries counts as complete (0 of 0), so an empty group does not keep the see-all box from
 * starting ticked.
 */
function startSelection({ groups, recognisesAll }: GroupFilterProps): GroupFilterState {
  const selected = groups.map(({ entries, filter }) => idsOf(entries).filter((id) => filter.includes(id)));
  const isAll = groups.every(({ entries }, place) => selected[place].length === entries.length);
  return { isAllChecked: Boolean(recognisesAll) && isAll, selected };
}

/** Two groups of boxes under one for all of them. */
class GroupFilter extends PureComponent<GroupFilterProps, GroupFilterState> {
  override state = startSelection(this.props);

  /**
   * Ticking and unticking both select every id. After unticking, the worker therefore starts from
   * full groups and takes boxes away.
   */
  private readonly handleSelectAll = (_value: unknown, _label: unknown, isAllChecked: boolean) =>
    this.setState({ isAllChecked, selected: this.props.groups.map(({ entries }) => idsOf(entries)) });

  /**
   * Removes the id before adding it, so ticking twice makes no duplicate: a, b with a ticked again
   * becomes b, a, and unticked it becomes b. The updater works on the latest state, so quick
   * clicks do not overwrite each other. `isAllChecked` needs no change here, because the groups
   * are inert while it is set.
   */
  private select(group: number, id: string, isTicked: boolean) {
    const change = (ids: string[], place: number) => {
      if (place !== group) return ids;
      const others = ids.filter((one) => one !== id);
      return isTicked ? [...others, id] : others;
    };
    this.setState(({ selected }) => ({ selected: selected.map(change) }));
  }

  override render() {
    const { groups, recognisesAll, onValidate, ...popup } = this.props;
    const { isAllChecked, selected } = this.state;
    return (
      <ChoicePopup
        {...popup}
        handle="filter"
        title="unavailabilities.filterOn"
        onConfirm={() => {
          // What was not offered yet when the boxes were ticked belongs to all as well.
          const [first, second] = isAllChecked ? groups.map(({ entries }) => idsOf(entries)) : selected;
          onValidate(first, second);
        }}
      >
        <CheckboxField label="unavailabilities.filterAll" checked={isAllChecked} onChange={this.handleSelectAll} />
        <div className="filter-groups" inert={isAllChecked}>
          {groups.map(
            ({ title, entries, isHidden }, group) =>
              !isHidden && (
                <div key={title}>
                  <GroupTitle id={title} />
                  {entries.map(({ id, name }) => (
                    <CheckboxField
                      key={id}
                      value={id}
                      checked={selected[group].includes(id)}
                      onChange={(value, _label, isTicked) => this.select(group, value, isTicked)}
                    >
                      <MarkedText id={id} text={name} />
                    </CheckboxField>
                  ))}
                </div>
              ),
          )}
        </div>
      </ChoicePopup>
    );
  }
}

/**
 * The ids match keys of `statusColors`, which gives each box its coloured marker.
 */
const possibleStatus = [
  { id: "validated", name: "unavailabilities.statusOK" },
  { id: "requested", name: "unavailabilities.statusWait" },
  { id: "refused", name: "unavailabilities.statusKO" },
];

interface FilterProps extends OwnedProps {
  listTypes?: readonly FilterEntry[];
  filterType: readonly string[];
  filterStatus: readonly string[];
  onValidate: (types: string[], statuses: string[]) => void;
}

/**
 * Without `listTypes` the type group is hidden and empty, so the see-all box depends on the
 * statuses alone and OK reports an empty list of types. An empty `listTypes` still shows the
 * group's title.
 */
export const PopupFilter = ({ listTypes, filterType, filterStatus, ...props }: FilterProps) => (
  <GroupFilter
    {...props}
    recognisesAll
    groups={[
      { title: "unavailabilities.typeLabel", entries: listTypes ?? [], filter: filterType, isHidden: !listTypes },
      { title: "unavailabilities.titleStatus", entries: possibleStatus, filter: filterStatus },
    ]}
  />
);

interface LeadFilterProps extends OwnedProps {
  listTypes?: readonly FilterEntry[];
  listKinds?: readonly FilterEntry[];
  filterType: readonly string[];
  filterKind: readonly string[];
  onValidate: (types: string[], kinds: string[]) => void;
}

/**
 * Here an empty list hides its group just as an absent one does. `recognisesAll` is not passed, so
 * the see-all box starts unticked even when the filters let everything through.
 */
export const PopupFilterLead = ({ listTypes = [], listKinds = [], ...others }: LeadFilterProps) => {
  const { filterType, filterKind, ...props } = others;
  return (
    <GroupFilter
      {...props}
      groups={[
        { title: "leads.typeLabel", entries: listTypes, filter: filterType, isHidden: !listTypes.length },
        { title: "leads.kindLabel", entries: listKinds, filter: filterKind, isHidden: !listKinds.length },
      ]}
    />
  );
};
