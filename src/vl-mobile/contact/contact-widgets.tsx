/*
 * Offers two widgets for reaching the contact of an appointment: a button that opens a menu, and a
 * line of icons of which the video icon opens a second menu. Both build on one base class, which
 * turns a launcher and a number or address into a click handler and passes on the popup handle of
 * the component. Entries and icons depend on what the contact has, so a phone without an email
 * brings only those that use a number.
 */
import type { IconName } from "icons/bv-base";
import { type MouseEvent, PureComponent } from "react";
import type { PopupHandle } from "requests/calling-screen";
import { Button, ListView, SVGIconGroup } from "../components/base-components";
import { TextInlineField } from "../components/form-components";
import { MailAddress } from "../components/mail-address";
import { MobileOnlyAlert } from "../components/mobile-only-alert";
import { type MenuEntry, MenuPopup, MenuPopupBottom } from "../components/popup-components";
import type { EventContact } from "../store/event-types";
import {
  callContact,
  hangoutsContact,
  type Launcher,
  mailToContact,
  skypeContact,
  smsContact,
  whatsappContact,
} from "./contact-links";

/**
 * A missing name becomes an empty string but the space stays, so a contact without either name
 * gives a single space, which is still truthy.
 */
export const fullName = ({ firstName = "", lastName = "" }: EventContact) => `${firstName} ${lastName}`;

/** Whether there is a number or an address, be it an empty one. */
export const isReachable = (contact?: EventContact): contact is EventContact =>
  Boolean(contact && ("phone" in contact || "email" in contact));

/** One contact, with the applications that reach it. */
abstract class ContactWidget<Props extends EventContact, State = object> extends PureComponent<Props, State> {
  declare popup?: PopupHandle | null;

  /**
   * The target is fixed when the handler is made, but this.popup is read at the click, so a handle
   * set after the render is found. It may be missing, as the notice of a launcher is optional.
   */
  protected readonly launch = (launcher: Launcher, target: string) => (event: MouseEvent) =>
    launcher(event, target, this.popup);

  protected entry(label: string, launcher: Launcher, target: string, icon?: IconName): MenuEntry {
    return { label, onClick: this.launch(launcher, target), icon };
  }
}

export class ContactButton extends ContactWidget<EventContact> {
  /**
   * A phone gives three entries and an email three more, six with both. An empty number or address
   * gives none, although isReachable accepts it.
   */
  private definePossibleActions(): MenuEntry[] {
    const { phone, email } = this.props;
    return [
      ...(phone
        ? [
            this.entry("contact.buttonCall", callContact, phone),
            this.entry("contact.buttonSMS", smsContact, phone),
            this.entry("contact.buttonWhatsapp", whatsappContact, phone),
          ]
        : []),
      ...(email
        ? [
            this.entry("contact.buttonMail", mailToContact, email),
            this.entry("contact.buttonSkype", skypeContact, email),
            this.entry("contact.buttonHangouts", hangoutsContact, email),
          ]
        : []),
    ];
  }

  override render() {
    const { phone, email } = this.props;
    const button = (
      <Button className="contact-button">
        <span>{fullName(this.props)}</span>
        <span>{phone}</span>
        <span>
          <MailAddress>{email}</MailAddress>
        </span>
      </Button>
    );
    return (
      <ListView>
        <li>
          <MenuPopup component={this} menuOptions={this.definePossibleActions()} openByClickOn={button} />
          <MobileOnlyAlert component={this} />
        </li>
      </ListView>
    );
  }
}

export class ContactBlock extends ContactWidget<EventContact & { iconColor?: string | null }, { openPopUp: boolean }> {
  override state = { openPopUp: false };

  private readonly displayActions = (event: MouseEvent) => {
    event.preventDefault();
    // The updater works from the latest state, so two presses that React handles together still
    // cancel each other out.
    this.setState(({ openPopUp }) => ({ openPopUp: !openPopUp }));
  };

  /**
   * Email, message and phone launch at once, while the video icon only toggles the menu below.
   * With a phone alone there are three icons, message, phone and video, and the menu then holds
   * just the WhatsApp entry.
   */
  private createContactOptions() {
    const { phone, email, iconColor } = this.props;
    // An empty colour falls back to the default as well as null does, which ?? would not do.
    const color = iconColor || "#3399CC";
    const icon = (name: IconName, onClickFunc: (event: MouseEvent) => void) => ({ icon: name, color, onClickFunc });
    return [
      ...(email ? [icon("email", this.launch(mailToContact, email))] : []),
      ...(phone
        ? [icon("message_processing", this.launch(smsContact, phone)), icon("phone", this.launch(callContact, phone))]
        : []),
      ...(email || phone ? [icon("video", this.displayActions)] : []),
    ];
  }

  /**
   * Its conditions match that of the video icon: whenever the icon shows, there is a phone or an
   * email and so at least one entry. A change to one of the two methods needs the same in the
   * other.
   */
  private defineVideoCallOptions(): MenuEntry[] {
    const { phone, email } = this.props;
    return [
      ...(phone ? [this.entry("contact.buttonWhatsapp", whatsappContact, phone, "video")] : []),
      ...(email
        ? [
            this.entry("contact.buttonSkype", skypeContact, email, "video"),
            this.entry("contact.buttonHangouts", hangoutsContact, email, "video"),
          ]
        : []),
    ];
  }

  override render() {
    // Without a phone or an email the array is empty, and the line gets false on its right side,
    // which React leaves out, instead of an empty group.
    const icons = this.createContactOptions();
    return (
      <>
        <TextInlineField
          className="contact-block"
          leftElement={fullName(this.props)}
          rightElement={icons.length > 0 && <SVGIconGroup buttonArray={icons} />}
        />
        <MenuPopupBottom
          component={this}
          menuOptions={this.defineVideoCallOptions()}
          isOpen={this.state.openPopUp}
          onClose={() => this.setState({ openPopUp: false })}
        />
        <MobileOnlyAlert component={this} />
      </>
    );
  }
}
