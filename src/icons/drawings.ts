import {
  mdiAccount,
  mdiAccountAlert,
  mdiAccountArrowLeft,
  mdiAccountArrowRight,
  mdiAccountCircle,
  mdiAccountMultiple,
  mdiAccountOff,
  mdiAlert,
  mdiAlertCircle,
  mdiArrowAll,
  mdiArrowExpand,
  mdiArrowExpandAll,
  mdiArrowLeftBold,
  mdiArrowRightBold,
  mdiBarcode,
  mdiBarcodeScan,
  mdiBasket,
  mdiCalendar,
  mdiCalendarCheck,
  mdiCalendarEdit,
  mdiCalendarRange,
  mdiCalendarRemove,
  mdiCalendarText,
  mdiCamera,
  mdiCancel,
  mdiCar,
  mdiCardAccountDetails,
  mdiCheck,
  mdiCheckboxBlankCircleOutline,
  mdiCheckboxMarkedCircleOutline,
  mdiCheckboxMultipleMarked,
  mdiCheckCircle,
  mdiChevronLeft,
  mdiChevronRight,
  mdiClock,
  mdiClose,
  mdiCloseCircle,
  mdiCogOutline,
  mdiContentSave,
  mdiCrosshairs,
  mdiCrosshairsGps,
  mdiDelete,
  mdiDotsVertical,
  mdiDraw,
  mdiEmail,
  mdiEmailMarkAsUnread,
  mdiEmailOpen,
  mdiEmailOutline,
  mdiExclamation,
  mdiFilter,
  mdiFilterVariant,
  mdiFlag,
  mdiFolderMultipleImage,
  mdiFormatListBulleted,
  mdiHammerWrench,
  mdiHistory,
  mdiHome,
  mdiHomeExportOutline,
  mdiHomeImportOutline,
  mdiIncognito,
  mdiIncognitoCircle,
  mdiInformation,
  mdiInformationOutline,
  mdiKeyboardOutline,
  mdiLink,
  mdiLogout,
  mdiMagnify,
  mdiMap,
  mdiMapMarker,
  mdiMapMarkerOff,
  mdiMapMarkerPlus,
  mdiMenu,
  mdiMenuDown,
  mdiMenuRight,
  mdiMessageProcessing,
  mdiMessageTextOutline,
  mdiMinus,
  mdiMinusCircleOutline,
  mdiNavigation,
  mdiOpenInNew,
  mdiPackageVariantClosed,
  mdiPause,
  mdiPencil,
  mdiPhone,
  mdiPhoneOutline,
  mdiPlay,
  mdiPlayCircleOutline,
  mdiPlus,
  mdiPlusCircleOutline,
  mdiRefresh,
  mdiReplay,
  mdiReply,
  mdiSend,
  mdiSortAlphabeticalVariant,
  mdiStar,
  mdiStarOutline,
  mdiTextBox,
  mdiToolbox,
  mdiTooltipAccount,
  mdiUndo,
  mdiVideo,
  mdiVideoOutline,
  mdiViewDashboardOutline,
} from "@mdi/js";

/** One SVG path of an icon: each field is an attribute of the path element. */
export type IconPath = { d: string; [attribute: string]: string };
/**
 * A list, so that an icon can consist of several path elements with attributes of their own.
 * Readonly stops code from adding or replacing elements, but the fields of an IconPath stay
 * writable: a change to one would show wherever the same icon is used.
 */
export type PathList = readonly IconPath[];

/**
 * Wraps one path string as a list of one element without further attributes: paths("M0 0h4") gives
 * [{ d: "M0 0h4" }]. It must stand above the icons, because constants are set from top to bottom
 * and an earlier call would throw. It is not exported, since an exported helper would become a key
 * of Icons and pass as an icon name.
 */
const paths = (d: string): PathList => [{ d }];

/**
 * Keep to small letters and underscores in these names: the search in bv-base.test.ts reads the
 * values of icon properties with [a-z_]+ and would pass over a name that holds a digit or a
 * capital.
 */
export const account = paths(mdiAccount);
export const account_alert = paths(mdiAccountAlert);
export const account_arrow_left = paths(mdiAccountArrowLeft);
export const account_arrow_right = paths(mdiAccountArrowRight);
/**
 * The words stand in another order than in the library's name, so a search for one does not find
 * the other.
 */
export const account_card_details = paths(mdiCardAccountDetails);
export const account_circle = paths(mdiAccountCircle);
export const account_multiple = paths(mdiAccountMultiple);
export const account_off = paths(mdiAccountOff);
export const alert = paths(mdiAlert);
export const alert_circle = paths(mdiAlertCircle);
export const arrow_expand = paths(mdiArrowExpand);
export const arrow_left_bold = paths(mdiArrowLeftBold);
export const arrow_right_bold = paths(mdiArrowRightBold);
export const barcode = paths(mdiBarcode);
export const barcode_scan = paths(mdiBarcodeScan);
export const basket = paths(mdiBasket);
export const calendar = paths(mdiCalendar);
export const calendar_check = paths(mdiCalendarCheck);
export const calendar_edit = paths(mdiCalendarEdit);
export const calendar_range = paths(mdiCalendarRange);
export const calendar_remove = paths(mdiCalendarRemove);
export const calendar_text = paths(mdiCalendarText);
export const camera = paths(mdiCamera);
export const cancel = paths(mdiCancel);
export const car = paths(mdiCar);
export const check = paths(mdiCheck);
export const check_circle = paths(mdiCheckCircle);
export const checkbox_blank_circle_outline = paths(mdiCheckboxBlankCircleOutline);
export const checkbox_marked_circle_outline = paths(mdiCheckboxMarkedCircleOutline);
export const checkbox_multiple_marked = paths(mdiCheckboxMultipleMarked);
export const chevron_left = paths(mdiChevronLeft);
export const chevron_right = paths(mdiChevronRight);
export const clock = paths(mdiClock);
export const close = paths(mdiClose);
export const close_circle = paths(mdiCloseCircle);
export const content_save = paths(mdiContentSave);
export const crosshairs = paths(mdiCrosshairs);
export const crosshairs_gps = paths(mdiCrosshairsGps);
/**
 * "delete" is a reserved word and cannot name a constant, hence the suffix; callers must ask for
 * "delete_icon".
 */
