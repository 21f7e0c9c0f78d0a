// @vitest-environment jsdom
import Accordion from "bv-components/accordion";
import Button from "bv-components/base/button";
import Grid from "bv-components/base/grid";
import Input from "bv-components/base/input";
import Notification, { HEADED, Notifications } from "bv-components/notification";
import ProgressBar from "bv-components/progress-bar";
import Slider from "bv-components/slider";
import SVGIcon, { SVGIconSource } from "bv-components/svg-icon";
import Tabs, { type Tab } from "bv-components/tabs";
import { camera } from "icons/bv-base";
import { act } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { draw } from "../../tests/draw";

beforeEach(() => void vi.useFakeTimers());

/**
 * The state changes that a due timer makes are drawn before `act` returns, so the next line can
 * read the page.
 */
const wait = (time: number) => act(() => vi.advanceTimersByTime(time));
const find = (selector: string) => document.querySelector<HTMLElement>(selector)!;
const press = (selector: string) =>
  act(() => void find(selector).dispatchEvent(new MouseEvent("click", { bubbles: true })));
const texts = (selector: string) => [...document.querySelectorAll(selector)].map((element) => element.textContent);

test("an icon comes from its paths, its collection, the one above, then the table", () => {
  const mine = { camera: [{ d: "M1 1" }] };
  draw(
    <SVGIconSource collection={mine}>
      <div>
        <SVGIcon name="camera" />
        <SVGIcon name="camera" collection={{}} />
        <SVGIcon name="camera" paths={[{ d: "M2 2" }]} />
        <SVGIcon />
        <SVGIcon paths={[]} />
      </div>
    </SVGIconSource>,
  );
  const drawn = [...document.querySelectorAll("svg")].map((svg) => svg.querySelector("path")?.getAttribute("d"));
  // The second icon shows that its own collection, though empty, hides the one above, so the name
  // is looked up in the table. Without a name a square is drawn, and an empty list of paths draws
  // no path at all.
  expect(drawn).toEqual(["M1 1", camera[0].d, "M2 2", "m3.9 3.8h16.3v16.3h-16.3v-16.3z", undefined]);
});

// A size counts in columns: 0.4 of one in two is 0.4 / 2 = 20%, and 5 out of 3 stops at 100%. With
// no columns it is a percentage itself. A size of 0 still goes before the width, and leaves the
// style empty.
test.each([
  [{ cols: 2 }, { size: 0.4 }, "20%"],
  [{ cols: 3 }, { size: 5 }, "100%"],
  [{ cols: 0 }, { size: 30 }, "30%"],
  [{ cols: 4, phoneCols: 2 }, {}, "50%"],
  [{ cols: 3 }, { width: "45%" }, "45%"],
  [{ cols: 3 }, { size: 0, width: "45%" }, ""],
])("in a grid of %o a column of %o is %s wide", (grid, column, width) => {
  // Must come before drawing: at this width the fourth row takes its 2 phone columns, 100 / 2 =
  // 50%, where 4 would give 25%.
  window.innerWidth = 390;
  draw(
    <Grid {...grid}>
      <Grid.Row>
        <Grid.Col {...column} />
      </Grid.Row>
    </Grid>,
  );
  expect(find(".column").style.width).toBe(width);
});

test("a button is an icon button only without a text of its own", () => {
  draw(<Button icon="camera" label="3" className="x" primary />);
  expect(find("button").className).toBe("x ui button primary icon");
  draw(<Button icon="camera" labelId="Photo" />);
  expect(find("button").className).toBe("ui button");
});

test("a field is empty only while its placeholder shows", () => {
  draw(<Input labelId="Name" placeholder="Your name" />);
  const input = find("input") as HTMLInputElement;
  const classes = () => find(".field").className;
  expect(find("label").getAttribute("for")).toBe(input.id);
  expect(classes()).toBe("field empty");
  act(() => input.focus());
  expect(classes()).toBe("field focused");
  // No input event follows, so on blur the text can only be found by looking at the element
  // itself.
  input.value = "Anna";
  act(() => input.blur());
  expect(classes()).toBe("field");
});

test("a notice fades after its time, however often its owner draws it again", () => {
  const onClose = vi.fn();
  // React skips an element identical to the last one, so each redraw needs a new one to reach the
  // notice.
  const notice = () => (
    <Notification kind={HEADED} timer={2} onClose={onClose}>
      <b>Report sent</b>
    </Notification>
  );
  draw(notice());
  for (let time = 0; time < 2000; time += 500) {
    expect(find(".leaving")).toBeNull();
    wait(500);
    // Redraws at 500, 1000 and 1500 ms must not start the 2 seconds again; none comes at 2000,
    // where the fading has to begin.
    if (time < 1500) draw(notice());
  }
  expect(find(".leaving").textContent).toBe("Report sent");
  wait(499);
  expect(onClose).not.toHaveBeenCalled();
  wait(1);
  // The fading takes 500 ms, so the call comes at 2500; `[[]]` is one call without arguments.
  expect(onClose.mock.calls).toEqual([[]]);
  expect(find(".notification")).toBeNull();
  draw(notice());
  wait(0);
  expect(find(".notification").textContent).toBe("Report sent");
});

test("a notice closed by hand is reported once, and one taken away not at all", () => {
  const onClose = vi.fn();
  draw(<Notification key="closed" timer={1} content="A" onClose={onClose} />);
  wait(900);
  press(".close");
  // This press falls on a notice that is already leaving, and the notice's own timer would be due
  // at 1000 ms: neither may report again.
  press(".close");
  wait(5000);
  expect(onClose).toHaveBeenCalledOnce();
  draw(<Notification key="removed" timer={1} content="B" onClose={onClose} />);
  wait(1200);
  // At 1200 ms the notice is 200 ms into its fading, so a close is still pending when it is taken
  // away.
  draw(<div />);
  wait(5000);
  expect(onClose).toHaveBeenCalledOnce();
});

