import { Message } from "bv-react-utils/intl";
import { PureComponent } from "react";
import { ListView, LongList } from "../components/base-components";
import { EventItem } from "../components/list-components";
import { recordKey } from "../store/event-records";
import type { EventRecord, EventsState } from "../store/event-types";
import { startOrder } from "../store/planning-day";
import type { ScreenSettings } from "../store/settings-values";

interface PlanningRowsProps {
  records: readonly EventRecord[];
  /** Today or on the shown day. */
  hasAnEventStarted: boolean;
  settings: ScreenSettings;
  eventParcels: EventsState["eventParcels"];
}

/** The entries of a day, each a link to its own screen. */
export class PlanningRows extends PureComponent<PlanningRowsProps> {
  private isHidden({ type }: EventRecord) {
    const { displayRests, displayBreaks } = this.props.settings;
    return (type === "REST" && displayRests === false) || (type === "BREAK" && displayBreaks === false);
  }

  override render() {
    const { records, hasAnEventStarted, settings, eventParcels } = this.props;
    if (!records.length) return <Message id="appli.msgNotask" as="p" className="planning-empty" />;
    const mayStart = startOrder(records, hasAnEventStarted, settings.chronologicalMissions);
    return (
      <ListView>
        <LongList>
          {records.map(
            (record, place) =>
              !this.isHidden(record) && (
                <EventItem
                  key={recordKey(record)}
                  event={record}
                  eventParcels={eventParcels}
                  settings={settings}
                  canBeOpenned={mayStart[place]}
                  previousPath="/planning"
                  clickable
                />
              ),
          )}
        </LongList>
      </ListView>
    );
  }
}
