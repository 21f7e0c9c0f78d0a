/*
 * Shows text boxes, text areas, a select, check boxes and sliders in set states such as required,
 * wrong, disabled and indeterminate. Only the search box holds state in this code; the other
 * samples are given constant props.
 */
import Checkbox from "bv-components/base/checkbox";
import Field from "bv-components/base/field";
import Input from "bv-components/base/input";
import Select, { Option } from "bv-components/base/select";
import Slider from "bv-components/slider";
import { Component } from "react";
import { Sample } from "../sample";

/**
 * Keeps the text itself and hands it back as value, so a change shows only once setState has
 * stored it. Typing stores the event's text, and the icon stores an empty string.
 */
class Search extends Component<object, { text: string }> {
  override state = { text: "Harbour" };

  override render() {
    return (
      <Input
        fluid
        icon="close"
        value={this.state.text}
        placeholder="Search"
        onChange={(event) => this.setState({ text: event.target.value })}
        onClickIcon={() => this.setState({ text: "" })}
      />
    );
  }
}

/**
 * Three lines, one more than the two rows the text area asks for, so the sample has something to
 * grow for.
 */
const report = "Pump replaced.\nPressure checked twice.\nThe customer keeps the old part.";

/**
 * A starting value has to fit its widget: "2" picks Ordinary because an Option carries that value,
 * and 150 lies halfway along a slider whose max is 300.
 */
export function Inputs() {
  return (
    <>
      <Sample title="Text box with an icon that clears it" id="search">
        <Search />
      </Sample>
      <Sample title="Text areas grow with their text" id="areas">
        <Input type="textarea" rows={2} label="Comment" fluid />
        <Input type="textarea" rows={2} label="Report" fluid defaultValue={report} />
      </Sample>
      <Sample title="Required, wrong, read only">
        <Input labelId="Serial number" required defaultValue="" />
        <Input labelId="E-mail" defaultValue="anna@" error="This address is not complete." />
        <Input labelId="Reference" readOnly value="A-20418" />
        <Field label="Meter" help="The number under the bar code" messageLabel="8 digits">
          <input inputMode="numeric" />
        </Field>
      </Sample>
      <Sample title="Select">
        <Select label="Priority" defaultValue="2">
          <Option value="1">High</Option>
          <Option value="2">Ordinary</Option>
        </Select>
      </Sample>
      <Sample title="Check boxes">
        <Checkbox label="Do not show this again" defaultChecked />
        <Checkbox label="Some of the photos" indeterminate />
        <Checkbox label="Not to be changed" disabled />
        <Checkbox label="Toggle" toggle defaultChecked />
      </Sample>
      <Sample title="Slider" id="slider">
        <Slider style={{ width: "97%" }} max={300} defaultValue={150} />
        <Slider style={{ width: "97%" }} range defaultValue={[20, 60]} marks={{ 0: "0", 50: "half", 100: "all" }} />
      </Sample>
    </>
  );
}
