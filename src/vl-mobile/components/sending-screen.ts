import { type ContextType, PureComponent } from "react";
import type { CallingScreen, ReportFields } from "requests/calling-screen";
import { currentLocation } from "router/history";
import { LocationContext } from "router/router";

/** A screen that sends changes, and has closed as soon as the worker leaves, although it still fades out. */
export abstract class SendingScreen<Props, State extends object = object>
  extends PureComponent<Props, State>
  implements CallingScreen
{
  static override contextType = LocationContext;
  declare context: ContextType<typeof LocationContext>;

  get hasClosed(): boolean {
    return this.context !== currentLocation();
  }

  afterClosing?(fields: ReportFields): void;

  /** What the last answer leaves to do is due as well when the worker leaves before he has read of it. */
  override componentWillUnmount() {
    this.afterClosing?.(this.state);
  }
}
