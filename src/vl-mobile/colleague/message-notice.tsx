import type { CallingScreen, ReportFields } from "requests/calling-screen";
import { Notif } from "../components/base-components";

type Action = "read" | "unread" | "delete" | "send" | "reply" | "saveDraft";

/** How the last request that was answered went. */
export interface Outcome {
  successNotif: boolean;
  errorNotif: boolean;
  /** What it was for. */
  actionType: Action | null;
}

export const noOutcome: Outcome = { successNotif: false, errorNotif: false, actionType: null };

/**
 * Hears for a screen how one request went. Several may be under way at once, and the success of one must not be taken
 * for that of another.
 */
export const listener = (
  screen: Required<Pick<CallingScreen, "setState" | "hasClosed">>,
  actionType: Action,
): CallingScreen => ({
  get hasClosed() {
    return screen.hasClosed;
  },
  setState: (fields: ReportFields) => screen.setState({ ...fields, actionType }),
});

interface OutcomeNoticeProps {
  outcome: Outcome;
  failure: "message.update.fail" | "message.send.fail";
  /** Called when the notice has gone. */
  onClose: () => void;
}

export function OutcomeNotice({ outcome, failure, onClose }: OutcomeNoticeProps) {
  const { successNotif, errorNotif, actionType } = outcome;
  if (successNotif) return <Notif type="SUCCESS" text={`message.${actionType}.success`} onClose={onClose} />;
  return errorNotif && <Notif type="ERROR" text={failure} onClose={onClose} />;
}
