import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import type { IconName } from "icons/bv-base";
import type { MessageKey } from "language/text";
import type { ReactNode } from "react";
import { Navbar, NavbarLink } from "../../components/navbar-components";

export interface FooterButton {
  icon: IconName;
  label?: MessageKey;
  iconSize?: number;
  /** Without a path the button stays on the screen. */
  path?: string;
  onPress?: () => void;
  className?: string;
  /** Above the icon. */
  badge?: ReactNode;
}

export interface FooterButtons {
  left?: FooterButton | false;
  /** The main action. */
  right?: FooterButton | false;
}

/** The bar under an appointment: one or two buttons. */
export function FooterBar({ left, right, isBusy }: FooterButtons & { isBusy?: boolean }) {
  const isAlone = !left || !right;
  const cells = [
    { button: left, block: "a" },
    { button: right, block: "b" },
  ];
  return (
    <Navbar
      // New buttons come in place of the old ones, so that the style sheet can keep a double tap from them.
      key={right ? right.label : ""}
      className={clsx("ui-navbar", isBusy && "navbar-busy")}
      currentNavClass={isAlone ? "solo" : "b"}
    >
      {cells.map(
        ({ button, block }) =>
          button && (
            <NavbarLink
              key={block}
              href="/"
              path={button.path}
              uiBlockType={block}
              width={isAlone ? "100%" : "50%"}
              className={button.className ?? (isAlone ? "task-navbar-btn-solo" : "task-navbar-btn")}
              onClick={(event) => {
                if (!button.path) event.preventDefault();
                button.onPress?.();
              }}
            >
              {button.badge}
              <span
                className={clsx("task-event-icon", !button.label && "task-navbar-btn-solo-send inline-position-center")}
              >
                <SVGIcon raw name={button.icon} size={button.iconSize ?? 32} color="#FFFFFF" />
              </span>
              <br />
              <Message id={button.label} />
            </NavbarLink>
          ),
      )}
    </Navbar>
  );
}
