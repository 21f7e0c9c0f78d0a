/*
 * Ties the path patterns of the application to the screens they show. The parameters that a
 * pattern takes from the path arrive as `params`, and small wrappers turn them into the properties
 * that a screen asks for, with a default where the path may lack them. They are text out of the
 * address, so wrappers narrow a form type to the values that the screen knows. The map screens
 * come through dynamic imports, the others with this module. The wrappers and the table are built
 * once, when the module loads, which keeps each component the same from one drawing to the next.
 */
import type { FunctionComponent } from "react";
import { ReduxColleagueView } from "../colleague/colleague-list";
import { ReduxColleagueDetail } from "../colleague/component/colleagueDetail";
import { ReduxMessageDetailsView, ReduxMessageListView, ReduxNewMessageView } from "../colleague/message-view";
import { ReduxLocationInfoView, ReduxPrivateModeInfoView } from "../components/information-components";
import { lateScreen } from "../components/late";
import type { ScreenProps } from "../components/screen-props";
import { ReduxContactDetailsView, ReduxContactsListView } from "../contact/contact-view";
import { ReduxDetailsEventNewView } from "../event/event-new-view";
import { ReduxDetailsEventView } from "../event/event-view";
import { ReduxPhotosEventView } from "../event/photo-view";
import { ReduxHomeView } from "../home/home-view";
import { ReduxHoursDetailsView, ReduxHoursView, ReduxHoursWeekTypeView } from "../hours/hours-view";
import { findAllLeads } from "../leads/leads-actions";
import { ReduxAskLeadView, ReduxLeadDetailsView, ReduxLeadsListView } from "../leads/leads-view";
import { trackPresentWorker } from "../login/login-actions";
import { ReduxLoginView } from "../login/login-view";
import { ReduxPlanningView } from "../planning/planning-view";
import { ReduxScanItemDetails } from "../scan/parcel-info-view";
import { ReduxScanView } from "../scan/scan-view";
import {
  ReduxDataItemsValidationView,
  ReduxLeadManualSchedulingView,
  ReduxLeadOptimSchedulingView,
  ReduxManualReSchedulingView,
  ReduxManualSchedulingView,
  ReduxOptimReSchedulingView,
  ReduxOptimSchedulingView,
  ReduxResultsOptimSchedulingView,
} from "../scheduling/scheduling-appt-view";
import { ReduxAskUnavView } from "../scheduling/scheduling-unav-view";
import { ReduxDiagnosticView } from "../settings/diagnostic-view";
import LicenceView from "../settings/licence-view";
import PrivacyView from "../settings/privacy-policy-view";
import { ReduxSettingsView } from "../settings/settings-view";
import { ReduxSiteDetailsView, ReduxSitesListView } from "../site/site-view";
import { ReduxUnavailabilitiesListView, ReduxUnavalaibilitiesDetailsView } from "../unavailability/unavailability-view";
import { photoKind } from "./photo-kinds";

export interface RouteEntry {
  /**
   * Written for `matchPath`, which compares whole segments: "/event/:id*" does not take
   * "/eventNewPage/7". The starred parameter takes the rest, slashes included, and may be missing:
   * "/event/a/b" gives the id "a/b", and "/event" gives none.
   */
  path: string;
  /** A connected screen, or a function; a class alone would have to take every property. */
  Component: FunctionComponent<ScreenProps>;
}

/**
 * Both parameters are in the key, since the same id may occur under two kinds: "/photoPage/lead/7"
 * gives "lead 7" and "/photoPage/site/7" gives "site 7". A type that `photoKind` does not know
 * shows the photos of an appointment.
 */
const MyPhotos = ({ params: { type = "", id = "" } }: ScreenProps) => (
  <ReduxPhotosEventView key={`${type} ${id}`} kind={photoKind(type)} id={id} />
);

/** A screen of the record that the path names. */
const ofRecord = (Screen: FunctionComponent<{ eventId: string }>) =>
  function OfRecord({ params: { id = "" } }: ScreenProps) {
    // React drops the old screen with its state when the key changes; with the same key it would
    // keep the state of the former record. `ofRecord` is called while the table is built, not
    // while drawing, as each call makes a new component type, which React would mount afresh.
    return <Screen key={id} eventId={id} />;
  };

