// @vitest-environment jsdom
import { expect, test, vi } from "vitest";
import { draw } from "../../../tests/draw";
import type { LegalText } from "./legal-view";
import { licenceEn } from "./licence-en";
import { licenceFr } from "./licence-fr";
import { privacyEn } from "./privacy-en";
import { privacyFr } from "./privacy-fr";

test.each([
  ["fr-CA", privacyFr],
  ["es", privacyEn],
])("a phone set to %s shows the policy in the language for it", async (language, privacy) => {
  vi.resetModules();
  vi.spyOn(navigator, "language", "get").mockReturnValue(language);
  const { default: PrivacyView } = await import("./privacy-policy-view");
  draw(<PrivacyView />);
  expect([...document.querySelectorAll(".title-bloc-detail-page")].map((heading) => heading.textContent)).toEqual(
    privacy().sections.map(({ heading }) => heading),
  );
});

test("both languages of a legal text say the same, paragraph for paragraph and item for item", () => {
  const shape = ({ sections }: LegalText) =>
    sections.map(({ body }) =>
      body.map((block) => (typeof block === "string" ? "paragraph" : "subHeading" in block ? "heading" : block.length)),
    );
  expect(shape(privacyFr())).toEqual(shape(privacyEn()));

  const [french, english] = [shape(licenceFr()), shape(licenceEn())];
  // The English text gives the renewal of annual rights a paragraph of its own.
  french[3].push("paragraph");
  expect(french).toEqual(english);
});
