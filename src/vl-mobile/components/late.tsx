import { Message } from "bv-react-utils/intl";
import { isOnline, onNetworkChange } from "phone/phone";
import { type ComponentType, PureComponent, type ReactNode } from "react";
import { BackButton } from "./buttons";
import { Content, Header, Page } from "./page";

interface LateProps<Props extends object> {
  load: () => Promise<ComponentType<Props>>;
  own: Props;
  frame: (notice: ReactNode) => ReactNode;
}

interface LateState<Props extends object> {
  /** In a record, since React would call a function that it is given as a state. */
  loaded?: { Component: ComponentType<Props> };
  hasFailed: boolean;
}

class Late<Props extends object> extends PureComponent<LateProps<Props>, LateState<Props>> {
  override state: LateState<Props> = { hasFailed: false };
  private stopListening?: () => void;

  override componentDidMount() {
    this.stopListening = onNetworkChange("online", () => this.state.hasFailed && this.load());
    this.load();
  }

  override componentWillUnmount() {
    this.stopListening?.();
  }

  private readonly load = async () => {
    this.setState({ hasFailed: false });
    try {
      this.setState({ loaded: { Component: await this.props.load() } });
    } catch {
      this.setState({ hasFailed: true });
    }
  };

  private notice() {
    if (!this.state.hasFailed)
      return (
        <div className="late-notice late-waiting">
          <div className="ui text loader">
            <Message id="loader.loading" />
          </div>
        </div>
      );
    return (
      <div className="late-notice" role="alert">
        <Message id={isOnline() ? "error.textServer" : "error.textNetwork"} as="p" />
        <button type="button" className="ui-btn" onClick={this.load}>
          <Message id="planning.buttonRefresh" />
        </button>
      </div>
    );
  }

  override render() {
    const { own, frame } = this.props;
    const { loaded } = this.state;
    return loaded ? <loaded.Component {...own} /> : frame(this.notice());
  }
}

/**
 * A component whose module is fetched and run when it is first shown: the way to whatever needs the map library, or
 * else is too heavy for every start. Only its types may be imported from elsewhere.
 *
 *     const MapPreview = late(async () => (await import("../../map/map-preview")).MapPreview);
 *     ... <MapPreview eventId={id} />
 *
 * Until then its place shows that it loads, or says what is wrong and offers to try again.
 */
export function late<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  return (props: Props) => <Late load={load} own={props} frame={(notice) => notice} />;
}

const screenFrame = (notice: ReactNode) => (
  <Page>
    <Header>
      <BackButton />
    </Header>
    <Content>{notice}</Content>
  </Page>
);

/** The same for a whole screen, which has a header and a way back meanwhile. */
export function lateScreen<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  return (props: Props) => <Late load={load} own={props} frame={screenFrame} />;
}
