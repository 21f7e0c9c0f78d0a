/*
 * Shows one colleague, put together from two sources that are looked up by the same id: the last
 * search gives the place and the way, the settings give the contact data. Either may be missing,
 * and the page then leaves out the parts that depend on it. A contact whom the search has not
 * found still gets the contact button, but no tile and no navigation.
 */
import { connect } from "react-redux";
import { BackButton, Content, Header, Page } from "../../components/base-components";
import { ItemColleague } from "../../components/list-components";
import { ContactButton } from "../../contact/contact-widgets";
import { AccessMapNavigation } from "../../map/map-buttons";
import type { ResourceLocation } from "../../store/map-types";
import { isSameId } from "../../store/same-id";
import type { CoWorker, ServerConfiguration } from "../../store/settings-types";
import type { RootState } from "../../store/state";
import { steady } from "../../store/steady";
import { describeColleague } from "../colleague-records";

interface ColleagueDetailProps {
  /** Where the colleague is, as far as the last search has found it. */
  mapCollegue?: ResourceLocation;
  /**
   * Comes from the co-workers in the settings, so it does not depend on a search.
   */
  contact?: CoWorker;
  settings: Pick<ServerConfiguration, "canAccessBrevalisMap" | "canAccessExternalApp">;
  serverUrl: string;
}

/** One colleague: how far away, how to be reached, and the ways there. */
export function ColleagueDetail({ mapCollegue, contact, settings, serverUrl }: ColleagueDetailProps) {
  // The empty object lets both names be undefined when the search has no such colleague, and the
  // navigation is then left out.
  const { resource, location } = mapCollegue ?? {};
  return (
    <Page id="colleagueDetailPage">
      <Header>
        <BackButton />
        {resource && location && (
          <AccessMapNavigation
            id={resource.id}
            path="/colleagueMap/"
            latitude={location.lat}
            longitude={location.lon}
            settings={settings}
          />
        )}
      </Header>
      <Content>
        {mapCollegue && (
          <ItemColleague {...describeColleague(mapCollegue, { serverUrl, coWorkers: contact ? [contact] : [] })} />
        )}
        {contact && <ContactButton {...contact} />}
      </Content>
    </Page>
  );
}

/**
 * The inner function makes a new object at each call, and connect compares props by identity. The
 * selector therefore goes through steady and is created once, outside the component.
 */
const selectMapSettings = steady(({ settings }: RootState) => ({
  canAccessBrevalisMap: settings.canAccessBrevalisMap,
  canAccessExternalApp: settings.canAccessExternalApp,
}));

/**
 * The id comes as a string from outside the store, so it is compared by isSameId and not by ===.
 */
const mapCollegue = (state: RootState, { id }: { id: string }) => ({
  mapCollegue: state.map.workers.find(({ resource }) => isSameId(resource.id, id)),
  contact: state.settings.coWorkersList?.find((one) => isSameId(one.id, id)),
  settings: selectMapSettings(state),
  serverUrl: state.login.serverUrl,
});

export const ReduxColleagueDetail = connect(mapCollegue)(ColleagueDetail);
