/*
 * Draws two full-page notices about locating the worker, both inside the same frame of logo, title
 * and content. The location notice leads on by a button, whose handler dispatches two actions and
 * then navigates. The private mode notice leads on by links, and its checkbox is dispatched as
 * soon as it changes, independently of them. The connected variants at the end supply `dispatch`
 * to both and the colour to the second.
 */
import Button from "bv-components/base/button";
import Checkbox from "bv-components/base/checkbox";
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import type { IconName } from "icons/bv-base";
import type { MessageKey } from "language/text";
import { type ChangeEvent, type MouseEvent, PureComponent, type ReactNode } from "react";
import { connect } from "react-redux";
import { navigate } from "router/history";
import { Link } from "router/router";
import { appLocationInfo, appPrivateModeInfo } from "../store/app-slice";
import type { Dispatch, RootState, Thunk } from "../store/state";
import { Content, Page } from "./page";

const logoColor = "#3298CC";

interface InformationProps {
  id: string;
  title: MessageKey;
  /**
   * Colours the logo alone; the heading takes `titleColor`.
   */
  color?: string;
  titleColor?: string;
  children: ReactNode;
}

/**
 * The default colour steps in for undefined only, not for null, so a caller with a nullable colour
 * has to resolve it first. Without `titleColor` the heading gets no inline colour and keeps that
 * of the style sheet.
 */
function Information({ id, title, color = logoColor, titleColor, children }: InformationProps) {
  return (
    <Page id={id}>
      <Content className="information">
        <SVGIcon raw name={"logo_velmora" satisfies IconName} size={75} color={color} />
        <Message id={title} as="h1" style={{ color: titleColor }} />
        {children}
      </Content>
    </Page>
  );
}

/** Says why the application uses the phone's position, before it first does. */
export class LocationInfoView extends PureComponent<{ dispatch: Dispatch; trackWorker: () => Thunk }> {
  private readonly next = (event: MouseEvent) => {
    event.preventDefault();
    const { dispatch, trackWorker } = this.props;
    // `trackWorker()` only builds the thunk; dispatching it is what runs it. Both dispatches are
    // issued before the page is left, and the thunk's result is not awaited.
    dispatch(trackWorker());
    dispatch(appLocationInfo(true));
    // Replaces the history entry of this notice, so that going back from the home page does not
    // lead here again.
    navigate("/home", { replace: true });
  };

  override render() {
    return (
      <Information id="locationInformationPage" title="location.access.title">
        <Message id="location.access.usage" as="p" />
        <Message id="location.access.background" as="p" />
        <img src="img/map.svg" height={125} alt="" />
        <Message id="location.access.allow" as="p" />
        <Button primary labelId="site.nextText" className="information-next" onClick={this.next} />
        <Message id="location.access.privateMode" as="p" />
      </Information>
    );
  }
}

interface PrivateModeInfoProps {
  appColor: string | null;
  dispatch: Dispatch;
}

/** Stands before the colleagues' map while the worker does not want to be located. */
export class PrivateModeInfoView extends PureComponent<PrivateModeInfoProps> {
  /**
   * Passes on the state of the box in both directions, so unticking it before leaving withdraws
   * the choice.
   */
  private readonly hideInfo = ({ target }: ChangeEvent<HTMLInputElement>) => {
    this.props.dispatch(appPrivateModeInfo(target.checked));
  };

  override render() {
    // `appColor` may be null, for which the default in `Information` would not step in. The
    // resolved colour is also needed here, for the second icon and the settings link.
    const color = this.props.appColor || logoColor;
    return (
      <Information id="privateModeInformationPage" title="privateMode.usage.title" color={color} titleColor={color}>
        <p>
          <Message id="privateMode.active" />
          <br />
          <Message id="privateMode.colleague.noAccess" />
        </p>
        <SVGIcon raw name="map_marker_off" size={80} color={color} />
        <Message id="privateMode.settings.change" as="p" />
        <Checkbox label={<Message id="appli.dontShowAgain" />} onChange={this.hideInfo} />
        <div className="information-links">
          <Link to="/settings" style={{ color }}>
            <Message id="menu.buttonSettings" />
          </Link>
          <Link to="/colleaguesMap" className="ui primary button">
            <Message id="site.nextText" />
          </Link>
        </div>
      </Information>
    );
  }
}

/**
 * Without arguments `connect` injects `dispatch` and does not subscribe to the store.
 * `trackWorker` therefore has to come from whoever renders the view.
 */
export const ReduxLocationInfoView = connect()(LocationInfoView);
/**
 * Selects the colour alone, so other changes of the store do not redraw the notice. `dispatch` is
 * still injected, because no second argument is given.
 */
export const ReduxPrivateModeInfoView = connect(({ app }: RootState) => ({ appColor: app.appColor }))(
  PrivateModeInfoView,
);
