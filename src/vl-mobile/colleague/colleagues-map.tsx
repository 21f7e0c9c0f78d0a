/*
 * Shows the colleagues on a map, as a variant of the general colleagues screen. A position leads
 * to fetchWorkers both on mounting and on refresh, and the colleagues are then read from
 * map.workers in the store. The overrides adapt what the base screen offers: in private mode they
 * give no others, no list and no home place.
 */
import type { PositionFix } from "phone/bridge";
import { positionService } from "phone/phone";
import type { MouseEvent } from "react";
import { connect } from "react-redux";
import { behindLoader, closePopup, type PopupHandle } from "requests/calling-screen";
import { headerIcon, IconButton, privateModeColor } from "../components/base-components";
import { MenuButtonFromColleaguesMap } from "../components/menu-components";
import { IconPopup, PopupRefreshLoader } from "../components/popup-components";
import type { ScreenProps } from "../components/screen-props";
import { SessionNotice } from "../components/session-notice";
import { type ColleaguesProps, ColleaguesScreen } from "../map/component/colleagues-screen";
import { MapToColleague } from "../map/map-buttons";
import { mapSettings } from "../map/map-settings";
import { getCurrentPosition } from "../map/utils/utils";
import type { RootState } from "../store/state";

interface ColleaguesMapProps extends ColleaguesProps, Pick<ScreenProps, "onClickMenu"> {
  isSessionNotFound: boolean;
}

/** Where the colleagues are; to a private worker the map shows nobody else. */
export class ColleaguesMap extends ColleaguesScreen<ColleaguesMapProps> {
  protected override readonly zoom = 15;
  declare refreshLoader?: PopupHandle | null;

  override componentDidMount() {
    getCurrentPosition(this.fetchWorkers);
  }

  private readonly onRefreshData = (event: MouseEvent) => {
    event.preventDefault();
    // Left before the loader opens, since without a position service there is nothing to wait for.
    if (!positionService()) return;
    behindLoader(this, async () => {
      // The promise keeps the loader's task running until the position has come and the search has
      // ended. A failed position resolves to undefined instead of rejecting, so the next line can
      // deal with it as an ordinary case.
      const position = await new Promise<PositionFix | undefined>((resolve) =>
        getCurrentPosition(resolve, undefined, () => resolve(undefined)),
      );
      // Without a position the chosen colleague and the markers stay as they were.
      if (!position) return closePopup(this, "refreshLoader");
      // The choice is dropped before the search, because the new answer may no longer contain that
      // colleague.
      this.setState({ chosen: undefined });
      await this.fetchWorkers(position);
    });
  };

  protected override readonly onSend = () => this.setState({ all: undefined });

  protected override others() {
    // An empty list rather than undefined, so callers can go through it without a test.
    return this.props.settings.privateLifeMode ? [] : super.others();
  }

  protected override markers() {
    return this.colleagueMarkers();
  }

  protected override home() {
    const { colleague, settings } = this.props;
    if (settings.privateLifeMode) return undefined;
    // The worker may occur several times in the answer, and the last entry counts: in the order
    // worker, colleague, worker it is the third. If there is none, placeOf receives undefined.
    return this.placeOf(colleague.findLast((entry) => this.isWorker(entry)));
  }

  protected override listed() {
    return this.props.settings.privateLifeMode ? undefined : super.listed();
  }

  protected override renderBackControl() {
    return <MenuButtonFromColleaguesMap onClick={this.props.onClickMenu} />;
  }

  protected override renderTools() {
    const { settings, isSessionNotFound } = this.props;
    return (
      <>
        {settings.privateLifeMode && (
          <IconPopup component={this} isOpen iconProps={{ icon: "incognito", color: privateModeColor }} />
        )}
        <PopupRefreshLoader component={this} />
        {isSessionNotFound && <SessionNotice />}
        <IconButton
          className="header-menu-refresh-colleague"
          svgIcon="refresh"
          svgIconProps={headerIcon}
          onClick={this.onRefreshData}
        />
        <MapToColleague />
      </>
    );
  }
}

const colleaguesMapStateToProps = (state: RootState) => ({
  settings: mapSettings(state),
  isNetworkAvailable: state.settings.isNetworkAvailable,
  colleague: state.map.workers,
  isSessionNotFound: state.app.isSessionNotFound,
});

export const ReduxColleaguesMapView = connect(colleaguesMapStateToProps)(ColleaguesMap);
