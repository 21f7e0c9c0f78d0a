/*
 * Checks what the saved document keeps, what a restart makes of it, and what is carried over from
 * another version's document. The cases hand plain objects to savedDocument, restoredState and
 * carriedOver, without a store or the phone's storage. Most expectations use toMatchObject, which
 * ignores further fields; toEqual stands where nothing extra may slip in.
 */
import { expect, test } from "vitest";
import { carriedOver, restoredState, savedDocument } from "./saved-state";

/**
 * A logged-in worker with a session; the logout test replaces just the inner login object.
 */
const worker = {
  userLogin: "ada",
  userPassword: "secret",
  sessionId: "s1",
  login: { isLogged: true, isLogOut: false },
};

test("the password is saved nowhere, and the next start is not logged in", () => {
  const saved = savedDocument({ home: {}, login: worker, settings: { userPassword: "secret", a: 1 }, app: {} });
  expect(JSON.stringify(saved)).not.toContain("secret");
  // The order counts too: saved slices first, then those kept in part. home is dropped, while
  // leads and scans appear although the input has neither.
  expect(Object.keys(saved)).toEqual(["app", "login", "settings", "leads", "scans"]);
  expect(saved).toMatchObject({ login: { sessionId: "s1", login: { error: "", isFetching: false, isLogged: false } } });
});

test("a worker who logged out leaves no session behind", () => {
  const settings = { sessionId: "s1", trackingServerAppToken: "t1", maxRes: 5 };
  const saved = savedDocument({ settings, login: { ...worker, login: { isLogOut: true } } });
  // The session is held in both login and settings, so the search covers the whole text.
  expect(JSON.stringify(saved)).not.toMatch(/s1|t1/);
  expect(saved).toMatchObject({ login: { userLogin: "ada" }, settings: { maxRes: 5 } });
});

test("a start knows of no download that failed, or that the end of the application cut off", () => {
  // Holds a running download and a failure at once. Both must be reset, while lastRefresh has to
  // stay.
  const events = { lastRefresh: "2026/12/24 08:00:00", state: { isFetching: true, isFetched: false, error: 502 } };
  expect(restoredState({ events, tasks: { loading: true, successResult: true } })).toMatchObject({
    events: { ...events, state: { isFetching: false, isFetched: false, error: null } },
    tasks: { loading: false, loadingResult: false, successResult: false },
  });
});

test("of the leads only what the server lacks survives a restart", () => {
  // L1 keeps just its unsent photo, and L2 disappears because its one photo is already uploaded.
  const [sent, unsent] = [{ src: "x", uploaded: true }, { src: "y" }];
  const value = { L1: { name: "Mill", photos: [sent, unsent] }, L2: { photos: [sent] } };
  const leads = { leadslist: [{}], sortType: "appli.textSortbyCity", pausedLead: [{}], pausedLeadPhoto: [], value };
  const waiting = {
    pausedLead: [{}],
    errorLeadOffline: true,
    refusedLead: [],
    pausedLeadPhoto: [],
    errorLeadPhotoOffline: false,
    value: { L1: { name: "Mill", photos: [unsent] } },
  };
  const saved = savedDocument({ leads }) as Record<string, unknown>;
  expect(saved.leads).toEqual(waiting);
  // Restoring must add and lose nothing, or the waiting leads would change with each restart.
  expect(restoredState(saved)?.leads).toEqual(waiting);
});

test("what an earlier run had not finished sending waits for the network again", () => {
  // Both flags are saved as false, yet a queue with one entry must come back as true and an empty
  // one as false.
  const events = { pausedEvent: ["{}"], errorEventOffline: false, pausedPhoto: [], errorPhotoOffline: false };
  const sites = { pausedSitePhoto: [{}], errorSitePhotoOffline: false };
  expect(restoredState({ events, sites })).toMatchObject({
    events: { errorEventOffline: true, errorPhotoOffline: false },
    sites: { errorSitePhotoOffline: true },
  });
});

test("of what another version saved the sound entries of each worker's queues stay, and whose they are", () => {
  const photo = { id: "A", path: "data:image/jpeg;base64,AAAA" };
  // Each list mixes sound and broken entries: of four events just the first is a string holding an
  // object. The same lists serve the present worker and bob.
  const lists = {
    events: {
      byId: { A: { anotherShape: true } },
      pausedEvent: ['{"id":"A"}', "{", "null", { id: "A" }],
      pausedPhoto: [photo, { id: "A" }, null],
      unsentChanges: [["eventForms", "A", "1"]],
    },
    sites: "gone",
    leads: { pausedLead: [{ name: "Mill" }, { name: "Inn", location: { address: 1, xycoordinates: null } }, null] },
    scans: { pausedParcelPhoto: { 0: photo } },
  };
  // Of the login only workerId survives, turned from the number 7 into "7".
  const login = { workerId: 7, sessionId: "s1", userLogin: "ada" };
  const kept = carriedOver({ ...lists, login, app: { waitingOfOthers: { bob: lists, eve: null } }, planning: [] });
  const sound = {
    events: { pausedEvent: ['{"id":"A"}'], errorEventOffline: true, pausedPhoto: [photo], unsentChanges: [] },
    sites: { pausedSitePhoto: [] },
    leads: { pausedLead: [{ name: "Mill" }], errorLeadOffline: true },
    scans: { pausedParcelPhoto: [], errorParcelPhotoOffline: false },
  };
  expect(kept).toMatchObject({
    ...sound,
    app: { waitingOfOthers: { bob: sound } },
    login: { workerId: "7", sessionId: "", userLogin: "" },
    planning: { day: null },
  });
  expect(kept).toMatchObject({ events: { byId: {} } });
  // Null slices must not throw, and the missing id must become "" rather than the text
  // "undefined".
  expect(carriedOver({ app: null, login: null } as never)).toMatchObject({ login: { workerId: "" } });
});
