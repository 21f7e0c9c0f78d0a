/*
 * Shows the dropdown widget in its variants: single and multiple choice, with and without search,
 * owned by outside state, as a menu of actions, with its own trigger, and disabled. Selections
 * flow through one change handler into a log that the last sample prints, one entry a line. The
 * owned dropdown writes to its own piece of state instead.
 */
import DropDown, { Divider, type DropdownChangeEvent, Header, Item, Menu, WeakItem } from "bv-components/dropdown";
import { Component } from "react";
import { Sample } from "../sample";

const towns = ["Paris", "Lyon", "Pau", "Évreux", "Brest", "Nantes", "Lille", "Metz", "Nice", "Toulon"];

/**
 * One element shared by the dropdowns that offer towns. React mounts it separately in each place,
 * so they do not influence one another.
 */
const menu = (
  <Menu className="towns">
    {towns.map((town) => (
      <Item key={town} value={town}>
        {town}
      </Item>
    ))}
  </Menu>
);

export class Dropdowns extends Component<object, { log: string[]; addressee: string[] }> {
  /**
   * The casts tell TypeScript that the lists hold strings, which a bare [] does not show.
   */
  override state = { log: [] as string[], addressee: [] as string[] };

  /**
   * The updater form keeps entries that arrive before the next render.
   */
  private log(entry: string) {
    this.setState(({ log }) => ({ log: [...log, entry] }));
  }

  /**
   * JSON keeps the kind of value visible: "Pau" and ["Pau"] read differently in the log.
   */
  private readonly report = ({ target }: DropdownChangeEvent) => this.log(JSON.stringify(target.value));

  /**
   * The owned dropdown takes its value from addressee, a list, and wraps each choice again, so
   * picking Lyon stores ["Lyon"]. Pau is both preselected and mandatory in the multiple choice.
   * Weak items have a callback of their own, and their entries begin with "weak".
   */
  override render() {
    return (
      <>
        <Sample title="One choice, with a search and a clear icon">
          <DropDown id="one" selection search showDelete fluid placeholder="Choose a town" onChange={this.report}>
            {menu}
          </DropDown>
        </Sample>
        <Sample title="One choice without a search">
          <DropDown id="plain" selection defaultValue="Lyon" onChange={this.report}>
            {menu}
          </DropDown>
        </Sample>
        <Sample title="Several choices, one of which cannot go">
          <DropDown
            id="several"
            selection
            multiple
            search
            searchType="contains"
            fluid
            defaultValue={["Pau", "Nice"]}
            mandatory={["Pau"]}
            onChange={this.report}
          >
            {menu}
          </DropDown>
        </Sample>
        <Sample title="Owned by a form model that holds a list of one">
          <DropDown
            id="owned"
            selection
            value={this.state.addressee}
            placeholder="To"
            onChange={({ target }) => this.setState({ addressee: [String(target.value)] })}
          >
            {menu}
          </DropDown>
        </Sample>
        <Sample title="A menu of actions, a trigger, and a disabled control">
          <DropDown
            id="actions"
            text="Actions"
            onChange={this.report}
            onSelectWeakItem={({ target }) => this.log(`weak ${JSON.stringify(target.value)}`)}
          >
            <Header>On this visit</Header>
            <Item value="call" icon="phone" label="Call" />
            <Item value="skip" disabled>
              Skip
            </Item>
            <Divider />
            <WeakItem value="help">Help</WeakItem>
          </DropDown>{" "}
          <DropDown trigger={<button type="button">More</button>} onChange={this.report}>
            {menu}
          </DropDown>{" "}
          <DropDown selection disabled defaultValue="Pau">
            {menu}
          </DropDown>
        </Sample>
        <Sample title="What the dropdowns reported">
          <output style={{ whiteSpace: "pre-line" }}>{this.state.log.join("\n")}</output>
        </Sample>
      </>
    );
  }
}
