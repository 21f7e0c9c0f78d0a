/*
 * Lets the worker pick one entry, or all, in up to three groups of a popup. The state holds one
 * string for each group, changed at every click; confirming changes nothing and only reports what
 * the state then says. The `groups` table drives the drawing, and its names also serve as keys of
 * the state and as endings of the list props.
 */
import { Message } from "bv-react-utils/intl";
import type { MessageKey } from "language/text";
import { PureComponent } from "react";
import { ChoicePopup, type FilterEntry } from "./choice-popups";
import { CheckboxRadio } from "./form-choices";
import type { OwnedProps } from "./popup-handle";

interface CheckboxRadioLeadProps extends OwnedProps {
  listTypes?: readonly FilterEntry[];
  listKinds?: readonly FilterEntry[];
  listSectors?: readonly FilterEntry[];
  /** A chosen type or kind is reported bare, a chosen sector in a list, and all of them as their list. */
  onValidate: (types: string | string[], kinds: string | string[], sectors: string[]) => void;
}

/**
 * These names are also parts of prop names: "Types" reads `listTypes`. Renaming one means renaming
 * its prop and its key in the state too.
 */
type Group = "Types" | "Kinds" | "Sectors";

const groups: readonly { name: Group; title: MessageKey; all: MessageKey }[] = [
  { name: "Types", title: "leads.typeLabel", all: "leads.filterAllTypes" },
  { name: "Kinds", title: "leads.kindLabel", all: "leads.filterAllKinds" },
  { name: "Sectors", title: "leads.sectorLabel", all: "leads.filterAllSectors" },
];

/** Narrows the leads to one type, one kind and one sector. Abandoned choices are shown again at the next opening. */
export class CheckboxRadioLead extends PureComponent<CheckboxRadioLeadProps, Record<Group, string>> {
  /**
   * "all" is a reserved value beside the ids, so no entry may have it as its id.
   */
  override state = { Types: "all", Kinds: "all", Sectors: "all" };

  private readonly entriesOf = (group: Group) => this.props[`list${group}`] ?? [];

  /**
   * Resolves "all" at the time of confirming, against the lists as they are then. With types "1"
   * and "2", "all" gives ["1", "2"], while choosing the second gives the bare "2". An empty list
   * under "all" gives [].
   */
  private chosen(group: Group) {
    const chosen = this.state[group];
    return chosen === "all" ? this.entriesOf(group).map(({ id }) => id) : chosen;
  }

  /**
   * Sectors are reported as a list in either case: "3" is wrapped to ["3"], and ["3", "4"] is
   * wrapped and then flattened back to ["3", "4"].
   */
  private readonly confirmFilters = () =>
    this.props.onValidate(this.chosen("Types"), this.chosen("Kinds"), [this.chosen("Sectors")].flat());

  /**
   * The id defaults to the value. The "all" rows pass their message key instead, since they have
   * the same value in every group and would otherwise share one id.
   */
  private renderEntry(group: Group, value: string, label: string, id = value) {
    return (
      <CheckboxRadio
        key={value}
        id={id}
        name={`checkbox-filter${group}`}
        value={value}
        label={label}
        checked={this.state[group] === value}
        onChange={() => this.setState({ [group]: value } as Record<Group, string>)}
      />
    );
  }

  override render() {
    const { component, isOpen, openByClickOn } = this.props;
    return (
      <ChoicePopup
        {...{ component, isOpen, openByClickOn }}
        handle="filter"
        title="unavailabilities.filterOn"
        onConfirm={this.confirmFilters}
      >
        {groups.map(({ name, title, all }) => {
          // A group without entries is left out entirely, with its title and its "all" row. The
          // comparison yields false, which React does not draw, whereas a bare length of 0 would
          // appear as text.
          const entries = this.entriesOf(name);
          return (
            entries.length > 0 && (
              <div key={name}>
                <Message id={title} as="p" className="popup-group-title" />
                {this.renderEntry(name, "all", all, all)}
                {entries.map((entry) => this.renderEntry(name, entry.id, entry.name))}
              </div>
            )
          );
        })}
      </ChoicePopup>
    );
  }
}
