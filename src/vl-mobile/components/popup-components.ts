// The login screen and the application around it import from the files themselves: this door brings the date and time
// pickers into the start.
export * from "./alert-popups";
export { PopupFilter, PopupFilterLead, PopupRadioFilter, PopupSort } from "./choice-popups";
export { ConfirmPopup, ConfirmPopupAvatar } from "./confirm-popups";
export * from "./date-fields";
export * from "./menu-popups";
export { PopupButton, PopupButtons, returnBtnParameters, wholeRow } from "./popup-frame";
export { ConfirmPopupSA } from "./proposals-popup";
export * from "./scan-popup";
export * from "./scheduling-inputs";
export { PopupSOSMessage } from "./sos-popup";
export * from "./time-fields";
