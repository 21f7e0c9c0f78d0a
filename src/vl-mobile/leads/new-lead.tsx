/*
 * Shows the form for a new lead and sends it. On mounting, openNewLead prepares the form in the
 * store and returns the lead that was sent in vain, if there is one; the fields then read and
 * write the store by their paths. A submit passes the checks in handleSubmit and goes to
 * sendNewLead, which reports back through this component's state and loader. Once the worker has
 * read that the lead was sent or waits, the screen goes back.
 */
import { Message } from "bv-react-utils/intl";
import { Form } from "form-model/form";
import { connect } from "react-redux";
import type { PopupHandle, ReportFields } from "requests/calling-screen";
import { goBackFrom } from "router/history";
import { BackButtonEvent, Content, Header, HeaderSubmitIcon, headerIcon, Page } from "../components/base-components";
import { ChangeScreen } from "../components/change-screen";
import { IconRow, ModelSelect, ModelText } from "../components/model-fields";
import { PlaceDetails } from "../components/place-fields";
import { PopupAlert, PopupLoader } from "../components/popup-components";
import type { Lead, LeadCategory, LeadForm } from "../store/lead-types";
import type { Dispatch, RootState } from "../store/state";
import { isComplete } from "./lead-drafts";
import { fetchGetLeadKinds, fetchGetLeadTypes, openNewLead, refreshLeads, sendNewLead } from "./leads-actions";

/**
 * The value "toChoose" is also what the initial form holds, so an untouched select shows its
 * question. The two must stay the same.
 */
const places = [
  { value: "toChoose", labelId: "unavailabilities.addPlace" },
  { value: "myPosition", labelId: "unavailabilities.myPosition" },
  { value: "anAddress", labelId: "unavailabilities.address" },
];

/**
 * Each entry is spread into a ModelText and its path serves as the React key, so the paths must
 * differ.
 */
const contactFields = [
  { path: "newLeadForm.leadLN", name: "contLead-defLN", placeholder: "leads.contLN" },
  { path: "newLeadForm.leadFN", name: "contLead-defFN", placeholder: "leads.contFN" },
  { path: "newLeadForm.leadTitle", name: "contLead-defTitle", placeholder: "leads.contTitle" },
  { path: "newLeadForm.leadPost", name: "contLead-defPost", placeholder: "leads.contPost" },
  { path: "newLeadForm.leadPhone", name: "contLead-defPhone", placeholder: "leads.contPhone" },
  { path: "newLeadForm.leadMail", name: "contLead-defMail", placeholder: "leads.contMail" },
];

/**
 * The question is a message id to be translated, while the names are shown as they come. A
 * category with id "3" and name "Mill" gives the "toChoose" option followed by { value: "3",
 * label: "Mill" }.
 */
const optionsOf = (categories: readonly LeadCategory[], question: string) => [
  { value: "toChoose", labelId: question },
  ...categories.map(({ id, name }) => ({ value: id, label: name })),
];

interface FormProps {
  types: readonly LeadCategory[];
  kinds: readonly LeadCategory[];
  /** None when the worker may not choose one. */
  sectors: readonly LeadCategory[];
  /**
   * Only this field of the form comes in as a property, because the place details depend on it;
   * the other fields are reached by path.
   */
  leadPlace: string;
  isSessionNotFound: boolean;
  dispatch: Dispatch;
}

interface FormState extends ReportFields {
  /** The lead is on its way to the server. */
  uploadProcess?: boolean;
  /** The worker has chosen a way of giving the place. */
  isLocated: boolean;
  /** The lead that this form shows and that was sent in vain. */
  refused?: Lead;
  /** The form still has its place as it was sent. */
  isReopened: boolean;
}

export class NewLeadForm extends ChangeScreen<FormProps, FormState> {
  override state: FormState = { isLocated: false, isReopened: false };
  /**
   * With declare this line gives only a type and creates no field, so it cannot overwrite a value
   * with undefined. Until the popup is there, the calls go through ?. and do nothing.
   */
  declare popup?: PopupHandle | null;
  protected override readonly notices = {
    success: "leads.askNewLeadSuccess",
    waiting: "appli.msgPendingPhoto",
  } as const;
  protected override readonly download = refreshLeads;

  override componentDidMount() {
    const { dispatch } = this.props;
    // This has to run before the state is set: the place details that then appear keep what the
    // store's form holds, so the form must be filled by then.
    const refused = dispatch(openNewLead());
    // Both flags follow the refused lead. With one, its place is shown at once and kept as it was
    // sent; without one, the place details stay hidden until a choice is made.
    this.setState({ refused, isLocated: Boolean(refused), isReopened: Boolean(refused) });
    dispatch(refreshLeads());
    // Reads the login at the moment of the call, so that the component needs no properties for it
    // and is not drawn again when the session changes.
    dispatch((_: Dispatch, getState: () => RootState) => {
      const { serverUrl, sessionId } = getState().login;
      dispatch(fetchGetLeadTypes(serverUrl, sessionId));
      dispatch(fetchGetLeadKinds(serverUrl, sessionId));
    });
  }