export const delete_icon = paths(mdiDelete);
export const dots_vertical = paths(mdiDotsVertical);
/**
 * The name tells the use, not the picture: it draws the library's arrow-all icon.
 */
export const drag_polygon = paths(mdiArrowAll);
export const draw = paths(mdiDraw);
export const email = paths(mdiEmail);
export const email_mark_as_unread = paths(mdiEmailMarkAsUnread);
export const email_open = paths(mdiEmailOpen);
export const email_outline = paths(mdiEmailOutline);
export const exclamation = paths(mdiExclamation);
/**
 * Draws the library's text box; callers know it by this name only.
 */
export const file_document_box = paths(mdiTextBox);
export const filter = paths(mdiFilter);
export const filter_variant = paths(mdiFilterVariant);
export const flag = paths(mdiFlag);
export const folder_multiple_image = paths(mdiFolderMultipleImage);
export const format_list_bulleted = paths(mdiFormatListBulleted);
export const hammer_wrench = paths(mdiHammerWrench);
export const history = paths(mdiHistory);
export const home = paths(mdiHome);
export const incognito = paths(mdiIncognito);
export const incognito_circle = paths(mdiIncognitoCircle);
export const information = paths(mdiInformation);
export const information_outline = paths(mdiInformationOutline);
export const keyboard_outline = paths(mdiKeyboardOutline);
export const link = paths(mdiLink);
/**
 * The one icon whose path does not come from the library. It has two closed shapes: a V from x 1.5
 * to 22.5 and, above its notch, a circle of radius 3.25 around (12, 5.75), made of two half arcs.
 * Both stay within the square of 24 units that the library's icons use, so it scales like its
 * neighbours.
 */
export const logo_velmora = paths(
  "M1.5 6h5L12 16.2 17.5 6h5L14 21.5h-4zM12 2.5a3.25 3.25 0 1 1 0 6.5 3.25 3.25 0 0 1 0-6.5z",
);
export const logout = paths(mdiLogout);
export const magnify = paths(mdiMagnify);
export const map = paths(mdiMap);
export const map_marker = paths(mdiMapMarker);
export const map_marker_off = paths(mdiMapMarkerOff);
export const map_marker_plus = paths(mdiMapMarkerPlus);
export const menu = paths(mdiMenu);
export const menu_down = paths(mdiMenuDown);
export const menu_right = paths(mdiMenuRight);
export const message_processing = paths(mdiMessageProcessing);
export const message_text_outline = paths(mdiMessageTextOutline);
export const minus = paths(mdiMinus);
export const minus_circle_outline = paths(mdiMinusCircleOutline);
export const navigation = paths(mdiNavigation);
/**
 * Draws "open in new". Like close and history above, the name hides a browser global inside this
 * module, so a bare open() here would mean the icon.
 */
export const open = paths(mdiOpenInNew);
export const package_variant_closed = paths(mdiPackageVariantClosed);
export const pause = paths(mdiPause);
export const pencil = paths(mdiPencil);
export const phone = paths(mdiPhone);
export const phone_outline = paths(mdiPhoneOutline);
export const play = paths(mdiPlay);
export const play_circle_outline = paths(mdiPlayCircleOutline);
export const plus = paths(mdiPlus);
export const plus_circle_outline = paths(mdiPlusCircleOutline);
export const refresh = paths(mdiRefresh);
export const replay = paths(mdiReplay);
export const reply = paths(mdiReply);
export const send = paths(mdiSend);
export const settings_outline = paths(mdiCogOutline);

export const sort_alphabetical = paths(mdiSortAlphabeticalVariant);
export const star = paths(mdiStar);
/**
 * Draws the library's star outline; "star_outline" is not a key of Icons.
 */
export const star_border = paths(mdiStarOutline);
export const toolbox = paths(mdiToolbox);
export const tooltip_account = paths(mdiTooltipAccount);
export const undo = paths(mdiUndo);
export const video = paths(mdiVideo);
export const video_outline = paths(mdiVideoOutline);
export const view_dashboard_outline = paths(mdiViewDashboardOutline);
/**
 * Pickup is the house with the export arrow and return the one with the import arrow; swapping the
 * two would still compile.
 */
export const warehouse_pickup = paths(mdiHomeExportOutline);
export const warehouse_return = paths(mdiHomeImportOutline);
/**
 * Draws the arrows of "expand all", while arrow_expand above draws the library's plain "expand".
 */
export const zoom_out_map = paths(mdiArrowExpandAll);
