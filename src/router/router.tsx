import { asButton } from "bv-react-utils/keyboard";
import {
  Component,
  type ComponentProps,
  type ComponentType,
  createContext,
  createElement,
  type MouseEvent,
  PureComponent,
  type ReactNode,
} from "react";
import { currentLocation, navigate, onLocationChange } from "./history";
import {
  matchPath,
  type RouteLocation,
  type RouteParams,
  type RouteState,
  resolvePath,
  writeAddress,
} from "./location";

/** The location of the screen around: a leaving screen keeps its own while it fades. */
export const LocationContext = createContext<RouteLocation | undefined>(undefined);

/** Hands the present location to everything below it, and draws its children again at each change. */
export class Router extends PureComponent<{ children: (location: RouteLocation) => ReactNode }> {
  override state = { location: currentLocation() };
  private stop = () => {};

  override componentDidMount() {
    this.stop = onLocationChange(() => this.setState({ location: currentLocation() }));
    // A screen that mounted with this one may have moved on already.
    this.setState({ location: currentLocation() });
  }

  override componentWillUnmount() {
    this.stop();
  }

  override render() {
    const { location } = this.state;
    return <LocationContext value={location}>{this.props.children(location)}</LocationContext>;
  }
}

/** Milliseconds that the fade between two screens takes. */
export const fadeTime = 300;

interface RouteProps {
  /** Segments, ":name" for one that is a parameter and ":name*" for all the rest. */
  path: string;
  location: RouteLocation;
  children: (params: RouteParams) => ReactNode;
  /** Drawn after the screen, inside the container that fades. */
  footer?: ReactNode;
}

interface RouteElementState {
  phase: "in" | "entering" | "leaving" | "out";
  /** The last location that matched. */
  shown?: RouteLocation;
}

/** One entry of the route table: shows its screen while the path matches, and fades it out after that. */
export class Route extends Component<RouteProps, RouteElementState> {
  private timer?: ReturnType<typeof setTimeout>;

  constructor(props: RouteProps) {
    super(props);
    const matches = matchPath(props.path, props.location.pathname);
    this.state = matches ? { phase: "in", shown: props.location } : { phase: "out" };
  }

  static getDerivedStateFromProps({ path, location }: RouteProps, { phase, shown }: RouteElementState) {
    if (shown === location) return null;
    if (matchPath(path, location.pathname))
      return { shown: location, phase: phase === "in" || phase === "entering" ? phase : "entering" };
    return phase === "out" ? null : { phase: "leaving" };
  }

  override shouldComponentUpdate(_: RouteProps, { phase }: RouteElementState) {
    return phase !== "out" || this.state.phase !== "out";
  }

  override componentDidUpdate(_: RouteProps, previous: RouteElementState) {
    const { phase } = this.state;
    if (phase === previous.phase) return;
    clearTimeout(this.timer);
    if (phase === "entering") this.timer = setTimeout(() => this.setState({ phase: "in" }), fadeTime);
    if (phase === "leaving") this.timer = setTimeout(() => this.setState({ phase: "out" }), fadeTime);
  }

  override componentWillUnmount() {
    clearTimeout(this.timer);
  }

  override render() {
    const { phase, shown } = this.state;
    if (phase === "out" || !shown) return null;
    const params = matchPath(this.props.path, shown.pathname) ?? {};
    const className = { in: "fade", entering: "fade fade-enter", leaving: "fade fade-exit" }[phase];
    return (
      <LocationContext value={shown}>
        <div className={className} inert={phase === "leaving"}>
          {this.props.children(params)}
          {this.props.footer}
        </div>
      </LocationContext>
    );
  }
}

export type LinkTarget = string | { pathname?: string; state?: RouteState };

interface LinkProps extends Omit<ComponentProps<"a">, "href"> {
  /** A path, with or without a state for the screen it opens; "#" or nothing stays here. */
  to?: LinkTarget;
}

/** A link of the application: its own handler runs first, and may prevent the move. */
export class Link extends PureComponent<LinkProps> {
  static override contextType = LocationContext;
  declare context: RouteLocation | undefined;

  private target() {
    const { to } = this.props;
    const { pathname, state } = typeof to === "object" ? to : { pathname: to, state: undefined };
    const from = (this.context ?? currentLocation()).pathname;
    return { path: pathname && pathname !== "#" ? resolvePath(pathname, from) : undefined, state };
  }

  private readonly handleClick = (event: MouseEvent<HTMLAnchorElement>) => {
    this.props.onClick?.(event);
    // A link inside this one that was followed has prevented the default as well.
    if (event.defaultPrevented) return;
    event.preventDefault();
    const { path, state } = this.target();
    if (path) navigate(path, { state });
  };

  override render() {
    const { to, ...own } = this.props;
    const { path } = this.target();
    const kind = path ? { href: writeAddress(path) } : { ...asButton, href: "#" };
    return createElement("a", { ...kind, ...own, onClick: this.handleClick });
  }
}

export interface RoutedProps {
  location: RouteLocation;
}

/** Gives a screen the property `location`: its own, also while it fades out. */
export function withLocation<Props extends RoutedProps>(Screen: ComponentType<Props>) {
  return function Routed(props: Omit<Props, "location">) {
    return (
      <LocationContext.Consumer>
        {(location) => createElement(Screen, { ...props, location: location ?? currentLocation() } as Props)}
      </LocationContext.Consumer>
    );
  };
}
