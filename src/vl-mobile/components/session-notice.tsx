import { useDispatch } from "react-redux";
import { appWSSession } from "../store/app-slice";
import { Notif } from "./notices";

/** Tells that the session was lost for good; once read it is forgotten until the next loss. */
export function SessionNotice({ onClose }: { onClose?: () => void }) {
  const dispatch = useDispatch();
  const forget = () => {
    dispatch(appWSSession(false));
    onClose?.();
  };
  return <Notif type="ERROR" text="error.sessionNotFound" timer={3} icon="alert" onClose={forget} />;
}
