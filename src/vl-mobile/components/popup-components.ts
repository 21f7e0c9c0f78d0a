export * from "./alert-popups";
export { PopupFilter, PopupFilterLead, PopupRadioFilter, PopupSort } from "./choice-popups";
export { ConfirmPopup, ConfirmPopupAvatar } from "./confirm-popups";
export * from "./date-fields";
export * from "./menu-popups";
export { PopupButton, type PopupButtonConfig, PopupButtons, returnBtnParameters } from "./popup-frame";
export * from "./scan-popup";
export * from "./scheduling-inputs";
export * from "./time-fields";
