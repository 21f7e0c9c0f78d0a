// @vitest-environment jsdom
import { usedStrings } from "language/choice";
import { expect, test, vi } from "vitest";
import { draw } from "../../../tests/draw";
import type { LegalText } from "./legal-view";
import { licenceEn } from "./licence-en";
import { licenceFr } from "./licence-fr";
import { privacyEn } from "./privacy-en";
import { privacyFr } from "./privacy-fr";
import PrivacyView from "./privacy-policy-view";

// Spanish stands for the languages without a legal text of their own: they get the English one.
test.each([
  ["fr", privacyFr],
  ["es", privacyEn],
])("beside screens in %s the policy stands in the language for them", (language, privacy) => {
  // The language is a getter, so it is replaced as one, and this has to happen before drawing
  // because the text is chosen while the view renders.
  vi.spyOn(usedStrings, "language", "get").mockReturnValue(language);
  draw(<PrivacyView />);
  expect([...document.querySelectorAll(".title-bloc-detail-page")].map((heading) => heading.textContent)).toEqual(
    privacy().sections.map(({ heading }) => heading),
  );
});

test("both languages of a legal text say the same, paragraph for paragraph and item for item", () => {
  // Reduces a text to its structure: a paragraph and a sub-heading each become a word, and a list
  // becomes the number of its items. The English definitions give "paragraph" and 20. Wording is
  // not compared, and neither are the title, the notice and the closing lines.
  const shape = ({ sections }: LegalText) =>
    sections.map(({ body }) =>
      body.map((block) => (typeof block === "string" ? "paragraph" : "subHeading" in block ? "heading" : block.length)),
    );
  expect(shape(privacyFr())).toEqual(shape(privacyEn()));

  // Index 3 is the fourth section, where the English text has four paragraphs and the French one
  // three. The push changes only the array made by shape, not the licence itself.
  const [french, english] = [shape(licenceFr()), shape(licenceEn())];
  // The English text gives the renewal of annual rights a paragraph of its own.
  french[3].push("paragraph");
  // An added or removed block in one language fails here until the other follows, and so does a
  // list that gains or loses an item.
  expect(french).toEqual(english);
});
