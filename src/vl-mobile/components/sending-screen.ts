import { type ContextType, PureComponent } from "react";
import type { CallingScreen } from "requests/calling-screen";
import { currentLocation } from "router/history";
import { LocationContext } from "router/router";

/** A screen that sends changes, and has closed as soon as the worker leaves, although it still fades out. */
export abstract class SendingScreen<Props, State = object>
  extends PureComponent<Props, State>
  implements CallingScreen
{
  static override contextType = LocationContext;
  declare context: ContextType<typeof LocationContext>;

  get hasClosed(): boolean {
    return this.context !== currentLocation();
  }
}
