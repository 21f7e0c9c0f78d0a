/*
 * Shows the day's appointments on the home screen: the next mission on its own, and the list of
 * today's entries. Both components work from props alone and compare them shallowly, so the
 * records must be replaced, not changed in place, for a change to be seen.
 */
import { Message } from "bv-react-utils/intl";
import { PureComponent } from "react";
import { ListViewWelcomePage, ListWelcomePage, LongList } from "../components/base-components";
import { EventItem } from "../components/list-components";
import { recordKey } from "../store/event-records";
import type { EventRecord, EventsState } from "../store/event-types";
import { countMissions, nextMission } from "../store/planning-day";
import type { HomeSettings } from "./home-selectors";

interface DayProps {
  /** Today's entries. */
  events: readonly EventRecord[];
  settings: HomeSettings;
}

export class NextAppointment extends PureComponent<DayProps & Pick<EventsState, "eventParcels">> {
  override render() {
    const { events, settings, eventParcels } = this.props;
    const next = nextMission(events);
    if (!next) return null;
    return (
      <section className="home-next">
        <Message id="appli.msgNextEvent" as="h2" />
        <ListViewWelcomePage>
          <EventItem
            key={recordKey(next)}
            event={next}
            eventParcels={eventParcels}
            settings={settings}
            canBeOpenned
            clickable
          />
        </ListViewWelcomePage>
      </section>
    );
  }
}

export class Today extends PureComponent<DayProps> {
  private isShown({ type }: EventRecord, place: number) {
    const { name, displayRests, displayBreaks } = this.props.settings;
    // `place` counts in the whole day, hidden entries included: under `pvmobile` a route shows at
    // places 0 and 1 and is hidden from place 2 on.
    if (type === "ROUTE") return name !== "pvmobile" || place < 2;
    if (type === "REST") return displayRests === true;
    // Anything but a route, a rest or a break is shown whatever the settings say.
    return type !== "BREAK" || displayBreaks === true;
  }

  override render() {
    const { events, settings } = this.props;
    // Tested before the filter: a day with nothing but hidden entries gets the heading and an
    // empty list, not this message.
    if (!events.length)
      return (
        <ListWelcomePage>
          <Message id="appli.msgNotask" as="li" className="home-no-task" />
        </ListWelcomePage>
      );
    return (
      <section>
        <h2>
          {countMissions(events)} <Message id="appli.apptMission" />
        </h2>
        <ListWelcomePage>
          <LongList>
            {events
              .filter((record, place) => this.isShown(record, place))
              .map((record) => (
                <EventItem key={recordKey(record)} event={record} settings={settings} previousPath="/home" />
              ))}
          </LongList>
        </ListWelcomePage>
      </section>
    );
  }
}
