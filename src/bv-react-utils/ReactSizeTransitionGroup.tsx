import { Children, Component, Fragment, type FragmentInstance, type ReactNode } from "react";
import { drawnElement } from "./drawn-element";

interface SizeTransitionProps {
  transitionTime?: number;
  dimension?: "height" | "width";
  /** At most one element; absent, nothing is shown. */
  children?: ReactNode;
}

const animatedStyles = {
  height: ["height", "padding-top", "padding-bottom", "margin-top", "margin-bottom"],
  width: ["width", "padding-left", "padding-right", "margin-left", "margin-right"],
};

const onlyChild = (children: ReactNode) => Children.toArray(children)[0];

/** Lets its child grow from nothing when it is added and shrink to nothing when it is removed. */
export default class ReactSizeTransitionGroup extends Component<SizeTransitionProps, { shown: ReactNode }> {
  override state = { shown: undefined as ReactNode };
  private fragment: FragmentInstance | null = null;
  private timer?: ReturnType<typeof setTimeout>;

  // A removed child stays shown until it has shrunk.
  static getDerivedStateFromProps({ children }: SizeTransitionProps) {
    const child = onlyChild(children);
    return child ? { shown: child } : null;
  }

  override componentDidUpdate(previous: SizeTransitionProps) {
    const hadChild = Boolean(onlyChild(previous.children));
    const hasChild = Boolean(onlyChild(this.props.children));
    if (hasChild && !hadChild) this.animate("enter");
    if (hadChild && !hasChild) this.animate("leave", () => this.setState({ shown: undefined }));
  }

  override componentWillUnmount() {
    clearTimeout(this.timer);
  }

  private animate(phase: "enter" | "leave", done?: () => void) {
    clearTimeout(this.timer);
    const element = drawnElement(this.fragment);
    if (!element) return done?.();
    const { dimension = "height" } = this.props;
    const time = this.props.transitionTime || 300;
    const setSizes = (size: (property: string) => string) => {
      for (const property of animatedStyles[dimension]) element.style.setProperty(property, size(property));
    };
    const clear = () => {
      setSizes(() => "");
      element.classList.remove("anim-enter", "anim-enter-active", "anim-leave", "anim-leave-active");
    };

    // An element that was still shrinking would give its size of the moment.
    if (phase === "enter") clear();
    const computed = getComputedStyle(element);
    const sizes = Object.fromEntries(animatedStyles[dimension].map((name) => [name, computed.getPropertyValue(name)]));
    element.style.transition = "none";
    setSizes((property) => (phase === "enter" ? "0px" : sizes[property]));
    element.classList.add(`anim-${phase}`);
    this.timer = setTimeout(() => {
      // Measuring makes the browser take note of the sizes to start from.
      element.getBoundingClientRect();
      element.style.transition = `all ${time}ms ease-in-out`;
      element.classList.add(`anim-${phase}-active`);
      setSizes((property) => (phase === "enter" ? sizes[property] : "0px"));
      this.timer = setTimeout(() => {
        if (phase === "enter") clear();
        done?.();
      }, time);
    });
  }

  override render() {
    return (
      <Fragment
        ref={(fragment) => {
          this.fragment = fragment;
        }}
      >
        {this.state.shown}
      </Fragment>
    );
  }
}
