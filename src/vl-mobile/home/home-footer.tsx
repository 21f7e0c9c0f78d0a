/*
 * Draws the navigation bar at the foot of the home screen from a table of links, leaving out those
 * for which the worker lacks the right.
 */
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import type { IconName } from "icons/bv-base";
import type { MessageKey } from "language/text";
import { PureComponent } from "react";
import { FooterHomePage } from "../components/base-components";
import { Navbar, NavbarLink } from "../components/navbar-components";
import type { HomeSettings } from "./home-selectors";

/**
 * A link without `right` is open to everyone, so the bar never comes out empty. The layout names
 * below reach to three links; a fourth needs more of them.
 */
const links: readonly {
  name: string;
  label: MessageKey;
  icon: IconName;
  right?: "canViewContacts" | "canViewSites";
}[] = [
  { name: "planning", label: "menu.buttonPlanning", icon: "calendar" },
  { name: "contacts", label: "menu.buttonContact", icon: "account_multiple", right: "canViewContacts" },
  { name: "sites", label: "menu.buttonSites", icon: "map_marker", right: "canViewSites" },
];

/** The ways on from the home screen. */
export class HomeFooter extends PureComponent<{ settings: HomeSettings }> {
  override render() {
    const { settings } = this.props;
    const allowed = links.filter(({ right }) => !right || settings[right]);
    // The number of links left picks the bar's class: one gives "solo", two "a", three "b". A
    // link's letter comes from its place after the filter, so hidden links leave no gap.
    return (
      <FooterHomePage>
        <Navbar currentNavClass={["solo", "a", "b"][allowed.length - 1]}>
          {allowed.map(({ name, label, icon }, place) => (
            <NavbarLink
              key={name}
              id={`menu-${name}`}
              path={`/${name}`}
              uiBlockType={"abc"[place]}
              className="home-navbar-btn"
            >
              <SVGIcon raw name={icon} size={36} color="#FFFFFF" />
              <br />
              <Message id={label} />
            </NavbarLink>
          ))}
        </Navbar>
      </FooterHomePage>
    );
  }
}
