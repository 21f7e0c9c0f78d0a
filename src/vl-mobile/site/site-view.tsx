/** The screens of the customers' sites. */
export { ReduxSiteDetailsView, SiteDetailsView } from "./site-details";
export { ReduxSitesListView, SitesListView } from "./sites-list";
