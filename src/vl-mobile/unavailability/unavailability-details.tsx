/*
 * Draws the detail page of one planning record, found in the store by the eventId that the parent
 * passes. The record's type steers the page: it picks the title, the map button in the header and
 * the fields below the times. The connected component supplies the record and the screen settings.
 * A missing record is replaced by an empty one, so the page still renders.
 */
import { Message } from "bv-react-utils/intl";
import { PureComponent } from "react";
import { connect } from "react-redux";
import {
  AddressLines,
  BackButton,
  BlockDivider,
  Content,
  FieldDetailsInfo,
  getFormattedDateTime,
  Header,
  Page,
} from "../components/base-components";
import { showCreateDurationLabel } from "../components/list-components";
import { AccessMap, AccessMapNavigation } from "../map/map-buttons";
import { recordAt } from "../store/event-records";
import type { EventRecord } from "../store/event-types";
import type { SettingsState } from "../store/settings-types";
import { screenSettings } from "../store/settings-values";
import type { RootState } from "../store/state";

const titles: Readonly<Record<string, string>> = { BREAK: "appli.apptBreak", REST: "appli.apptRest" };

/**
 * A route carries its own label as title. Other types go through the table, so BREAK gives
 * "appli.apptBreak", and a type that the table lacks, or no type at all, gets the general title.
 */
const titleOf = ({ type = "", label }: Partial<EventRecord>) =>
  type === "ROUTE" ? label : (titles[type] ?? "appli.apptUnavailability");

interface DetailsProps {
  /** Absent when the planning has no such record. */
  unavl?: Partial<EventRecord>;
  settings: Partial<SettingsState>;
}

/** What the planning holds beside appointments: an absence, a break, a rest, or the way to an appointment. */
export class UnavailabilitiesDetailsView extends PureComponent<DetailsProps> {
  /**
   * Read from the props at construction and held for the life of the instance.
   */
  private readonly titlePage = titleOf(this.props.unavl ?? {});

  /**
   * An absence links to the map by its id alone, while a rest also hands over its coordinates.
   * Other types, routes and breaks among them, have no button.
   */
  private renderMapButtons() {
    const { unavl = {}, settings } = this.props;
    const { id = "", type, location } = unavl;
    if (type === "UNAVAILABILITY") return <AccessMap id={id} settings={settings} />;
    if (type !== "REST") return null;
    return (
      <AccessMapNavigation
        id={id}
        path="/map/"
        latitude={location?.lat}
        longitude={location?.lon}
        settings={settings}
      />
    );
  }

  private renderTimes() {
    const { unavl = {}, settings } = this.props;
    const { start, end } = unavl;
    // Only an explicit false replaces the two times by the duration; a setting that is still
    // undefined shows them.
    if (settings.displayTimetableInformations === false)
      return <FieldDetailsInfo label="task.showDurationLabel" value={showCreateDurationLabel(start, end)} />;
    // An empty date is returned as it is, so a missing moment does not appear as a lone dash.
    const write = (moment?: string) => {
      const { date, time } = getFormattedDateTime(moment, settings.timeFormat);
      return date && `${date} - ${time}`;
    };
    return (
      <>
        <FieldDetailsInfo label="unavailabilities.startTime" value={write(start)} />
        <FieldDetailsInfo label="unavailabilities.endTime" value={write(end)} />
      </>
    );
  }

  /**
   * A record without a type is treated like an absence and shows both the type line and the
   * address. A break has no address, and a route calls it the destination and leaves out the
   * description.
   */
  private renderContent() {
    const { type, unavailabilityType, location = {}, description } = this.props.unavl ?? {};
    const isRoute = type === "ROUTE";
    return (
      <>
        {!["REST", "BREAK", "ROUTE"].includes(type ?? "") && (
          <FieldDetailsInfo label="unavailabilities.typeLabel" value={unavailabilityType} />
        )}
        {type !== "BREAK" && (
          <FieldDetailsInfo label={isRoute ? "unavailabilities.destination" : "unavailabilities.address"}>
            <AddressLines {...location} />
          </FieldDetailsInfo>
        )}
        {!isRoute && description && <FieldDetailsInfo label="unavailabilities.description" value={description} />}
      </>
    );
  }

  override render() {
    return (
      <Page id="unavlDetailPage">
        <Header>
          <BackButton />
          <Message id={this.titlePage} as="h1" className="header-title" />
          {this.renderMapButtons()}
        </Header>
        <Content>
          <Message id="task.labelInfos" as="h2" className="title-bloc-detail-page" />
          <BlockDivider />
          {this.renderTimes()}
          {this.renderContent()}
        </Content>
      </Page>
    );
  }
}

const mapStateToPropsDetails = (state: RootState, { eventId }: { eventId: string }) => ({
  unavl: recordAt(state.events, eventId),
  settings: screenSettings(state),
});

export const ReduxUnavalaibilitiesDetailsView = connect(mapStateToPropsDetails)(UnavailabilitiesDetailsView);
