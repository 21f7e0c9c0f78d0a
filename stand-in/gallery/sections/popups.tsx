import Popup, { PopupHeader } from "bv-components/popup";
import { Component, createRef, type RefObject } from "react";
import { Sample } from "../sample";

class Confirmation extends Component<{ closePortal?: () => void }> {
  override render() {
    return (
      <>
        <PopupHeader title="Alert" onClose={this.props.closePortal} />
        <p>The appointment has moved to another day.</p>
        <button type="button" onClick={this.props.closePortal}>
          OK
        </button>
      </>
    );
  }
}

export class Popups extends Component<object, { isOpen: boolean; log: string[] }> {
  override state = { isOpen: false, log: [] as string[] };
  private readonly menu = createRef<Popup>();
  private readonly menuButton = createRef<HTMLButtonElement>();
  private readonly lowButton = createRef<HTMLButtonElement>();
  private readonly low = createRef<Popup>();
  private readonly modal = createRef<Popup>();
  private readonly bottom = createRef<Popup>();

  private log(entry: string) {
    this.setState(({ log }) => ({ log: [...log, entry] }));
  }

  private opener(id: string, popup: RefObject<Popup | null>, button?: RefObject<HTMLButtonElement | null>) {
    return (
      <button type="button" id={id} ref={button} onClick={() => popup.current?.portal?.openPortal()}>
        Open
      </button>
    );
  }

  override render() {
    return (
      <>
        <Sample title="Beside its button">
          {this.opener("open-menu", this.menu, this.menuButton)}
          <Popup
            ref={this.menu}
            getAlignElt={() => this.menuButton.current}
            onOpen={(box) => this.log(`opened ${box.textContent}`)}
            onClose={() => this.log("closed")}
          >
            Menu
          </Popup>
        </Sample>
        <Sample title="Over a dimmer, closed by its own buttons">
          {this.opener("open-modal", this.modal)}
          <Popup ref={this.modal} dimmer position="screenCenter" closeOnOutsideClick={false}>
            <Confirmation closePortal={() => this.modal.current?.close()} />
          </Popup>
        </Sample>
        <Sample title="Opened by a click on a trigger inside a counting block">
          <div onClick={() => this.log("block tapped")}>
            <Popup
              openByClickOn={<button type="button">Trigger</button>}
              content={<button type="button">Inner</button>}
            />
          </div>
        </Sample>
        <Sample title="Held open by its owner">
          <button type="button" id="toggle-held" onClick={() => this.setState({ isOpen: !this.state.isOpen })}>
            Toggle
          </button>
          <Popup
            isOpen={this.state.isOpen}
            className="circular-popup-box"
            closeOnOutsideClick={false}
            onCancel={() => this.log("cancelled")}
          >
            <div style={{ width: 120, height: 120, padding: 40 }}>Held</div>
          </Popup>
        </Sample>
        <Sample title="At the bottom of the screen">
          {this.opener("open-bottom", this.bottom)}
          <Popup ref={this.bottom} dimmer className="popup-box-bottom" left={0}>
            <p>Bottom menu</p>
          </Popup>
        </Sample>
        <Sample title="What the popups reported">
          <output>{this.state.log.join("\n")}</output>
        </Sample>
        <div style={{ position: "fixed", right: 8, bottom: 8 }}>
          {this.opener("open-low", this.low, this.lowButton)}
          <Popup ref={this.low} getAlignElt={() => this.lowButton.current}>
            <div style={{ width: 120 }}>Opens above</div>
          </Popup>
        </div>
      </>
    );
  }
}
