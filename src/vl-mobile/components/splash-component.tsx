/*
 * Shows a configured message in a popup that neither a click outside nor the escape key closes.
 * While the planning is being fetched, a loader stands in place of the button. `follow` runs after
 * mounting and after each update; it notes a failed download and starts the closing timer once
 * fetching is over. The button and the timer both end in `close`, which decides whether to move
 * on.
 */
import Loader from "bv-components/base/loader";
import Popup from "bv-components/popup";
import SVGIcon from "bv-components/svg-icon";
import clsx from "clsx";
import IconTable, { type IconName } from "icons/bv-base";
import { PureComponent } from "react";
import { connect } from "react-redux";
import type { DownloadState } from "../store/event-types";
import type { SplashScreen } from "../store/settings-types";
import type { RootState } from "../store/state";
import { framedBox, PopupFrame, TextButtons } from "./popup-frame";

const levelText = "#2e3d45";

const alertLevelColors: Partial<Record<string, { title: string; message: string }>> = {
  INFO: { title: "#3399cc", message: levelText },
  MINOR: { title: "#537ba3", message: levelText },
  MEDIUM: { title: "#ffd736", message: levelText },
  MAJOR: { title: "#ad1111", message: levelText },
};

/**
 * Weighs the channels into a brightness from 0 to 255. `#ffd736` gives 76.5 + 126.85 + 5.94, about
 * 209, and is light; `#3399cc` gives about 128 and is not. A missing colour, or one not written as
 * # and six digits, gives NaN, which compares as false and so counts as dark.
 */
function isLight(color = ""): boolean {
  const [red, green, blue] = (color.match(/^#(..)(..)(..)$/) ?? []).slice(1).map((part) => Number.parseInt(part, 16));
  return red * 0.3 + green * 0.59 + blue * 0.11 > 160;
}

interface SplashScreenAlertProps {
  settings: SplashScreen;
  eventsState: DownloadState;
  isLogged: boolean;
  /** Called once the worker has seen the message and the planning is there. */
  onMoveOn(): void;
}

/** The office's message to the worker, shown while the planning is downloaded after a login. */
export class SplashScreenAlert extends PureComponent<SplashScreenAlertProps> {
  private popup: Popup | null = null;
  private timer?: ReturnType<typeof setTimeout>;
  // The login screen clears the failure when the worker has read it.
  private hasFailed = false;

  override componentDidMount() {
    this.popup?.open();
    this.follow();
  }

  override componentDidUpdate() {
    this.follow();
  }

  override componentWillUnmount() {
    // Otherwise the timer could still call `onMoveOn` after the popup has gone.
    clearTimeout(this.timer);
  }

  private follow() {
    const { settings, eventsState } = this.props;
    if (eventsState.error) this.hasFailed = true;
    // The time counts from the first moment without a running download, not from the opening.
    // Later updates leave a started timer alone. With a timeout of 0 or none, the popup waits for
    // the button.
    if (settings.closingTimeoutSec && !eventsState.isFetching)
      this.timer ??= setTimeout(this.close, settings.closingTimeoutSec * 1000);
  }

  private readonly close = () => {
    this.popup?.close();
    // After a failed download, or without a login, the popup closes and nothing else happens.
    if (this.props.isLogged && !this.hasFailed) this.props.onMoveOn();
  };

  override render() {
    const { settings, eventsState } = this.props;
    // A symbol that is not an own key of the icon table becomes the alert icon; an inherited name
    // such as `toString` does not pass for an icon.
    const { symbol = "", alertLevel = "", title, message, caption } = settings;
    // A known level overrides the configured colours: MAJOR gives a title and symbol in #ad1111
    // whatever the settings say. An unknown or missing level leaves them in force.
    const level = alertLevelColors[alertLevel];
    const titleColor = level?.title ?? settings.titleColor;
    return (
      <Popup
        dimmer
        position="screenCenter"
        className={framedBox}
        closeOnOutsideClick={false}
        closeOnEsc={false}
        ref={(popup) => {
          this.popup = popup;
        }}
      >
        <PopupFrame
          title={<span style={{ color: isLight(titleColor) ? "#000" : undefined }}>{title}</span>}
          color={titleColor}
          footer={
            eventsState.isFetching ? (
              <Loader size="small" />
            ) : (
              <TextButtons
                className={clsx("single", isLight(titleColor) && "on-dark")}
                color={titleColor}
                buttons={[{ label: caption || "appli.alertOk", onClick: this.close }]}
              />
            )
          }
        >
          <SVGIcon
            raw
            name={Object.hasOwn(IconTable, symbol) ? (symbol as IconName) : "alert"}
            size={90}
            color={level?.title ?? settings.symbolColor}
          />
          <p style={{ color: level?.message ?? settings.messageColor }}>{message}</p>
        </PopupFrame>
      </Popup>
    );
  }
}

/**
 * One shared object, because a new `{}` on each store change would look like changed props and
 * render the popup again.
 */
const noMessage: SplashScreen = {};

export const ReduxSplashScreenAlert = connect(({ settings, events, login }: RootState) => ({
  settings: settings.splashScreen ?? noMessage,
  eventsState: events.state,
  isLogged: login.login.isLogged,
}))(SplashScreenAlert);
