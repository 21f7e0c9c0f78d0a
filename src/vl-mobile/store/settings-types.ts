import type { BackgroundFix, BackgroundUpload } from "phone/bridge";
import type { ReplyList } from "./list-of";

/** A date as records hold it over time; `readDateValue` reads every form. */
export type DateValue = Date | string | number;

/** What the server may grant or switch on; absent counts as not granted where a screen says nothing else. */
type Right =
  | "canAcceptAllDayMissions"
  | "canAcceptMissions"
  | "canAccessBrevalisMap"
  | "canAccessExternalApp"
  | "canAddDetail"
  | "canAddLead"
  | "canAddMissionsPhotos"
  | "canAddProduct"
  | "canAddStatusTask"
  | "canAddSupply"
  | "canAskImmediateMissionsAround"
  | "canAskMissions"
  | "canAskMultiTasksMissions"
  | "canAskOptimizedMissions"
  | "canAskUnavailabilities"
  | "canContactCoWorkers"
  | "canDeclareDaysBeginEnd"
  | "canDeclareWorkingHours"
  | "canEditLeadSector"
  | "canFillClientReport"
  | "canGetEventsOnlyIfChanges"
  | "canGiveUpMissions"
  | "canHandleLeads"
  | "canHandleLeadsKinds"
  | "canHandleLeadsTypes"
  | "canHandleMessages"
  | "canHandleProducts"
  | "canHandleSectors"
  | "canHandleStatusTasks"
  | "canHandleSupplies"
  | "canModifyRealizationTimes"
  | "canRejectAllDayMissions"
  | "canRejectMissions"
  | "canRemoveDetail"
  | "canRemoveLead"
  | "canRemoveProduct"
  | "canRemoveStatusTask"
  | "canRemoveSupply"
  | "canReplanEventOnCustomerUnavailability"
  | "canScanCodes"
  | "canSendAlertMessages"
  | "canSignMissions"
  | "canSignMissionsByWorker"
  | "canStartStopMissions"
  | "canUserChangeConfiguration"
  | "canUserDisableTracking"
  | "canViewContacts"
  | "canViewCustomerNextEventDate"
  | "canViewCustomerPreviousEventDate"
  | "canViewSites"
  | "chronologicalMissions"
  | "displayBreaks"
  | "displayFirstDailyMove"
  | "displayMoves"
  | "displayRests"
  | "displayTimetableInformations"
  | "notifyGoingToOnMissionSite"
  | "trackingEnabled"
  | "unavailabilitiesRequiresValidation";

export interface CoWorker {
  id: string;
  firstName?: string;
  lastName?: string;
  /** An absolute address, or a path on the application server. */
  avatarURL?: string;
  phone?: string;
  email?: string;
}

export interface SplashScreen {
  symbol?: string;
  symbolColor?: string;
  alertLevel?: string;
  title?: string;
  titleColor?: string;
  message?: string;
  messageColor?: string;
  caption?: string;
  closingTimeoutSec?: number;
}

export interface Alerts {
  /** `messageAdressees`: worker ids, separated by commas. */
  alertMessage?: ReplyList<{ messageAdressees?: string; messageResource?: string }>;
}

/** What the server sends with each session opening; every key may be missing. */
export interface ServerConfiguration extends Partial<Record<Right, boolean>> {
  /** The day that a demonstration runs on; outside one, the time at which the session was opened. */
  demoDate?: string;
  demoMode?: boolean;
  planningDaysDepth?: number;
  /** Minutes. */
  synchroTimeout?: number;
  timeFormat?: string;
  agendaViewTime?: "SCHEDULED" | "ANNOUNCED" | "MORNING_AFTERNOON";
  searchAroundMaxResults?: number;
  searchAroundMaxTravelTimeMinutes?: number;
  searchAroundMaxTravelDistanceKilometers?: number;
  searchAroundMaxResultsUpperLimit?: number;
  searchAroundMaxTravelTimeMinutesUpperLimit?: number;
  searchAroundMaxTravelDistanceKilometersUpperLimit?: number;
  trackingServer?: string;
  trackingServerAppKey?: string;
  trackingServerAppToken?: string;
  /** Minutes; the empty text until a server names it. */
  trackingServerTokenValidity?: number | "";
  mapServer?: string;
  mapLayerName?: string;
  mapName?: string;
  mapTabName?: string;
  splashScreen?: SplashScreen;
  alerts?: Alerts;
  coWorkersList?: CoWorker[];
  statusColors?: { statusColor?: ReplyList<{ status: string; color?: string }> };
  supportMailAddress?: string;
  locationLogMailAddress?: string;
}

/** A column of a table of report fields; its place is that of its value in a row's `values`. */
export interface DetailColumn {
  name: string;
  label?: string;
  datatype?: string;
  /** "readonly", "mandatory"; anything else can be written. */
  access?: string;
  displayType?: string;
  possibleValues?: { value?: ReplyList<string | Record<string, unknown>> };
}

/** The columns of one kind of report table. */
export interface DetailSetFields {
  kind: string;
  title?: string;
  displayMode?: string;
  fields: DetailColumn[];
}

export interface PhonePosition {
  coords: { [Name in keyof BackgroundFix["coords"]]: number | null };
  timestamp?: string | number;
  batteryLevel?: number;
  gpsStatus?: string;
}

export interface SettingsState extends ServerConfiguration {
  /** As last saved, whichever worker saved it: `isPrivateLife` tells that of one worker. */
  privateLifeMode: boolean;
  workerPrivateMode: Readonly<Record<string, { privateLifeMode: boolean }>>;
  /** The worker's own limits of searches around: kilometres, minutes, results; null or 0 when not set. */
  maxDis: number | null;
  maxTime: number | null;
  maxRes: number | null;
  /** The open session, for the screens that hand this record to their requests. */
  serverUrl: string;
  sessionId?: string;
  workerId?: string;
  userName?: string;
  /** The application's name. */
  name?: string;
  detailSetFields?: DetailSetFields[];
  hasSplashScreen: boolean;
  isNetworkAvailable: boolean;
  batteryLevel?: number;
  /** The last position that the phone recorded for the tracking server. */
  position: PhonePosition;
  trackingServer: string;
  trackingServerAppKey: string;
  trackingServerAppToken: string;
  trackingServerTokenValidity: number | "";
  deviceId: string;
  /** When the present tracking token was asked for. */
  trackingDuration: DateValue | null;
  /** HTTP statuses of the uploads of positions, the positions and their errors: the newest last. */
  bvLocationResponse: readonly number[];
  bvLocationPosStored: readonly { latitude: number; longitude: number }[];
  bvLocationPosError: readonly unknown[];
  /** The tracking server's last reply, until a map has shown it. */
  bvLocationResStored: BackgroundUpload | null;
  /** The in-app log as of its last entry. */
  getlog: string;
}
