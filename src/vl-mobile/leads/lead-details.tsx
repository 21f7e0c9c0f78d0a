/*
 * Shows one lead with its map, route, contact and categories, and lets the worker move it, change
 * its sector, remove it or take photos. The lead comes from the store and may be missing, so the
 * handlers that change it check for it first. Requests get the screen itself to report to; the
 * state they set picks the notice and, after a removal, leads back. The route is searched after
 * mounting and after updates, once for each new place. Photos replace the page inside the same
 * component, so its state survives.
 */
import { Message } from "bv-react-utils/intl";
import { sameValue } from "form-model/path";
import { connect } from "react-redux";
import type { PopupHandle, ReportFields } from "requests/calling-screen";
import { currentLocation, goBackFrom } from "router/history";
import { BackButtonEvent, BlockDivider, Content, Header, Page } from "../components/base-components";
import { ChangeScreen } from "../components/change-screen";
import { DropdownComp } from "../components/form-components";
import { PhotoManagement } from "../components/photo-component";
import { ConfirmPopup, PopupLoader, PopupRefreshLoader, returnBtnParameters } from "../components/popup-components";
import { ContactBlock } from "../contact/contact-widgets";
import { isKnownPlace } from "../map/day-places";
import { LeadMapPreview } from "../map/map-preview";
import { findRouteFromCurrentPosition, type RouteFields, unknownRoute } from "../map/utils/utils";
import { PlaceActions, placeSettings } from "../site/place-actions";
import { PlaceAddress, PlaceWay } from "../site/place-details";
import { relocateTo } from "../site/relocation";
import type { EventLocation } from "../store/event-types";
import { contactOf, leadOf, placeOfLead } from "../store/lead-records";
import type { Lead, LeadCategory, LeadsState } from "../store/lead-types";
import type { Dispatch, RootState } from "../store/state";
import { steady } from "../store/steady";
import type { LeadChange } from "./lead-drafts";
import { hasPlace, LeadCategoryBlock, LeadSector } from "./lead-parts";
import {
  addLeadPhoto,
  changeLead,
  discardLeadPhoto,
  fetchRemoveLeads,
  fetchSendLeadPhotos,
  refreshLeads,
} from "./leads-actions";

interface DetailsProps {
  leadId: string;
  /** Nothing when the last search has not found it. */
  lead?: Lead;
  /**
   * What the store holds for this lead apart from the lead record, its photos among them;
   * undefined when there is nothing yet.
   */
  value?: LeadsState["value"][string];
  types: readonly LeadCategory[];
  kinds: readonly LeadCategory[];
  sectors: readonly LeadCategory[];
  settings: ReturnType<typeof selectLeadDetailsSettingsFromState>;
  isSessionNotFound: boolean;
  appColor?: string | null;
  dispatch: Dispatch;
}

interface DetailsState extends ReportFields, RouteFields {
  /** The sector chosen in its popup. */
  sectorValue: string;
  /**
   * The last change that was asked for; it decides between the two success texts of an update.
   */
  updateType?: "reLocate" | "sector";
  redirectToPhotos: boolean;
}

/**
 * A popup puts its handle on the object it gets as component, under `confirm`. This screen has
 * three popups, so each needs a holder of its own; sharing the screen would make them overwrite
 * one another.
 */
interface PopupHolder {
  confirm?: PopupHandle | null;
}

type PopupName = "relocate" | "remove" | "updateSector";

