/*
 * Draws the page on which a worker declares an absence or asks for one, and submits it. The fields
 * write to the newUnavForm model in the store, and the connected form reads that model back to
 * decide what is enabled, which address is shown and whether the period is wrong. On submit the
 * model is turned into a request object and handed to the thunk together with the component
 * itself, which receives the loader and notice changes as state. The submit button stands in the
 * page header, outside the form, and reaches it by the form's id.
 */
import { Message } from "bv-react-utils/intl";
import { Control } from "form-model/control";
import { Form } from "form-model/form";
import { formOf } from "form-model/form-actions";
import { connect } from "react-redux";
import type { PopupHandle, ReportFields } from "requests/calling-screen";
import { refreshPlanning } from "requests/planning-refresh";
import { BackButton, Content, Header, HeaderSubmitIcon, headerIcon, Page } from "../components/base-components";
import { ChangeScreen } from "../components/change-screen";
import { FormField, ToggleCheckBox } from "../components/form-components";
import { IconRow, ModelSelect, ModelText } from "../components/model-fields";
import { PlaceDetails } from "../components/place-fields";
import {
  dayOfDelayed,
  PopupAlert,
  PopupDatePicker,
  PopupLoader,
  PopupRefreshLoader,
  PopupTimePicker,
} from "../components/popup-components";
import type { Dispatch, RootState } from "../store/state";
import { presentDay } from "../store/today";
import type { AskUnavForm } from "../store/unavailability-types";
import { fetchAskUnavailability } from "./scheduling-unav-actions";
import { createNewUnavObject, timeMatch } from "./unavailability-request";

/**
 * The values are those that the request builder tests: "toChoose" sends an empty location,
 * "myPosition" sends coordinates, and the two others send the address fields.
 */
const places = [
  { value: "toChoose", labelId: "unavailabilities.addPlace" },
  { value: "defaultAddress", labelId: "unavailabilities.defaultAddress" },
  { value: "anAddress", labelId: "unavailabilities.address" },
  { value: "myPosition", labelId: "unavailabilities.myPosition" },
];

/** Whether the worker declares an absence, or asks the office for it. */
const requests = {
  climb: { title: "unavailabilities.popupClimb", status: "validated" },
  ask: { title: "unavailabilities.popupAsk", status: "requested" },
} as const;

/**
 * Taken from the keys of the table, so a new kind needs its title and status there before it can
 * be used.
 */
type RequestKind = keyof typeof requests;

/**
 * The period error is read under the name timeMatch, which is the key given to the form's
 * validators in render. Both have to be renamed together, or the message no longer appears.
 */
const mapStateToProps = (state: RootState) => ({
  form: state.newUnavForm,
  hasPeriodError: Boolean(formOf(state, "newUnavForm").errors.timeMatch),
  types: state.unavailabilities.types,
  login: state.login,
  demoMode: state.settings.demoMode,
  demoDate: state.settings.demoDate,
  timeFormat: state.settings.timeFormat,
  isSessionNotFound: state.app.isSessionNotFound,
});

/**
 * The kind comes from the page, and dispatch from connect, which passes it on because no second
 * argument is given.
 */
type FormProps = ReturnType<typeof mapStateToProps> & { kind: RequestKind; dispatch: Dispatch };

/**
 * These fields join the report fields that the thunk sets through setState, such as errorNotif and
 * successNotif.
 */
interface FormFields extends ReportFields {
  /** A request is on its way to the server. */
  uploadProcess: boolean;
  /** The form still has its place as the worker left it. */
  isReopened: boolean;
}

class NewUnavForm extends ChangeScreen<FormProps, FormFields> {
  /**
   * A fresh instance counts as reopened, so a place already in the store is kept until the worker
   * makes a choice.
   */
  override state: FormFields = { uploadProcess: false, isReopened: true };
  /**
   * Declared for its type only, so no field is initialised here. It can be null or undefined,
   * hence the optional call in handleSubmit.
   */
  declare popup?: PopupHandle | null;
  protected override readonly notices = { success: "site.askNewUnavSuccess" } as const;
  protected override readonly download = refreshPlanning;
  /**
   * Worked out once for each instance, so the default day does not change while the form is open.
   * The demoMode and demoDate settings reach presentDay within the props.
   */
  private readonly firstDay = presentDay(this.props);
  /**
   * Has to stay below firstDay: class fields are initialised in order, and this one reads the
   * other.
   */
  private readonly endDay = dayOfDelayed(this.firstDay);

  /**
   * An arrow function, so that it keeps its component when the form calls it. It stops without
   * sending while a request is under way, while the success notice is set, or while no type is
   * chosen.
   */
  private readonly handleSubmit = (form: AskUnavForm) => {
    // The keyboard sends a form also under the loader.
    if (this.state.uploadProcess || this.state.successNotif) return;
    // A missing type is reported by a popup here and not by a validator. The other fields are not
    // checked at this point.
    if (form.unavType === "toChoose") {
      this.popup?.open();
      return;
    }
    const { dispatch, login, kind } = this.props;
    // The kind decides the status that is sent: "ask" gives "requested", and "climb" gives
    // "validated".
    const unavailability = createNewUnavObject(form, requests[kind].status);
    // The component goes along as the calling screen, so uploadProcess and the notices come back
    // into this state. That is what the first check of this method relies on.
    dispatch(fetchAskUnavailability(login.serverUrl, login.sessionId, unavailability, this));
  };

