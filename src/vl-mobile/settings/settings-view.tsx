import { Message } from "bv-react-utils/intl";
import { PureComponent } from "react";
import { connect } from "react-redux";
import { Header, headerIcon, IconButtonMenu, Page } from "../components/base-components";
import { MenuButton } from "../components/menu-components";
import type { ScreenProps } from "../components/screen-props";
import type { RootState } from "../store/state";
import { type ApplicationProps, ReduxSettingsForm } from "./settings-form";

interface SettingsViewProps extends ApplicationProps, Pick<ScreenProps, "onClickMenu"> {
  isPrivate: boolean;
}

class SettingsView extends PureComponent<SettingsViewProps> {
  override render() {
    const { isPrivate, onClickMenu, ...application } = this.props;
    return (
      <Page id="settingsPage">
        <Header bgStyleClass={isPrivate ? "private-mode-bg" : undefined}>
          <MenuButton onClick={onClickMenu} />
          <Message id="menu.buttonSettings" as="h1" className="header-title" />
          {isPrivate && <IconButtonMenu svgIcon="incognito_circle" svgIconProps={headerIcon} />}
        </Header>
        <ReduxSettingsForm {...application} />
      </Page>
    );
  }
}

export const ReduxSettingsView = connect(({ settingsForm }: RootState) => ({
  isPrivate: settingsForm.privateLifeMode,
}))(SettingsView);