/** One lead, and what the worker can do with it. */
export class LeadDetailsView
  extends ChangeScreen<DetailsProps, DetailsState>
  implements Record<PopupName, PopupHolder>
{
  readonly relocate: PopupHolder = {};
  readonly remove: PopupHolder = {};
  readonly updateSector: PopupHolder = {};
  protected override readonly download = refreshLeads;
  /**
   * The place of the latest route search; it keeps findWay from repeating itself.
   */
  private wayTo?: EventLocation;
  /**
   * Read once when the screen is created, so that going back after a removal names this lead's
   * path.
   */
  private readonly path = currentLocation().pathname;
  override state: DetailsState = {
    sectorValue: this.props.lead?.sectorId ?? "",
    redirectToPhotos: false,
    ...unknownRoute,
  };

  /**
   * A getter, because the text depends on what has just succeeded. A removal is tested first,
   * since updateType may still hold an earlier change. Example: after a sector change and then a
   * removal, updateType is still "sector" but the removal text is shown.
   */
  protected override get notices() {
    const { successType, updateType } = this.state;
    if (successType === "remove") return { success: "leads.labelPopupRemove" } as const;
    return { success: updateType === "sector" ? "leads.labelSectorUpdated" : "leads.labelPopupRepositioned" } as const;
  }

  override componentDidMount() {
    this.findWay();
  }

  override componentDidUpdate(_: DetailsProps, before: DetailsState) {
    const { successNotif, successType } = this.state;
    // Reacts to the moment when successNotif appears. Without the look at the former state, any
    // later update with the notice still on show would go back again.
    if (successNotif && !before.successNotif && successType === "remove") goBackFrom(this.path);
    this.findWay();
  }

  /** The lead comes with the next search, or from another place when the worker has moved it. */
  private findWay() {
    const { lead, settings } = this.props;
    const place = placeOfLead(lead ?? {});
    // Stops for a lead without a known place, and for one already searched. The search reports by
    // setting state here, which leads to componentDidUpdate and back to this method; without the
    // second test it would never come to rest.
    if (!isKnownPlace(place) || sameValue(place, this.wayTo)) return;
    // Noted before the search starts, so updates that arrive while it runs do not start another.
    this.wayTo = place;
    findRouteFromCurrentPosition(place, settings.mapServer, this);
  }

  /**
   * Common end of both changes. updateType is set before the dispatch, so the right text is in
   * place when the success arrives.
   */
  private update(updateType: DetailsState["updateType"], lead: Lead, change: LeadChange) {
    this.setState({ updateType });
    this.props.dispatch(changeLead(lead, change, this));
  }

  /**
   * Without a lead there is nothing to move and the popup just closes. Otherwise the change is
   * sent when relocateTo hands over the position, for the lead as it was at the tap.
   */
  private readonly relocateSite = () => {
    const { lead } = this.props;
    if (!lead) {
      this.relocate.confirm?.close();
      return;
    }
    relocateTo(this, (position) => this.update("reLocate", lead, position));
  };

  private readonly updateLeadSector = () => {
    const { lead } = this.props;
    this.updateSector.confirm?.close();
    // Comes before the loader opens: with no request to close it, the loader would stay.
    if (!lead) return;
    this.loader?.open();
    this.update("sector", lead, { sectorId: this.state.sectorValue });
  };

  /**
   * Works from the id alone, so unlike the two changes above it does not need the lead to be found
   * by the last search.
   */
  private readonly removeLead = () => {
    const { leadId, settings, dispatch } = this.props;
    this.loader?.open();
    dispatch(fetchRemoveLeads(settings.serverUrl, settings.sessionId, leadId, this));
  };

  /**
   * Goes back to the lead's own sector at each opening, which drops a choice that was cancelled.
   * The popup opens in the callback, when the dropdown already has that value.
   */
  private readonly openSectors = () =>
    this.setState({ sectorValue: this.props.lead?.sectorId ?? "" }, () => this.updateSector.confirm?.open());

  /**
   * Draws the shared place buttons. The removal button is added where the settings allow it, and
   * it opens the question, not the removal.
   */
  private renderActions() {
    const { leadId, lead, settings, value } = this.props;
    return (
      <PlaceActions
        kind="lead"
        id={leadId}
        settings={settings}
        isLocated={hasPlace(lead)}
        screen={this}
        onRelocate={this.relocateSite}
        onPhotos={() => this.setState({ redirectToPhotos: true })}
        photoCount={value?.photos.length ?? 0}
        more={
          settings.canRemoveLead
            ? [{ icon: "delete_icon", iconLabel: "lead.remove", onClickFunc: () => this.remove.confirm?.open() }]
            : []
        }
      />
    );
  }

  private renderPopups() {
    const { sectors } = this.props;
    return (
      <>
        <ConfirmPopup
          component={this.remove}
          titleString="lead.remove"
          contentString="lead.confirmRemove"
          buttonsArray={[
            { text: "exit.textButtonNo" },
            returnBtnParameters("exit.textButtonYes", true, this.removeLead),
          ]}
        />
        <ConfirmPopup
          component={this.updateSector}
          titleString="leads.updateSector"
          buttonsArray={[
            { text: "settings.buttonCancel" },
            returnBtnParameters("task.buttonUpdate", true, this.updateLeadSector),
          ]}
        >
          <Message id="leads.chooseSector" as="label" className="label-input-field" />
          <DropdownComp
            id="leadSectorDropdown"
            optionsLabel={sectors.map(({ id, name }) => ({ value: id, label: name }))}
            selected={this.state.sectorValue}
            onChange={(sectorValue) => this.setState({ sectorValue })}
          />
        </ConfirmPopup>
        <PopupLoader component={this} idTextLoader="loader.upload" />
        <PopupRefreshLoader component={this} />
      </>
    );
  }

  /**
   * The photo list comes from the store entry, so added and deleted photos show up through the
   * props. Uploads report to the page that PhotoManagement passes in, not to this screen.
   */
  private renderPhotos() {
    const { leadId, value, settings, dispatch } = this.props;
    return (
      <PhotoManagement
        id={leadId}
        photosTaken={value?.photos ?? []}
        addFunction={(id, photo) => dispatch(addLeadPhoto(id, photo))}
        deleteFunction={(id, photo) => dispatch(discardLeadPhoto(id, photo))}
        uploadFunction={(photos, page) => dispatch(fetchSendLeadPhotos(settings, leadId, photos, page))}
        comp={this}
      />
    );
  }

  override render() {
    const { leadId, lead, types, kinds, sectors, settings, appColor } = this.props;
    // Returns the photo page in place of the whole screen, popups included. The component stays
    // mounted, so the route it found is still there afterwards.
    if (this.state.redirectToPhotos) return this.renderPhotos();
    // Stays undefined without a lead; the contact block further down also wants a last name or a
    // phone number.
    const contact = lead && contactOf(lead);
    return (
      <Page id="detailLeadPage">
        <Header>
          <BackButtonEvent href="/leads" />
          <Message id="lead.detailsHeader" as="h1" className="header-title" />
        </Header>
        <Content>
          {settings.canAccessBrevalisMap && hasPlace(lead) && <LeadMapPreview leadId={leadId} route={this.state} />}
          <PlaceAddress
            name={lead?.name || lead?.leadId}
            location={placeOfLead(lead ?? {})}
            canAccessExternalApp={settings.canAccessExternalApp}
          />
          <PlaceWay {...this.state.computeRoute} />
          {(contact?.lastName || contact?.cellularPhone) && (
            <ContactBlock
              firstName={contact.firstName}
              lastName={contact.lastName}
              phone={contact.cellularPhone}
              email={contact.workEmail}
              iconColor={appColor}
            />
          )}
          <BlockDivider />
          <LeadCategoryBlock title="leads.typeLabel" id={lead?.type} categories={types} />
          <LeadCategoryBlock title="leads.kindLabel" id={lead?.kind} categories={kinds} />
          <LeadSector
            id={lead?.sectorId}
            sectors={sectors}
            onEdit={settings.canEditLeadSector ? this.openSectors : undefined}
          />
          {this.renderActions()}
          {this.renderPopups()}
          {this.createNotif()}
        </Content>
      </Page>
    );
  }
}

