/*
 * Shows panels that open and close under their titles. Which ones are open is kept either in the
 * accordion's own state, by the position of the child, or by the owner, whose `activeId` is
 * matched with each `panelId`. `Accordion` clones its panels to hand them `active`,
 * `transitionTime` and `onSwitch`; a click on a title comes back through `onSwitch` to
 * `switchPanel`, which tells the owner and then changes the state if it is the accordion's to
 * keep.
 */
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import { asButton } from "bv-react-utils/keyboard";
import ReactSizeTransitionGroup from "bv-react-utils/ReactSizeTransitionGroup";
import clsx from "clsx";
import { menu_down, menu_right } from "icons/bv-base";
import {
  Children,
  Component,
  type CSSProperties,
  cloneElement,
  isValidElement,
  type MouseEvent,
  type ReactElement,
  type ReactNode,
} from "react";

type SwitchHandler = (event: MouseEvent) => void;

type TitleProps = { children?: ReactNode; active?: boolean; showArrow?: boolean; onSwitch?: SwitchHandler };

export function AccordionTitle({ children, active, showArrow, onSwitch }: TitleProps) {
  return (
    <div {...asButton} aria-expanded={active} className={clsx({ active }, "title")} onClick={onSwitch}>
      {showArrow && <SVGIcon paths={active ? menu_down : menu_right} />}
      {children}
    </div>
  );
}

export class AccordionContent extends Component<{ children?: ReactNode }> {
  override render() {
    return <div className="active content">{this.props.children}</div>;
  }
}

interface PanelProps {
  children?: ReactNode;
  /** Tells the panel that the accordion's `activeId` opens. */
  panelId?: string;
  /**
   * Inside an accordion this only tells which panels start open; the clone replaces it with the
   * current value. It has no effect when the owner sets `activeId`.
   */
  active?: boolean;
  title?: ReactNode;
  titleId?: string;
  showArrow?: boolean;
  /** Takes the place of the accordion's switching. */
  onClick?: SwitchHandler;
  /**
   * Set by the accordion on the clone, replacing any value given to the panel.
   */
  onSwitch?: SwitchHandler;
  className?: string;
  /**
   * Inside an accordion its value replaces the panel's own, even when it is undefined; then the
   * default of 200 applies.
   */
  transitionTime?: number;
}

/**
 * Without `title` and `titleId` there is no title to click, and `title` wins if both are given.
 * The children are rendered only while the panel is active.
 */
export function AccordionPanel({
  children,
  active,
  title,
  titleId,
  showArrow = true,
  onClick,
  onSwitch,
  className,
  transitionTime = 200,
}: PanelProps) {
  return (
    <div className={clsx("accordion-panel", className)}>
      {(title || titleId) && (
        <AccordionTitle active={active} showArrow={showArrow} onSwitch={onClick ?? onSwitch}>
          {title || <Message id={titleId} />}
        </AccordionTitle>
      )}
      <ReactSizeTransitionGroup transitionTime={transitionTime}>
        {active && <AccordionContent>{children}</AccordionContent>}
      </ReactSizeTransitionGroup>
    </div>
  );
}

interface AccordionProps {
  children?: ReactNode;
  /** Opening a panel closes the others. */
  single?: boolean;
  /** The open panel's `panelId`, kept by the owner. */
  activeId?: string;
  /** Called before the panel changes: `accordion.state.activePanels` still tells what was open. */
  onSwitch?: (index: number, accordion: Accordion) => void;
  styled?: boolean;
  fluid?: boolean;
  style?: CSSProperties;
  transitionTime?: number;
}

/**
 * Keyed by the child's position, so inserting or moving children passes the open state on to
 * whichever panel now stands there.
 */
type ActivePanels = Record<number, boolean>;

/**
 * Any React element counts as a panel, whatever its type; text, numbers and null do not and are
 * rendered unchanged.
 */
const isPanel = (child: ReactNode): child is ReactElement<PanelProps> => isValidElement(child);

export class Accordion extends Component<AccordionProps, { activePanels: ActivePanels }> {
  static Panel = AccordionPanel;
  static Title = AccordionTitle;
  static Content = AccordionContent;

  constructor(props: AccordionProps) {
    super(props);
    const activePanels: ActivePanels = {};
    // Read only once, so a later change of a panel's `active` does not open or close it.
    // `Children.map` in `render` counts positions the same way, null children included.
    Children.forEach(props.children, (child, index) => {
      activePanels[index] = isPanel(child) && Boolean(child.props.active);
    });
    this.state = { activePanels };
  }

  private switchPanel(event: MouseEvent, index: number) {
    event.preventDefault();
    event.stopPropagation();
    const { single, activeId, onSwitch } = this.props;
    const { activePanels } = this.state;
    onSwitch?.(index, this);
    // From {0: true, 1: false}, a click on panel 1 gives {0: true, 1: true}, or with `single` just
    // {1: true}, where the missing 0 counts as closed. A click on the only open panel closes it.
    // With an `activeId` the owner has to change that instead.
    if (activeId === undefined)
      this.setState({ activePanels: { ...(!single && activePanels), [index]: !activePanels[index] } });
  }

  override render() {
    const { children, activeId, styled, fluid, style, transitionTime } = this.props;
    return (
      <div className={clsx("ui accordion", { styled, fluid })} style={style}>
        {Children.map(children, (child, index) =>
          isPanel(child)
            ? cloneElement(child, {
                transitionTime,
                active: activeId === undefined ? this.state.activePanels[index] : child.props.panelId === activeId,
                onSwitch: (event: MouseEvent) => this.switchPanel(event, index),
              })
            : child,
        )}
      </div>
    );
  }
}

export default Accordion;
