/*
 * Shows the worker's picture and name, the age of the planning and, with the right to handle
 * messages, a button with the unread count. A click on the picture opens a popup that shows it
 * again and offers to close or to change it. The popup is driven through the handle in
 * `avatarConfirm`, while changing the picture is left to the parent through `onChangePhoto`.
 */
import { Message } from "bv-react-utils/intl";
import { usedStrings } from "language/choice";
import { type MouseEvent, PureComponent } from "react";
import type { PopupHandle } from "requests/calling-screen";
import { ActionButtonsGroup, Button } from "../components/base-components";
import { RefreshDateHome } from "../components/navbar-components";
import { ConfirmPopupAvatar } from "../components/popup-components";
import { OwnPicture, ownPicture } from "../components/user-picture";
import type { PhotoRecord } from "../store/event-types";
import type { DateValue } from "../store/settings-types";
import type { HomeSettings } from "./home-selectors";

interface HomeProfileProps {
  settings: HomeSettings;
  /**
   * Only the first photo is used; with none, `ownPicture` has just the settings to go by.
   */
  avatar?: readonly PhotoRecord[];
  unreadCount: number;
  dateLastRefresh: string | null;
  now: DateValue;
  /** Opens the photo page for the worker's picture. */
  onChangePhoto(): void;
}

/** Who is logged in, what they have not read, and how old their planning is. */
export class HomeProfile extends PureComponent<HomeProfileProps> {
  /**
   * `declare` emits no field, so construction does not set it, and the handlers reach it with
   * `?.`.
   */
  declare avatarConfirm?: PopupHandle | null;

  /**
   * An arrow property keeps `this` when the button calls it.
   */
  private readonly open = (event: MouseEvent) => {
    event.preventDefault();
    this.avatarConfirm?.open();
  };

  private readonly close = (event: MouseEvent) => {
    event.preventDefault();
    this.avatarConfirm?.close();
  };

  /**
   * Does not close the popup: the home screen answers by rendering its photo page instead, which
   * takes this component away with it.
   */
  private readonly changePhoto = (event: MouseEvent) => {
    event.preventDefault();
    this.props.onChangePhoto();
  };

  /**
   * Used twice, in the profile and within the popup, where a click just asks the open popup to
   * open again.
   */
  private renderPicture() {
    const { settings, avatar } = this.props;
    return (
      <button type="button" className="home-avatar" aria-label={usedStrings["home.change"]} onClick={this.open}>
        <OwnPicture src={ownPicture(settings, avatar?.[0])} isPrivate={settings.privateLifeMode} iconSize={60} />
      </button>
    );
  }

  override render() {
    const { settings, unreadCount, dateLastRefresh, now } = this.props;
    return (
      <div className="home-profile">
        {this.renderPicture()}
        <ConfirmPopupAvatar component={this}>
          <div className="home-avatar-popup">
            <Button svgIcon="close" onClick={this.close}>
              <Message id="planning.buttonClose" />
            </Button>
            {this.renderPicture()}
            <Button svgIcon="pencil" onClick={this.changePhoto}>
              <Message id="home.change" />
            </Button>
          </div>
        </ConfirmPopupAvatar>
        <div className="home-worker">
          <strong>{settings.userName}</strong>
          <RefreshDateHome dateLastUpdate={dateLastRefresh} dateCurrent={now} timeFormat={settings.timeFormat} />
        </div>
        {settings.canHandleMessages && (
          <ActionButtonsGroup
            actionButtonArrays={[
              {
                icon: "email",
                name: "message.title",
                hasCounter: true,
                count: unreadCount,
                locationPath: "/messageList",
              },
            ]}
          />
        )}
      </div>
    );
  }
}
