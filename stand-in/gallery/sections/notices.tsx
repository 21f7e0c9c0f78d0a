/*
 * Raises notifications from buttons and shows a row of fixed ones. Two buttons store a record in
 * state, from which a Notification is rendered; the third calls notify, while a Notifications
 * element, handed over through setCurrentNotifications as its ref, is mounted beside them.
 */
import Button from "bv-components/base/button";
import Notification, {
  CENTERED,
  HEADED,
  type NotificationRecord,
  Notifications,
  notify,
  setCurrentNotifications,
} from "bv-components/notification";
import { Component } from "react";
import { Sample } from "../sample";

/**
 * The literal types are kept by "as const" instead of widening to string. Each value is also a
 * React key, so none may occur twice.
 */
const statuses = ["INFO", "SUCCESS", "WARNING", "ERROR", "CONFIRM", "NONE"] as const;

class Raised extends Component<object, { notice?: NotificationRecord; closed: number }> {
  override state = { notice: undefined as NotificationRecord | undefined, closed: 0 };

  /**
   * Clears the one notice slot and counts the closing in the same update; the updater reads the
   * latest count. The notify button passes no callback, so its notices do not add to the number.
   */
  private readonly onClose = () => this.setState(({ closed }) => ({ notice: undefined, closed: closed + 1 }));

  override render() {
    const { notice, closed } = this.state;
    return (
      <>
        <Button
          label="Across the top"
          onClick={() =>
            this.setState({ notice: { kind: HEADED, status: "SUCCESS", timer: 2, content: "Report sent" } })
          }
        />{" "}
        <Button
          label="In the middle"
          onClick={() => this.setState({ notice: { kind: CENTERED, status: "ERROR", content: "No network" } })}
        />{" "}
        <Button label="In the list" onClick={() => notify({ status: "INFO", timer: 2, content: "Planning changed" })} />
        <p>
          Closed: <output id="closed">{closed}</output>
        </p>
        {notice && <Notification {...notice} onClose={this.onClose} />}
        <Notifications ref={setCurrentNotifications} />
      </>
    );
  }
}

export function Notices() {
  return (
    <>
      <Sample title="Raised">
        <Raised />
      </Sample>
      <Sample title="Statuses">
        {statuses.map((status) => (
          <div key={status} style={{ position: "relative", minHeight: 84 }}>
            <Notification
              status={status}
              relative
              kind="STANDARD"
              style={{ top: 0, right: 0 }}
              icon={status === "WARNING" ? "WARNING" : undefined}
            >
              Your position was not sent ({status})
            </Notification>
          </div>
        ))}
      </Sample>
    </>
  );
}
