import { connect } from "react-redux";
import type { ResourceLocation } from "../../store/map-types";
import { isSameId } from "../../store/same-id";
import type { RootState } from "../../store/state";
import { choicePin } from "../day-places";
import { mapSettings } from "../map-settings";
import { getCurrentPosition } from "../utils/utils";
import { type ColleaguesProps, ColleaguesScreen } from "./colleagues-screen";

/** Where one colleague is, among the others. */
export class ColleagueMapView extends ColleaguesScreen<ColleaguesProps & { colleagueId: string }> {
  protected override readonly zoom = 16;
  protected override readonly listShowsAll = true;

  override componentDidMount() {
    getCurrentPosition(this.fetchWorkers);
  }

  private readonly isChosen = ({ resource }: ResourceLocation) => isSameId(resource.id, this.props.colleagueId);

  protected override markers() {
    return this.colleagueMarkers((entry) => choicePin(this.isChosen(entry)));
  }

  protected override home() {
    return this.placeOf(this.props.colleague.find(this.isChosen));
  }
}

const ColleagueMapState = (state: RootState) => ({
  settings: mapSettings(state),
  isNetworkAvailable: state.settings.isNetworkAvailable,
  colleague: state.map.workers,
});

export const ReduxColleagueMapView = connect(ColleagueMapState)(ColleagueMapView);
