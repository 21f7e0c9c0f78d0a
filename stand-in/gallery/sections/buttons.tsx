/*
 * Shows the buttons, the information tooltip and the loaders of the widget library in their
 * variants. Only the pair of toggles holds state; the other samples are fixed markup.
 */
import Button from "bv-components/base/button";
import Loader from "bv-components/base/loader";
import Information from "bv-components/tooltips/information";
import { Component } from "react";
import { Sample } from "../sample";

/**
 * One boolean drives both halves, so exactly one is active. Clicking the active half sets the
 * value it already has.
 */
class Toggles extends Component<object, { isSecond: boolean }> {
  override state = { isSecond: false };

  override render() {
    const { isSecond } = this.state;
    return (
      <>
        <Button style={{ width: "50%" }} active={!isSecond} onClick={() => this.setState({ isSecond: false })}>
          To collect (4)
        </Button>
        <Button style={{ width: "50%" }} active={isSecond} onClick={() => this.setState({ isSecond: true })}>
          Collected (12)
        </Button>
      </>
    );
  }
}

/**
 * The explicit {" "} at some line ends keeps neighbouring widgets apart, because JSX drops
 * whitespace that contains a line break.
 */
export function Buttons() {
  return (
    <>
      <Sample title="Kinds">
        <Button label="Plain" /> <Button labelId="site.nextText" primary /> <Button label="Basic" basic />{" "}
        <Button label="Accept" positive icon="check" /> <Button label="Refuse" negative icon="close" />{" "}
        <Button label="Secondary" secondary />
      </Sample>
      <Sample title="Icon alone, and disabled">
        <Button icon="camera" tooltipLabelId="Takes a photo" /> <Button icon="refresh" primary />{" "}
        <Button label="Send" primary disabled />
      </Sample>
      <Sample title="Two toggles">
        <Toggles />
      </Sample>
      <Sample title="Information">
        <Information content="The customer sees this text." />
      </Sample>
      <Sample title="Loaders">
        <Loader label="Sending 3 photos" />
        <Loader label="Small" size="small" simple /> <Loader label="Mini" size="mini" simple />
      </Sample>
    </>
  );
}
