/*
 * Gathers the application's dialogs on one screen and logs what they report. A dialog takes an
 * owner object as its component, and the buttons open it through the handle found on that owner;
 * some dialogs are instead held open by the screen's state. Dialogs that would meet under the same
 * handle name are given separate owners.
 */
import { Component, type MouseEvent } from "react";
import type { PopupHandle } from "requests/calling-screen";
import { createOption } from "vl-mobile/components/menu-option";
import {
  ConfirmPopup,
  ConfirmPopupAvatar,
  CustomPopup,
  IconPopup,
  MenuPopupBottom,
  MenuPopupSort,
  PopupAlert,
  PopupDatePicker,
  PopupLoader,
  PopupRefreshLoader,
  returnBtnParameters,
} from "vl-mobile/components/popup-components";
import type { HandleField } from "vl-mobile/components/popup-handle";
import { Sample } from "../sample";

interface DialogsState {
  /**
   * Reports in order of arrival, oldest first.
   */
  log: string[];
  isBusy: boolean;
  isPrivate: boolean;
  /**
   * The alert is mounted only while this text is set; closing it sets undefined again.
   */
  refusal?: string;
  /**
   * The button that last opened the sort menu. The menu aligns itself to it, so one menu serves
   * both the left and the right button.
   */
  anchor?: Element;
  sortType: string;
  /**
   * Also the React key of the stepped confirmation, so each increase replaces that dialog with a
   * new instance.
   */
  step: number;
}

/** A screen with every dialog, which writes down what the dialogs report. */
export class Dialogs extends Component<object, DialogsState> {
  override state: DialogsState = { log: [], isBusy: false, isPrivate: false, sortType: "searcharound.time", step: 0 };
  /**
   * Owner of the second confirmation. The first one has the screen itself as owner, and both
   * handles are called confirm.
   */
  private readonly relocate: { confirm?: PopupHandle | null } = {};
  private readonly steps: { confirm?: PopupHandle | null } = {};
  /**
   * The screen already owns a PopupLoader and a PopupAlert that are opened by handle. The ones
   * held open by state get this object and the next as owners, which keeps them apart.
   */
  private readonly busy = {};
  private readonly refusal = {};

  /**
   * Builds on the state that the updater receives, so two reports within one batch are both kept.
   */
  private readonly note = (entry: string) => this.setState(({ log }) => ({ log: [...log, entry] }));

  /**
   * Owner of the bottom sheet, whose handle is called menu just like that of the sort menu on the
   * screen.
   */
  private readonly sheet: { menu?: PopupHandle | null } = {};

  /**
   * The loader follows isBusy through its isOpen prop, so it appears with the click and goes after
   * 800 ms without any handle.
   */
  private readonly work = () => {
    this.setState({ isBusy: true });
    setTimeout(() => this.setState({ isBusy: false }), 800);
  };

  /**
   * Opens the dialog in the callback, which React runs after committing the new step. By then the
   * dialog with the new key is mounted; an earlier call would reach the one about to be replaced.
   * The first click turns 0 into 1 and shows "Step 1", and its continue button leads to "Step 2".
   */
  private readonly goOn = () =>
    this.setState(
      ({ step }) => ({ step: step + 1 }),
      () => this.steps.confirm?.open(),
    );

  private menuOpener(side: string) {
    // The anchor must be in the state before the menu opens, or the menu would align to the
    // previous button. currentTarget is read within the handler, since React resets it once the
    // handler has run.
    const open = (event: MouseEvent) =>
      this.setState({ anchor: event.currentTarget }, () => this.handle("menu")?.open());
    return (
      <button type="button" className="ui button" id={`menu-${side}`} onClick={open}>
        menu at the {side}
      </button>
    );
  }

  /**
   * The chosen type returns to the menu as its sortType prop, and the menu is then closed through
   * its handle.
   */
  private sortOption(sortType: string) {
    return createOption(sortType, () => {
      this.setState({ sortType });
      this.handle("menu")?.close();
    });
  }

  /**
   * The dialogs' handles sit on this instance under names that the class does not declare, so the
   * cast makes them readable. A handle that is not there gives undefined, which is why callers use
   * ?. on the result.
   */
  private handle(field: HandleField) {
    return (this as Partial<Record<HandleField, PopupHandle | null>>)[field];
  }

  /**
   * Looks the handle up on click rather than while rendering, because during the first render no
   * dialog has been mounted yet.
   */
  private opener(field: HandleField) {
    return (
      <button type="button" className="ui button" id={`open-${field}`} onClick={() => this.handle(field)?.open()}>
        {field}
      </button>
    );
  }

