// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from "vitest";
import { draw } from "../../../tests/draw";
import { FailedScreen, ScreenGuard } from "./screen-guard";

/**
 * Without a contact, reading `name` throws the TypeError that the guard has to catch.
 */
function Visit({ contact }: { contact?: { name: string } }) {
  return <p>{contact!.name}</p>;
}

// React reports caught errors on the console, which would clutter the run. `void` keeps the spy
// from being returned, for Vitest would call a returned function as clean-up.
beforeEach(() => void vi.spyOn(console, "error").mockImplementation(() => {}));

test("a screen that throws gives way to a page that leads back, until another record is opened", () => {
  const onError = vi.fn();
  const screen = (place: string, contact?: { name: string }) =>
    draw(
      <ScreenGuard place={place} onError={onError} instead={<FailedScreen onClickMenu={() => {}} />}>
        <Visit contact={contact} />
      </ScreenGuard>,
    );
  screen("A-1");
  expect(document.querySelector("#header h1")?.textContent).toBe("error.header");
  expect(document.querySelector(".back-button")).not.toBeNull();
  expect(onError).toHaveBeenCalledExactlyOnceWith(expect.any(TypeError));
  // The whole text is compared, so nothing of the failure page may remain.
  screen("A-2", { name: "Nora" });
  expect(document.body.textContent).toBe("Nora");
});