  /**
   * An arrow function, because the form calls it without its component.
   */
  private readonly handleSubmit = (form: LeadForm) => {
    // Each of these states means that the lead is on its way, has arrived or waits in the queue,
    // so another submit could create it twice. After other errors the worker may send again.
    const { uploadProcess, successNotif, errorType, refused } = this.state;
    // The keyboard sends a form also under the loader.
    if (uploadProcess || successNotif || errorType === "offline") return;
    // An incomplete form is not sent: the popup tells the worker, and what was typed stays.
    if (!isComplete(form)) {
      this.popup?.open();
      return;
    }
    this.loader?.open();
    // The refused lead goes along so that this attempt takes its place. It is undefined for a form
    // that began empty.
    this.props.dispatch(sendNewLead(form, this, refused));
  };

  /** The search follows when the form has gone. */
  protected override onSuccessRead() {
    goBackFrom("/newLead");
  }

  /** Corrected and sent again, a lead that waits would arrive twice. */
  protected override onWaitingRead() {
    goBackFrom("/newLead");
  }

  /**
   * A choice ends the reopened state, so that the place details no longer hold on to the place as
   * it was sent. They stay visible from then on, even if the worker goes back to "toChoose".
   */
  private readonly showPlace = () => this.setState({ isLocated: true, isReopened: false });

  /**
   * A single type leaves nothing to choose and shows no select, so leadType keeps the value it has
   * in the form. Kinds and sectors are offered from one entry on.
   */
  override render() {
    const { types, kinds, sectors, leadPlace } = this.props;
    return (
      <Form<LeadForm> id="leadForm" model="newLeadForm" onSubmit={this.handleSubmit}>
        <PopupAlert component={this} idText="error.textMissingInfo" />
        <PopupLoader component={this} idTextLoader="loader.upload" />
        {this.createNotif()}
        <IconRow icon="map_marker_plus">
          <Message id="leads.newsite" as="h2" className="form-part" />
        </IconRow>
        <IconRow icon="pencil">
          <ModelText path="newLeadForm.leadName" name="nameLead-defName" placeholder="leads.addName" />
        </IconRow>
        {types.length > 1 && (
          <IconRow icon="account">
            <ModelSelect path="newLeadForm.leadType" options={optionsOf(types, "leads.chooseType")} />
          </IconRow>
        )}
        {kinds.length > 0 && (
          <IconRow icon="format_list_bulleted">
            <ModelSelect path="newLeadForm.leadKind" options={optionsOf(kinds, "leads.chooseKind")} />
          </IconRow>
        )}
        {sectors.length > 0 && (
          <IconRow icon="view_dashboard_outline">
            <ModelSelect path="newLeadForm.leadSector" options={optionsOf(sectors, "leads.chooseSector")} />
          </IconRow>
        )}
        <IconRow icon="map">
          <ModelSelect path="newLeadForm.leadPlace" options={places} onChoice={this.showPlace} />
          {this.state.isLocated && (
            <PlaceDetails
              path="newLeadForm.leadPlace"
              name="placeLead"
              place={leadPlace}
              keepsModel={this.state.isReopened}
              fields={["Addr", "PC", "City", "Country"]}
              foundText="leads.loc"
            />
          )}
        </IconRow>
        <IconRow icon="calendar_text">
          <ModelText isLong path="newLeadForm.leadNote" id="lead-note" placeholder="leads.commentaire" />
        </IconRow>
        <IconRow icon="account_multiple">
          <Message id="leads.addCont" as="h2" className="form-part" />
          {contactFields.map((field) => (
            <ModelText key={field.path} {...field} />
          ))}
        </IconRow>
      </Form>
    );
  }
}

/**
 * One shared list, because a new [] on each call would look like a changed property to connect and
 * draw the form again after every change of the store.
 */
const none: readonly LeadCategory[] = [];

/**
 * A missing canHandleSectors counts as permission, but only the boolean true passes the
 * comparison: false, or a text such as "true", gives no sectors and so hides the select.
 */
const mapStateToProps = ({ leads, newLeadForm, settings, app }: RootState) => ({
  types: leads.types ?? none,
  kinds: leads.kinds ?? none,
  sectors: (settings.canHandleSectors ?? true) === true ? (leads.sectors ?? none) : none,
  leadPlace: newLeadForm.leadPlace,
  isSessionNotFound: app.isSessionNotFound,
});

/**
 * Without a second argument connect passes dispatch itself as a property, which the form uses for
 * all its actions.
 */
export const ReduxNewLeadForm = connect(mapStateToProps)(NewLeadForm);

/**
 * The send button stands in the header, outside the form, and refers to it by the id "leadForm".
 * Changing the id in one place only would cut the button off from handleSubmit.
 */
export const AskLeadView = () => (
  <Page id="newLeadPage">
    <Header>
      <BackButtonEvent href="/leads" />
      <Message id="lead.detailsHeader" as="h1" className="header-title" />
      <HeaderSubmitIcon id="btnSave-lead" form="leadForm" svgIcon="send" svgIconProps={headerIcon} />
    </Header>
    <Content>
      <ReduxNewLeadForm />
    </Content>
  </Page>
);

/**
 * Without a mapping the page does not subscribe to the store; the form inside has its own
 * connection.
 */
export const ReduxAskLeadView = connect()(AskLeadView);
