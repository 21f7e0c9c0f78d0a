export { fetchSendAlertMessage } from "../components/sos-sending";
export * from "../store/app-slice";
