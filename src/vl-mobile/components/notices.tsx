import Notification, { HEADED, type NotificationStatus } from "bv-components/notification";
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import type { IconName } from "icons/bv-base";
import { usedStrings } from "language/choice";
import type { MessageKey } from "language/text";
import { PureComponent, type ReactNode, useMemo } from "react";

interface NotifProps {
  type?: NotificationStatus;
  text?: ReactNode;
  /** Seconds. */
  timer?: number;
  closable?: boolean;
  icon?: IconName;
  onClose?: () => void;
}

export function Notif({ type, text, timer, closable = false, icon, onClose }: NotifProps) {
  // A notification shows itself again when it is given another element, so the same notice keeps its own.
  const content = useMemo(
    () => (
      <>
        {icon && <SVGIcon raw name={icon} color="#FFFFFF" className="float-left" />}
        <Message id={text} />
      </>
    ),
    [icon, text],
  );
  return (
    <Notification
      // Another message gets its own time, even when it comes while the last one fades.
      key={typeof text === "string" ? `${type} ${text}` : type}
      kind={HEADED}
      status={type}
      timer={timer || 2}
      closable={closable}
      onClose={onClose}
      style={{ zIndex: 100 }}
      content={content}
    />
  );
}

interface FailureProps {
  /** It is sent again, so it has not failed for good. */
  isWaiting: boolean;
  failure?: MessageKey;
  onClose: () => void;
}

/** Tells that something could not be sent. */
export const FailureNotice = ({ isWaiting, failure = "task.sendFailed", onClose }: FailureProps) => (
  <Notif type={isWaiting ? "INFO" : "ERROR"} text={isWaiting ? "appli.msgPendingPhoto" : failure} onClose={onClose} />
);

export const photosSentText = (count: number) =>
  `${count} ${usedStrings[count > 1 ? "appli.msgSuccessPhotos" : "appli.msgSuccessPhoto"]}`;

export class DisconnectedFooter extends PureComponent<{ isBackOnline?: boolean }> {
  override render() {
    const { isBackOnline } = this.props;
    return (
      <div className="disconnected-footer" style={{ backgroundColor: isBackOnline ? "#669933" : "#303030" }}>
        <Message id={isBackOnline ? "appli.textOnline" : "appli.textOffline"} />
      </div>
    );
  }
}