test("the list of notices gives ids and lets each go on its own", () => {
  let list!: Notifications;
  const onClose = vi.fn();
  draw(
    <Notifications
      ref={(mounted) => {
        if (mounted) list = mounted;
      }}
      notifications={[{ id: "mine", content: "A" }]}
    />,
  );
  let ids: string[] = [];
  act(() => {
    ids = [list.notify({ content: "B", onClose }), list.notify({ id: "c", content: "C", timer: 1 })];
  });
  expect(ids).toEqual(["_1", "c"]);
  act(() => list.closeNotification("mine"));
  act(() => list.closeNotification("_1"));
  expect(onClose).toHaveBeenCalledOnce();
  wait(500);
  // "mine" came in by the property, so closing it by id does not take it out, while B has faded. C
  // goes later, at 1000 + 500 ms.
  expect(texts(".notification")).toEqual(["A", "C"]);
  wait(1000);
  expect(texts(".notification")).toEqual(["A"]);
});

test.each([
  [0, 50, 20],
  [80, 30, 20],
  [100, 33, 21],
])("an animated bar goes from %i to %i in %i steps", (from, to, steps) => {
  draw(<ProgressBar animated value={from} />);
  draw(<ProgressBar animated value={to} />);
  // Steps are counted as the waits plus one, so 19 waits make 20. The loop ends only when no timer
  // is left, so a bar that kept its timer would never pass.
  let taken = 1;
  for (; vi.getTimerCount() > 0; taken++) wait(50);
  expect([taken, find(".bar").textContent]).toEqual([steps, `${to}%`]);
});

// Values stop at both ends, 33.5 is rounded up, and a range of no length counts as full instead of
// dividing by zero.
test.each([
  [{ value: 150 }, "100%"],
  [{ value: -5 }, "0%"],
  [{ value: 33.5 }, "34%"],
  [{ value: 3, minValue: 10, maxValue: 10 }, "100%"],
])("a bar of %o shows %s", (properties, percent) => {
  draw(<ProgressBar {...properties} circular />);
  expect(find(".percentage").textContent).toBe(percent);
});

const tab = (id: string, more?: Partial<Tab>): Tab => ({ id, label: id, content: `in ${id}`, ...more });

test("an initial tab that no tab bears shows nothing until one is chosen", () => {
  draw(<Tabs tabs={[tab("a"), tab("b")]} initActiveTab="elsewhere" />);
  wait(0);
  expect(texts(".tabs > .active")).toEqual([]);
  press("#b");
  expect(texts(".tabs > .active")).toEqual(["in b"]);
});

test("tabs report each choice and fall back once when the active one goes", () => {
  const onChange = vi.fn();
  const show = (tabs: Tab[]) => draw(<Tabs tabs={tabs} initActiveTab="a" onChangeActiveTab={onChange} />);
  show([tab("a"), tab("b"), tab("c", { disabled: true })]);
  press("#b");
  press("#c");
  expect(texts(".tabs > .active")).toEqual(["in b"]);
  // The list now lacks b. Tab c comes first and may be chosen, yet the initial tab a is preferred.
  show([tab("c"), tab("a")]);
  wait(0);
  expect(texts(".tabs > .active")).toEqual(["in a"]);
  // Without the initial tab, the first one that can be chosen.
  show([tab("c", { disabled: true }), tab("d")]);
  wait(1000);
  expect(texts(".tabs > .active")).toEqual(["in d"]);
  show([]);
  wait(1000);
  // The index is the place in the list of that moment, so a is first 0 and then 1. The first
  // showing is reported too, and an empty list gives the initial id without an index.
  expect(onChange.mock.calls.flat()).toEqual([
    { id: "a", index: 0 },
    { id: "b", index: 1 },
    { id: "a", index: 1 },
    { id: "d", index: 1 },
    { id: "a", index: undefined },
  ]);
});

test("an accordion tells of a switch while it still knows what was open", () => {
  const seen: unknown[] = [];
  draw(
    <Accordion single onSwitch={(index, { state }) => seen.push([index, state.activePanels[index]])}>
      <Accordion.Panel className="first" title="A" active>
        in A
      </Accordion.Panel>
      {null}
      <Accordion.Panel className="last" title="B">
        in B
      </Accordion.Panel>
    </Accordion>,
  );
  press(".last > .title");
  wait(1000);
  expect(texts(".content")).toEqual(["in B"]);
  press(".last > .title");
  wait(1000);
  expect(texts(".content")).toEqual([]);
  // The `null` child keeps its place in the count, so B is 2 and not 1. The flags are the state
  // before each switch: closed, then open.
  expect(seen).toEqual([
    [2, false],
    [2, true],
  ]);
});

test("a slider shows each value and reports the last one", () => {
  const onChanged = vi.fn();
  draw(<Slider max={300} defaultValue={150} onChanged={onChanged} />);
  const input = find("input") as HTMLInputElement;
  const slide = (value: number) =>
    act(() => {
      // Past React's own setter, which would take the value for one that it has written.
      Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, "value")!.set!.call(input, value);
      input.dispatchEvent(new Event("input", { bubbles: true }));
    });
  slide(180);
  slide(210);
  expect(find("output").textContent).toBe("210");
  expect(onChanged).not.toHaveBeenCalled();
  // A browser sends `input` while the handle moves and `change` once it is let go, so 180 is never
  // reported.
  act(() => void input.dispatchEvent(new Event("change", { bubbles: true })));
  expect(onChanged.mock.calls).toEqual([[210]]);
});