/**
 * Anything but "lead" counts as "site", "rePlan" included. The `event` part of the path is not
 * handed on.
 */
const MyValidationOptimForm = ({ params: { formType } }: ScreenProps) => (
  <ReduxDataItemsValidationView formType={formType === "lead" ? "lead" : "site"} />
);

/**
 * Knows one form type more than the validation above: "/OptimizedMissionResult/rePlan" keeps
 * "rePlan", while a path without a type falls to "site".
 */
const MyOptimResultsView = ({ params: { formType } }: ScreenProps) => (
  <ReduxResultsOptimSchedulingView formType={formType === "lead" || formType === "rePlan" ? formType : "site"} />
);

/**
 * Neither parameter of this route has a star, so both segments must be there:
 * "/newMessage/create/new" is drawn with the key "create new", and "/newMessage/create" matches no
 * pattern of the table.
 */
const MyNewMessage = ({ params: { type = "", messageId = "" } }: ScreenProps) => (
  <ReduxNewMessageView key={`${type} ${messageId}`} type={type} messageId={messageId} />
);

/**
 * The import sits inside a function, so the map's module can be loaded apart from the rest; a
 * plain import of it at the top would pull it into the start of the application. The function
 * picks the connected screen out of the module by its name.
 */
const DayMap = lateScreen(async () => (await import("../map/map-view")).ReduxMapView);
const ColleaguesMap = lateScreen(async () => (await import("../colleague/colleague-view")).ReduxColleaguesMapView);
const ColleagueMap = lateScreen(async () => (await import("../map/component/colleagueMapView")).ReduxColleagueMapView);
const ColleagueSearchMap = lateScreen(
  async () => (await import("../map/component/findColleagueForLead")).ReduxColleagueSearchMapView,
);
const LeadMap = lateScreen(async () => (await import("../map/component/leadMapView")).ReduxLeadMapView);

/**
 * The search type belongs to the key as well as the id, so that another kind of search for the
 * same record starts with a screen of its own.
 */
const MyColleagueSearch = ({ params: { searchType = "", id = "" } }: ScreenProps) => (
  <ColleagueSearchMap key={`${searchType} ${id}`} colleagueSearchType={searchType} id={id} />
);

/**
 * Which screen a path shows, one line for each. Where a path names a record, a small wrapper hands its id over and keys
 * the screen by it: another record then gets a screen of its own. A screen that needs the map library is a `lateScreen`.
 */