/**
 * The spread makes a new object at every call, which connect would take for a changed prop. It is
 * therefore wrapped in steady instead of being written straight into the props.
 */
const selectLeadDetailsSettingsFromState = steady((state: RootState) => ({
  ...placeSettings(state),
  canRemoveLead: state.settings.canRemoveLead,
  canEditLeadSector: state.settings.canEditLeadSector,
}));

/**
 * Shared by the three category lists, so that a missing one is the same array each time and causes
 * no new draw.
 */
const none: readonly LeadCategory[] = [];

/**
 * The entry is read behind Object.hasOwn because the ids are keys of a plain object: an id such as
 * "constructor" would otherwise find an inherited member and pass for a stored entry.
 */
const leadsStateToPropsDetails = (state: RootState, { leadId }: { leadId: string }) => ({
  lead: leadOf(state.leads, leadId),
  value: Object.hasOwn(state.leads.value, leadId) ? state.leads.value[leadId] : undefined,
  types: state.leads.types ?? none,
  kinds: state.leads.kinds ?? none,
  sectors: state.leads.sectors ?? none,
  settings: selectLeadDetailsSettingsFromState(state),
  isSessionNotFound: state.app.isSessionNotFound,
  appColor: state.app.appColor,
});

export const ReduxLeadDetailsView = connect(leadsStateToPropsDetails)(LeadDetailsView);