  /**
   * Shared by the type and place lists, since a change of either can call for another address. The
   * flag does not return to true within the same instance.
   */
  private readonly changePlace = () => this.setState({ isReopened: false });

  /**
   * The argument becomes part of the model path: "End" leads to newUnavForm.unavEndDate and
   * newUnavForm.unavEndTime. A rename of those fields in the form state has to be followed here.
   */
  private renderMoment(end: "Start" | "End") {
    const { form, timeFormat } = this.props;
    // The time picker is disabled for whole days but its value stays in the model, so clearing the
    // box brings the chosen time back into use. The request ignores that time as long as allDay is
    // set.
    return (
      <div>
        <Control
          path={`newUnavForm.unav${end}Date`}
          component={PopupDatePicker}
          isInline
          defaultDate={this.firstDay}
          date={end === "End" ? this.endDay : this.firstDay}
        />
        <Control
          path={`newUnavForm.unav${end}Time`}
          component={PopupTimePicker}
          isInline
          delayed={end === "End"}
          isDisabled={form.allDay}
          format={timeFormat}
        />
      </div>
    );
  }

  private renderPlace() {
    const { form, types } = this.props;
    // The list of types holds their ids as texts.
    const chosen = types.find(({ id }) => String(id) === form.unavType);
    // Without a chosen type, or with a type that has no default location, all three parts are
    // undefined.
    const { address, postCode, city } = chosen?.defaultLocation ?? {};
    // A changed key makes React build the place fields anew. With the default address chosen,
    // going from type "3" to type "5" changes the key from "3" to "5". With another place the key
    // stays undefined, so a change of type keeps the fields and what was typed in them.
    return (
      <PlaceDetails
        // Each type of absence has a default address of its own.
        key={form.unavPlace === "defaultAddress" ? form.unavType : undefined}
        path="newUnavForm.unavPlace"
        name="placeUnavailability"
        place={form.unavPlace}
        keepsModel={this.state.isReopened}
        fields={["Addr", "PC", "City"]}
        defaultAddress={{ Addr: address, PC: postCode, City: city }}
      />
    );
  }

  override render() {
    const { kind, types, hasPeriodError } = this.props;
    // The first option carries the value of the blank form, which is also the value that
    // handleSubmit refuses.
    const typeOptions = [
      { value: "toChoose", labelId: "unavailabilities.chooseType" },
      ...types.map(({ id, name }) => ({ value: id, label: name })),
    ];
    // The popups are given this component as their host, and handleSubmit later opens the alert
    // through the popup field. The period message depends on the stored validation error, so it
    // follows the model and not a state of this class.
    return (
      <Form<AskUnavForm> id="unavForm" model="newUnavForm" validators={{ timeMatch }} onSubmit={this.handleSubmit}>
        <PopupAlert component={this} idText="error.textMissingInfo" />
        <PopupLoader component={this} idTextLoader="loader.upload" />
        <PopupRefreshLoader component={this} />
        {this.createNotif()}
        <IconRow icon="account_off" className="label-title-climb-unavailability">
          <Message id={requests[kind].title} as="h2" className="form-part" />
        </IconRow>
        <IconRow icon="format_list_bulleted" className="label-type-climb-unavailability">
          <ModelSelect path="newUnavForm.unavType" options={typeOptions} onChoice={this.changePlace} />
        </IconRow>
        <IconRow icon="clock" className="label-date-climb-unavailability">
          <FormField>
            <Control path="newUnavForm.allDay" kind="flag" component={ToggleCheckBox} label="unavailabilities.allDay" />
          </FormField>
          {this.renderMoment("Start")}
          {this.renderMoment("End")}
          {hasPeriodError && <Message id="error.textEndBeforeStartHour" as="p" className="form-error" />}
        </IconRow>
        <IconRow icon="information_outline" className="label-gmt-climb-unavailability">
          <Message id="unavailabilities.timeZone" as="p" />
        </IconRow>
        <IconRow icon="map_marker" className="label-place-climb-unavailability">
          <ModelSelect path="newUnavForm.unavPlace" options={places} onChoice={this.changePlace} />
          {this.renderPlace()}
        </IconRow>
        <IconRow icon="pencil" className="label-note-climb-unavailability">
          <ModelText isLong path="newUnavForm.unavNote" id="unav-note" placeholder="site.newCustDescriptionPh" />
        </IconRow>
      </Form>
    );
  }
}

/**
 * The connected form is separate from the page, so a change in the form's model does not redraw
 * the header.
 */
const ReduxNewUnavForm = connect(mapStateToProps)(NewUnavForm);

/**
 * A type other than "ask" falls back to "climb", and the absence is then sent as "validated". The
 * header button's form attribute has to equal the id of the form, "unavForm", or it submits
 * nothing.
 */
export const AskUnavailabilityView = ({ type }: { type: string }) => (
  <Page id="newUnavailabilityPage">
    <Header>
      <BackButton />
      <Message id="appli.apptUnavailability" as="h1" className="header-title" />
      <HeaderSubmitIcon
        id="btnSave-unavailability"
        form="unavForm"
        svgIcon="send"
        svgIconProps={headerIcon}
        className="header-menu-icon-right-send"
      />
    </Header>
    <Content>
      <ReduxNewUnavForm kind={type === "ask" ? "ask" : "climb"} />
    </Content>
  </Page>
);

/**
 * Without arguments, connect does not subscribe to the store; it merely adds dispatch to the
 * props.
 */
export const ReduxAskUnavView = connect()(AskUnavailabilityView);
