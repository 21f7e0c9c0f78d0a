/*
 * Turns one search result into the properties of a colleague's tile, adding the picture from the
 * matching co-worker. It holds no state, and the list and the detail page share it.
 */
import { Message } from "bv-react-utils/intl";
import { pictureAddress } from "../components/user-picture";
import { MToKM, SecToMin } from "../map/travel-figures";
import type { ResourceLocation } from "../store/map-types";
import { isSameId } from "../store/same-id";
import type { CoWorker } from "../store/settings-types";

interface Session {
  serverUrl: string;
  coWorkers: readonly CoWorker[];
}

/** What a tile shows of a colleague; one of whom the server tells no way is offline. */
export function describeColleague(
  { resource, distAndTime: way }: ResourceLocation,
  { serverUrl, coWorkers }: Session,
  isPrivate = false,
) {
  const { id, firstName, lastName, function: work, jobs } = resource;
  // A co-worker without a picture address is passed over, so known always has one.
  const known = coWorkers.find((one) => isSameId(one.id, id) && one.avatarURL);
  // Private mode drops the way as a whole: time, distance and dis all become false. Otherwise a
  // time or distance of 0 is still shown, since the tests below are against undefined.
  const shown = isPrivate ? undefined : way;
  return {
    keyLink: id,
    keyFirst: firstName,
    keySecond: lastName,
    keyTrird: shown?.time !== undefined && (
      <>
        <Message id="colleague.time" /> {SecToMin(shown.time)}
      </>
    ),
    keyFourth: shown?.distance !== undefined && (
      <>
        <Message id="colleague.distance" /> {MToKM(shown.distance)}
      </>
    ),
    keyFifth: work,
    keySixth: jobs,
    dis: Boolean(shown),
    avatar: known && pictureAddress(serverUrl, known.avatarURL),
  };
}