  /**
   * The first alert logs whether the owner passed to its close callback is this very screen. The
   * sort menu's third option is a copy of an ordinary one with isDisabled added. The texts of the
   * relocate dialog are long on purpose: one sentence repeated 20 times, with long unbroken words
   * in the title and buttons.
   */
  override render() {
    const { log, isBusy, isPrivate, refusal, anchor, sortType, step } = this.state;
    return (
      <>
        <Sample title="Opened through their handles">
          {(["confirm", "avatarConfirm", "popup", "loader", "refreshLoader", "customPopup"] as const).map((field) =>
            this.opener(field),
          )}
        </Sample>
        <ConfirmPopup
          component={this}
          titleString="exit.title"
          contentString="exit.textConfirm"
          buttonsArray={[
            returnBtnParameters("exit.textButtonYes", true, () => this.note("yes")),
            { text: "settings.buttonCancel" },
          ]}
        />
        <ConfirmPopupAvatar component={this} titleString="Not shown" buttonsArray={[{ text: "appli.alertOk" }]}>
          <img src="data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9'/%3E" width="200" />
        </ConfirmPopupAvatar>
        <PopupAlert
          component={this}
          idTitle="appli.warning"
          idText={["appli.mobileOnly.text1", "appli.mobileOnly.text2"]}
          onClose={(owner) => this.note(`alert of ${owner === this ? "this screen" : "another"} closed`)}
        />
        <PopupLoader component={this} idTextLoader="loader.download" />
        <PopupRefreshLoader component={this} />
        <CustomPopup
          component={this}
          title="appli.information"
          content={["location.confirm.send", "location.current.collect"]}
          popupColor="#1C0C61"
          buttonParams={[
            { label: "task.buttonSend", onClickFunc: () => this.note("sent") },
            { label: "task.buttonCancel" },
          ]}
        />
        <Sample title="Held open by the screen">
          <button type="button" className="ui button" id="busy" onClick={this.work}>
            Busy for a moment
          </button>
          <button
            type="button"
            className="ui button"
            id="refuse"
            onClick={() => this.setState({ refusal: "The office has moved this appointment." })}
          >
            Refusal
          </button>
          <button
            type="button"
            className="ui button"
            id="private"
            onClick={() => this.setState({ isPrivate: !isPrivate })}
          >
            Private life
          </button>
          <PopupLoader component={this.busy} idTextLoader="loader.search" isOpen={isBusy} />
          {refusal && (
            <PopupAlert
              component={this.refusal}
              idTitle="error.validationRefused"
              idText={refusal}
              isOpen
              onClose={() => this.setState({ refusal: undefined })}
            />
          )}
          {isPrivate && <IconPopup component={this} isOpen iconProps={{ icon: "incognito", color: "#1C0C61" }} />}
        </Sample>
        <Sample title="Menus">
          <div style={{ display: "flex", justifyContent: "space-between" }}>
            {this.menuOpener("left")}
            {this.menuOpener("right")}
            <button type="button" className="ui button" id="sheet" onClick={() => this.sheet.menu?.open()}>
              sheet
            </button>
          </div>
          <MenuPopupSort
            component={this}
            alignObject={anchor}
            sortType={sortType}
            menuOptions={[this.sortOption("searcharound.distance"), this.sortOption("searcharound.time")].concat({
              ...this.sortOption("searcharound.priority"),
              isDisabled: true,
            })}
          />
          <MenuPopupBottom
            component={this.sheet}
            onClose={() => this.note("sheet closed")}
            menuOptions={[
              { label: "WhatsApp", icon: "video", onClick: () => this.note("video") },
              { label: "Skype", onClick: () => this.note("video") },
            ]}
          />
        </Sample>
        <Sample title="A second confirmation, kept apart from the first; its text is long">
          <button type="button" className="ui button" id="open-relocate" onClick={() => this.relocate.confirm?.open()}>
            relocate
          </button>
          <ConfirmPopup
            component={this.relocate}
            titleString="Arbeitsunfähigkeitsbescheinigungsverwaltung"
            contentString={"The site lies far from the address that the office has on file. ".repeat(20)}
            buttonsArray={[{ text: "Benachrichtigungseinstellungen", isPrimary: true }, { text: "Zurückstellen" }]}
          />
        </Sample>
        <Sample title="One confirmation in place of another, under the same handle">
          <button type="button" className="ui button" id="steps" onClick={this.goOn}>
            first step
          </button>
          <ConfirmPopup
            key={step}
            component={this.steps}
            titleString={`Step ${step}`}
            buttonsArray={[returnBtnParameters("appli.continue", true, this.goOn), { text: "settings.buttonCancel" }]}
          >
            <PopupDatePicker onChange={() => undefined} id="step-day" />
          </ConfirmPopup>
        </Sample>
        <Sample title="What the dialogs reported">
          <output>{log.join(", ")}</output>
        </Sample>
      </>
    );
  }
}
