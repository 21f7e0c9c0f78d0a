/*
 * Puts the popups for sorting, filtering, scanning and nearby appointments on one page, with a
 * button to open each. What the popups pass to the report callback is written as JSON into the
 * note, which the output at the bottom shows. The scan popups are opened through handles, the
 * others through the trigger element they are given.
 */
import { Component } from "react";
import type { PopupHandle } from "requests/calling-screen";
import {
  ConfirmPopupSA,
  PopupFilter,
  PopupFilterLead,
  PopupRadioFilter,
  PopupScan,
  PopupSort,
} from "vl-mobile/components/popup-components";
import type { CandidateEvent } from "vl-mobile/store/home-types";
import { Sample } from "../sample";

/**
 * The same word serves as the button's id and as its caption.
 */
const trigger = (id: string) => (
  <button type="button" className="ui button" id={id}>
    {id}
  </button>
);
/**
 * The index becomes the id, as a string: Holiday is "0", Training "1" and Illness "2". The filters
 * below select by these ids, so ["2", "0"] means Illness and Holiday.
 */
const types = ["Holiday", "Training", "Illness"].map((name, id) => ({ id: `${id}`, name }));
const every = ["validated", "requested", "refused", "none"];

/**
 * The numbers make the two orders differ: by distance near, between, far (120, 500, 2000), by time
 * far, between, near (30, 60, 600). The order given here matches neither, so an unsorted list is
 * noticeable.
 */
const candidates = [
  { id: "near", searchedLocationDistance: 120, searchedLocationTime: 600 },
  { id: "far", searchedLocationDistance: 2000, searchedLocationTime: 30 },
  { id: "between", searchedLocationDistance: 500, searchedLocationTime: 60 },
].map((place) => ({
  ...place,
  start: "2024-03-05T08:30:00",
  location: { address: `${place.id} street`, postCode: "CV37", city: "Stratford" },
})) as CandidateEvent[];

/** The popups in which the worker chooses, and what they report. */
export class Choices extends Component<object, { note: string }> {
  override state = { note: "" };
  /**
   * The first scan popup has this instance as its component, and its button opens it through this
   * field. The handle may still be absent, hence the optional call.
   */
  scanPopup?: PopupHandle | null;
  /**
   * Owner of the second scan popup. Both popups use the name scanPopup, so on a shared owner one
   * handle would take the place of the other.
   */
  private readonly alert: { scanPopup?: PopupHandle | null } = {};

  /**
   * Gathers however many arguments a popup passes into one array, so a confirmed scan reads
   * ["confirmed"].
   */
  private readonly report = (...values: unknown[]) => this.setState({ note: JSON.stringify(values) });

  /**
   * Prints just the ids in the order received, for example "near between far" for a list sorted by
   * distance.
   */
  private readonly renderCandidates = (sorted: readonly CandidateEvent[]) => (
    <p id="order">{sorted.map(({ id }) => id).join(" ")}</p>
  );

  /**
   * Popups with a trigger element get an empty object as component, since nothing here opens them
   * by handle. Confirming the alert closes it through the owner passed to the callback and leaves
   * the note unchanged; cancelling reports. The popup of nearby appointments appears twice, first
   * with its own list and then with the renderer above.
   */
  override render() {
    const filter = { listTypes: types, onValidate: this.report };
    return (
      <>
        <Sample title="Sort and filter">
          <PopupSort component={{}} openByClickOn={trigger("sort")} onChange={this.report} />
          <PopupFilter
            {...filter}
            component={{}}
            openByClickOn={trigger("everything")}
            filterType={["0", "1", "2"]}
            filterStatus={every}
          />
          <PopupFilter
            {...filter}
            component={{}}
            openByClickOn={trigger("some")}
            filterType={["2", "0"]}
            filterStatus={every}
          />
          <PopupFilterLead
            {...filter}
            component={{}}
            openByClickOn={trigger("leads")}
            filterType={["0", "1", "2"]}
            filterKind={[]}
          />
          <PopupRadioFilter
            component={{}}
            openByClickOn={trigger("messages")}
            filterType="all"
            filterOptions={{
              title: "message.filterStatusTitle",
              options: [
                { id: "all", text: "appli.filterAll" },
                { id: "unread", text: "message.filterUnread" },
              ],
            }}
            onValidate={this.report}
          />
        </Sample>
        <Sample title="Questions during a scan">
          <button type="button" className="ui button" id="scan" onClick={() => this.scanPopup?.open()}>
            question
          </button>
          <PopupScan component={this} title="3 colleagues" onConfirm={() => this.report("confirmed")}>
            Who takes the parcels?
          </PopupScan>
          <button type="button" className="ui button" id="scan-alert" onClick={() => this.alert.scanPopup?.open()}>
            alert
          </button>
          <PopupScan
            component={this.alert}
            type="ALERT"
            isClosable
            closeOnOutsideClick={false}
            title="Unexpected parcel"
            confirmBtnLabel="appli.proceed"
            onConfirm={(_event, owner) => owner.scanPopup.close()}
            onCancel={() => this.report("cancelled")}
          >
            The parcel 4006381333931 belongs to another tour.
          </PopupScan>
        </Sample>
        <Sample title="Appointments around">
          {[undefined, this.renderCandidates].map((children, place) => (
            <ConfirmPopupSA
              // biome-ignore lint/suspicious/noArrayIndexKey: two samples
              key={place}
              component={{}}
              openByClickOn={trigger(children ? "own-list" : "around")}
              titleString="planning.eventProposedAround"
              time="H_24"
              list={candidates}
              buttonsArray={[{ text: "settings.buttonCancel" }]}
            >
              {children}
            </ConfirmPopupSA>
          ))}
        </Sample>
        <output id="note">{this.state.note}</output>
      </>
    );
  }
}