export const routes: readonly RouteEntry[] = [
  { path: "/", Component: ReduxLoginView },
  { path: "/home", Component: ReduxHomeView },
  { path: "/planning", Component: ReduxPlanningView },
  { path: "/eventNewPage/:id*", Component: ReduxDetailsEventNewView },
  { path: "/nextEventPage/:id*", Component: ReduxDetailsEventNewView },
  { path: "/event/:id*", Component: ReduxDetailsEventView },
  { path: "/settings", Component: ReduxSettingsView },
  { path: "/licence", Component: LicenceView },
  { path: "/privacy", Component: PrivacyView },
  { path: "/diagnostic", Component: () => <ReduxDiagnosticView /> },
  { path: "/locationInfo", Component: () => <ReduxLocationInfoView trackWorker={trackPresentWorker} /> },
  { path: "/privateModeInfo", Component: () => <ReduxPrivateModeInfoView /> },
  { path: "/contacts", Component: ({ onClickMenu }) => <ReduxContactsListView onClickMenu={onClickMenu} /> },
  { path: "/contact/:id*", Component: ({ params: { id = "" } }) => <ReduxContactDetailsView key={id} eventId={id} /> },
  { path: "/map/:id*", Component: ({ params: { id = "" } }) => <DayMap key={id} eventId={id} /> },
  { path: "/colleaguesMap", Component: ({ onClickMenu }) => <ColleaguesMap onClickMenu={onClickMenu} /> },
  {
    path: "/colleagueMap/:colleagueId*",
    // The name taken from `params` must be the one in the pattern, here `colleagueId`. With
    // another name the value would be undefined, and the screen would get the default "" without
    // any error.
    Component: ({ params: { colleagueId = "" } }) => <ColleagueMap key={colleagueId} colleagueId={colleagueId} />,
  },
  { path: "/findColleagueMap/:searchType/:id*", Component: MyColleagueSearch },
  {
    path: "/leadMap/:id*",
    // The map gets the action that finds the leads as a property. It is the same function at each
    // drawing, so it does not count as a changed property.
    Component: ({ params: { id = "" } }) => <LeadMap key={id} leadId={id} findLeads={findAllLeads} />,
  },
  { path: "/manual/:id*", Component: ofRecord(ReduxManualSchedulingView) },
  { path: "/optim/:id*", Component: ofRecord(ReduxOptimSchedulingView) },
  { path: "/reManual/:id*", Component: ofRecord(ReduxManualReSchedulingView) },
  { path: "/reOptim/:id*", Component: ofRecord(ReduxOptimReSchedulingView) },
  {
    path: "/leadManual/:id*",
    // Not `ofRecord`, which hands the id over as `eventId`: the screens for leads take it as
    // `leadId`.
    Component: ({ params: { id = "" } }) => <ReduxLeadManualSchedulingView key={id} leadId={id} />,
  },
  {
    path: "/leadOptim/:id*",
    Component: ({ params: { id = "" } }) => <ReduxLeadOptimSchedulingView key={id} leadId={id} />,
  },
  { path: "/validation/:formType/:event*", Component: MyValidationOptimForm },
  { path: "/OptimizedMissionResult/:formType*", Component: MyOptimResultsView },
  { path: "/sites", Component: ({ onClickMenu }) => <ReduxSitesListView onClickMenu={onClickMenu} /> },
  { path: "/site/:id*", Component: ofRecord(ReduxSiteDetailsView) },
  { path: "/leads", Component: ({ onClickMenu }) => <ReduxLeadsListView onClickMenu={onClickMenu} /> },
  { path: "/newLead", Component: () => <ReduxAskLeadView /> },
  { path: "/lead/:id*", Component: ({ params: { id = "" } }) => <ReduxLeadDetailsView key={id} leadId={id} /> },
  { path: "/hours", Component: () => <ReduxHoursView /> },
  { path: "/hour/:id*", Component: ({ params: { id = "" } }) => <ReduxHoursDetailsView key={id} eventId={id} /> },
  { path: "/weekType", Component: () => <ReduxHoursWeekTypeView /> },
  { path: "/unavailabilities", Component: () => <ReduxUnavailabilitiesListView /> },
  {
    path: "/unavailability/:id*",
    Component: ({ params: { id = "" } }) => <ReduxUnavalaibilitiesDetailsView key={id} eventId={id} />,
  },
  {
    path: "/newUnavailability/:type*",
    // The parameter is a type and not a record's id; as the key it makes a change of type start
    // with a fresh screen.
    Component: ({ params: { type = "" } }) => <ReduxAskUnavView key={type} type={type} />,
  },
  { path: "/messageList", Component: ({ onClickMenu }) => <ReduxMessageListView onClickMenu={onClickMenu} /> },
  {
    path: "/messageDetails/:messageId*",
    Component: ({ params: { messageId = "" } }) => <ReduxMessageDetailsView key={messageId} messageId={messageId} />,
  },
  { path: "/newMessage/:type/:messageId", Component: MyNewMessage },
  { path: "/colleagues", Component: () => <ReduxColleagueView /> },
  { path: "/colleague/:id*", Component: ({ params: { id = "" } }) => <ReduxColleagueDetail key={id} id={id} /> },
  { path: "/photoPage/:type/:id*", Component: MyPhotos },
  {
    path: "/scans/:tab*",
    // `tab` has no default: "/scans" hands over undefined, which leaves the choice to the screen.
    // React takes an undefined key for none, so going from "/scans" to "/scans/Fulfillment" still
    // mounts a new screen.
    Component: ({ params: { tab }, onClickMenu }) => <ReduxScanView key={tab} tab={tab} onClickMenu={onClickMenu} />,
  },
  {
    path: "/scanDetails/:itemName*",
    // The star matters here, for a scanned code may hold a slash. `writeAddress` leaves the slash
    // of "a/b" as it is, `matchPath` sees two segments, and the star joins them to "a/b" again; a
    // plain `:itemName` would not match.
    Component: ({ params: { itemName = "" } }) => <ReduxScanItemDetails key={itemName} itemName={itemName} />,
  },
];
