import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import { Component, type MouseEvent, type ReactNode } from "react";
import { BackButton } from "./buttons";
import { MenuButton } from "./menu-components";
import { Content, Header, Page } from "./page";

interface ScreenGuardProps {
  /** Another one gives a screen that has failed a new try. */
  place?: string;
  onError(error: unknown): void;
  /** Shown in place of what cannot be drawn. */
  instead?: ReactNode;
  children?: ReactNode;
}

interface ScreenGuardState {
  place?: string;
  hasFailed: boolean;
}

/** Keeps what throws while it is drawn from taking the whole application with it. */
export class ScreenGuard extends Component<ScreenGuardProps, ScreenGuardState> {
  override state: ScreenGuardState = { place: this.props.place, hasFailed: false };

  static getDerivedStateFromError = () => ({ hasFailed: true });

  static getDerivedStateFromProps = ({ place }: ScreenGuardProps, state: ScreenGuardState) =>
    place === state.place ? null : { place, hasFailed: false };

  override componentDidCatch(error: unknown) {
    this.props.onError(error);
  }

  override render() {
    return this.state.hasFailed ? this.props.instead : this.props.children;
  }
}

/** What the worker sees of a screen that has failed. */
export const FailedScreen = ({ onClickMenu }: { onClickMenu(event: MouseEvent): void }) => (
  <Page>
    <Header>
      <BackButton />
      <Message id="error.header" as="h1" className="header-title" />
      <MenuButton onClick={onClickMenu} />
    </Header>
    <Content className="failed-screen">
      <SVGIcon raw name="alert" size={96} />
    </Content>
  </Page>
);
