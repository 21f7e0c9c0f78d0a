/*
 * Renders samples of popups and tooltips: beside a button, over a dimmer, opened by a trigger,
 * held open by state, or draggable. Buttons made by opener reach a Popup through its ref,
 * openTwice drives one on timers, and the held one follows isOpen. Popup callbacks append entries
 * to a log in the same state, and the last Sample prints it, so that what a popup reported can be
 * read on the page.
 */
import Popup, { PopupHeader } from "bv-components/popup";
import Tooltip, { TooltipKind } from "bv-components/tooltip";
import { Component, createRef, type RefObject } from "react";
import { Sample } from "../sample";

export class Popups extends Component<object, { isOpen: boolean; log: string[] }> {
  override state = { isOpen: false, log: [] as string[] };
  /**
   * The popup refs hold Popup instances, whose methods the click handlers call. This popup and low
   * also have a button ref, because getAlignElt has to return an element to align with.
   */
  private readonly menu = createRef<Popup>();
  private readonly menuButton = createRef<HTMLButtonElement>();
  private readonly low = createRef<Popup>();
  private readonly lowButton = createRef<HTMLButtonElement>();
  private readonly alert = createRef<Popup>();
  private readonly loader = createRef<Popup>();
  private readonly bottom = createRef<Popup>();
  private readonly dragged = createRef<Popup>();

  /**
   * The updater form of setState keeps both entries when two are reported within one batch. isOpen
   * is left alone because setState merges.
   */
  private log(entry: string) {
    this.setState(({ log }) => ({ log: [...log, entry] }));
  }

  /**
   * Reads popup.current at the click, not at render, because React fills refs only after mounting.
   * Without a button argument the ref is undefined and React attaches nothing.
   */
  private opener(text: string, popup: RefObject<Popup | null>, button?: RefObject<HTMLButtonElement | null>) {
    return (
      <button type="button" ref={button} onClick={() => popup.current?.portal?.openPortal()}>
        {text}
      </button>
    );
  }

  /**
   * Both timers count from the click, so the popup closes at 400 ms and opens again at 500 ms, 100
   * ms later. If the section has been unmounted by then, the ref is null and the late calls do
   * nothing.
   */
  private openTwice = () => {
    this.loader.current?.open();
    setTimeout(() => this.loader.current?.close(), 400);
    setTimeout(() => this.loader.current?.open(), 500);
  };

  /**
   * getAlignElt is passed as a function because the button does not exist yet during the first
   * render. The onCancel of the held popup only logs; isOpen changes through the Toggle button
   * alone. React events bubble along the component tree even out of a portal, so a tap inside the
   * trigger's popup can reach the div that logs "block tapped" unless Popup stops it.
   */
  override render() {
    return (
      <>
        <Sample title="Beside its button">
          {this.opener("Open menu", this.menu, this.menuButton)}
          <Popup
            ref={this.menu}
            getAlignElt={() => this.menuButton.current}
            onOpen={(box) => this.log(`opened ${box.textContent}`)}
            onClose={() => this.log("closed")}
          >
            The menu
          </Popup>
        </Sample>
        <Sample title="Over a dimmer, closed by its own buttons">
          {this.opener("Open alert", this.alert)}
          <Popup ref={this.alert} dimmer position="screenCenter" closeOnOutsideClick={false}>
            <PopupHeader title="Alert" onClose={() => this.alert.current?.close()} />
            <p>The appointment has moved to another day.</p>
            <button type="button" onClick={() => this.alert.current?.close()}>
              OK
            </button>
          </Popup>
        </Sample>
        <Sample title="Closed and opened again before it has left">
          <button type="button" onClick={this.openTwice}>
            Load twice
          </button>
          <Popup ref={this.loader} dimmer closeOnOutsideClick={false} left="" top="">
            <div style={{ position: "fixed", top: "40%", left: "40%" }}>Loading</div>
          </Popup>
        </Sample>
        <Sample title="Opened by a trigger, in a block that notes taps">
          <div onClick={() => this.log("block tapped")}>
            <Popup
              openByClickOn={<button type="button">Open trigger</button>}
              content={<button type="button">Inner button</button>}
            />
          </div>
        </Sample>
        <Sample title="Held open by its owner">
          <button type="button" onClick={() => this.setState({ isOpen: !this.state.isOpen })}>
            Toggle
          </button>
          <Popup
            isOpen={this.state.isOpen}
            className="circular-popup-box"
            closeOnOutsideClick={false}
            onCancel={() => this.log("cancelled")}
          >
            <div style={{ width: 120, height: 120, padding: "48px 0", textAlign: "center" }}>Held</div>
          </Popup>
        </Sample>
        <Sample title="At the bottom of the screen, and dragged">
          {this.opener("Open bottom menu", this.bottom)} {this.opener("Open dragged", this.dragged)}
          <Popup ref={this.bottom} dimmer className="popup-box-bottom" left={0}>
            <div style={{ padding: 20 }}>The bottom menu</div>
          </Popup>
          <Popup ref={this.dragged} draggable position="screenCenter">
            Drag me
          </Popup>
        </Sample>
        <Sample title="Tooltips">
          <Tooltip content="What resting shows">
            <button type="button">Rest</button>
          </Tooltip>{" "}
          <Tooltip content="What a short explanation says to the worker" info kind={TooltipKind.CLICK}>
            <button type="button">Explain</button>
          </Tooltip>{" "}
          <Tooltip content="What holding shows" position="right center,left center" kind={TooltipKind.PERMANENT_HOVER}>
            <button type="button">Hold</button>
          </Tooltip>
        </Sample>
        <Sample title="What the popups reported">
          <output>{this.state.log.join(", ")}</output>
        </Sample>
        <div style={{ position: "fixed", right: 8, bottom: 8 }}>
          {this.opener("Open above", this.low, this.lowButton)}
          <Popup ref={this.low} getAlignElt={() => this.lowButton.current}>
            <div style={{ width: 120 }}>The low menu</div>
          </Popup>
        </div>
      </>
    );
  }
}
