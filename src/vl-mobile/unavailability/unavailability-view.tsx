export {
  ReduxUnavailabilitiesListView,
  UnavailabilitiesListView,
  UnavailabilitiesListView as default,
  UnavListView,
} from "./unavailabilities-list";
export { ReduxUnavalaibilitiesDetailsView, UnavailabilitiesDetailsView } from "./unavailability-details";
