/*
 * Renders the text components to static markup under a provided string table and compares the
 * result, then checks the order in which I18n searches its tables, with and without a provider.
 */
import type { ReactElement } from "react";
import { renderToStaticMarkup } from "react-dom/server";
import { expect, test } from "vitest";
import { FormattedDate, I18n, Message, Option, StringSource } from "./intl";

/**
 * The empty text counts as missing: its key is shown instead, and gives no class name.
 */
const STRINGS = { title: "Your <day>", between: "Between {start} and {end}", empty: "", day: "%dd/%MM" };

const draw = (element: ReactElement) => renderToStaticMarkup(<StringSource strings={STRINGS}>{element}</StringSource>);

/**
 * Keyed by the expected markup, so two cases with the same output would collapse into one.
 */
const DRAWN: Record<string, ReactElement> = {
  '<span class="x title">Your &lt;day&gt;</span>': <Message id="title" className="x" />,
  '<p title="t" id="top" class="title">Your &lt;day&gt;</p>': <Message id="title" as="p" htmlId="top" title="t" />,
  '<span class="between">Between 9 and </span>': <Message id="between" values={{ start: 9 }} />,
  '<span class="between">Between {start} and {end}</span>': <Message id="between" />,
  "<span>empty</span>": <Message id="empty" />,
  "<span></span>": <Message id="none" defaultFormat="" />,
  '<span class="x">Date of constructor</span>': <Message id="Date of constructor" className="x" />,
  '<span class="x">3</span>': <Message id={3} className="x" />,
  '<span class="x"><b>!</b></span>': <Message id={<b>!</b>} className="x" />,
  "": <Message className="x" />,
  '<option value="1">Your &lt;day&gt;</option>': <Option stringId="title" value="1" />,
  "<span>05/03</span>": <FormattedDate value={new Date(2024, 2, 5)} formatId="day" />,
  "<span>title</span>": (
    <StringSource defaultStrings={{ other: "Other" }}>
      <Message id="title" />
    </StringSource>
  ),
};

test.each(Object.entries(DRAWN))("draws %s", (expected, element) => {
  expect(draw(element)).toBe(expected);
});

test("looks a text up in the widget's own table, the provided one and the backup", () => {
  // The empty title must not win: the search goes on to the provided table, or to the backup when
  // there is none.
  const own = { title: "", between: "own" };
  const backup = { title: "backup", last: "backup" };
  // Serves both as the child function of a rendered I18n and as a direct call on one made by hand.
  const texts = (intl: I18n) =>
    ["title", "between", "last", "none"].map((key) => intl.getString(key, "?", own, backup)).join("|");
  expect(draw(<I18n>{texts}</I18n>)).toBe("Your &lt;day&gt;|own|backup|?");
  // Made outside a render, the instance has no provided table, so "title" comes from the backup.
  expect(texts(new I18n())).toBe("backup|own|backup|?");
  expect(new I18n().getString("none")).toBe("none");
  expect(new I18n().formatMessage("none", { value: 5 }, "{value} km")).toBe("5 km");
});
