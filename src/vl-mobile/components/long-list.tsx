import { drawnElement } from "bv-react-utils/drawn-element";
import { createRef, Fragment, type FragmentInstance, PureComponent, type ReactNode, startTransition } from "react";
import { currentLocation } from "router/history";

/** Rows that fill the screen; the others follow without making the worker wait. */
const firstRows = 20;

/** Where the row stood that the worker opened. */
interface Place {
  /** The row's link. */
  opened?: string;
  top: number;
  scrolled: number;
}

/** By the list's path, and not by the entry of the history: the arrow of an opened record makes a new one. */
const places = new Map<string, Place>();

/** To call where the worker sets out anew: lists that open after that start at their top. */
export const forgetPlaces = () => places.clear();

/** What the list is scrolled in. */
function areaOf(row: Element): Element | null {
  let area = row.parentElement;
  while (area && getComputedStyle(area).overflowY !== "auto") area = area.parentElement;
  return area;
}

const linkOf = (row: Element) => row.querySelector<HTMLAnchorElement>('a:not([href="#"])')?.href;

/** The entries of a list that may be hundreds; a list of other entries needs a key of its own. */
export class LongList extends PureComponent<{ children: readonly ReactNode[] }, { isWhole: boolean }> {
  private readonly path = currentLocation().pathname;
  private readonly place = places.get(this.path);
  private readonly drawn = createRef<FragmentInstance>();
  override state = { isWhole: this.place !== undefined };

  override componentDidMount() {
    this.drawn.current?.addEventListener("click", this.keepPlace);
    if (this.place) this.returnTo(this.place);
    else startTransition(() => this.setState({ isWhole: true }));
  }

  private readonly keepPlace = ({ currentTarget }: Event) => {
    const row = currentTarget as Element;
    const scrolled = areaOf(row)?.scrollTop ?? 0;
    places.set(this.path, { opened: linkOf(row), top: row.getBoundingClientRect().top, scrolled });
  };

  private returnTo({ opened, top, scrolled }: Place) {
    places.delete(this.path);
    const first = drawnElement(this.drawn.current);
    const area = first && areaOf(first);
    if (!area) return;
    area.scrollTop = scrolled;
    // A search that has ended or a refresh may have put other rows before it.
    const row = opened && [...(first.parentElement?.children ?? [])].find((child) => linkOf(child) === opened);
    if (row) area.scrollTop += row.getBoundingClientRect().top - top;
  }

  override render() {
    const { children } = this.props;
    return <Fragment ref={this.drawn}>{this.state.isWhole ? children : children.slice(0, firstRows)}</Fragment>;
  }
}
