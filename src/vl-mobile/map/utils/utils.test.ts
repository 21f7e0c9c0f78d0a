import { afterEach, expect, test, vi } from "vitest";
import { getCurrentPosition } from "./utils";

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test.each([
  { code: 1, line: "[VE Vazuru] Getting geolocation failed : Code 1 > denied" },
  { code: 2, line: "[VE Vazuru] Getting geolocation failed : Code 2 > Position is forbidden" },
  { code: 9, line: undefined },
  { code: 0, line: undefined, isWithout: true },
])("a position that fails with code $code is told to the screen", ({ code, line, isWithout }) => {
  const failure = { code, message: isWithout ? "" : "denied" };
  const geolocation = { getCurrentPosition: (_: unknown, fail: (e: object) => void) => fail(failure) };
  vi.stubGlobal("navigator", isWithout ? {} : { geolocation });
  const warn = vi.spyOn(console, "warn").mockReturnValue();
  const screen = { setState: vi.fn(), loader: { open: vi.fn(), close: vi.fn() } };
  const [found, failed] = [vi.fn(), vi.fn()];
  getCurrentPosition(found, screen, failed);
  expect(warn.mock.calls).toEqual(line ? [[line]] : []);
  expect(screen.loader.close).toHaveBeenCalledOnce();
  expect(screen.setState).toHaveBeenCalledWith({ loading: false, error: true, errorGPS: true });
  expect(failed).toHaveBeenCalledWith(failure);
  expect(found).not.toHaveBeenCalled();
});
