import { Control } from "form-model/control";
import type { Path } from "form-model/path";
import { type ComponentType, PureComponent } from "react";
import { connect } from "react-redux";
import type { Dispatch, RootState, Thunk } from "../../store/state";
import { reportChanged } from "../event-actions";
import { isUnsent } from "../unsent-changes";
import { keepReport } from "./sending";

const changeReport =
  (path: Path): Thunk =>
  (dispatch) => {
    dispatch(reportChanged(path));
    const [model, key] = path;
    // The forms of the tables are not saved with the store; the records are.
    if (model === "eventDetailForms") dispatch(keepReport(key));
  };

interface ReportControlProps {
  path: Path;
  /** The record's own value. */
  held: unknown;
  /** Everything else belongs to the control. */
  [property: string]: unknown;
}

interface BoundProps extends ReportControlProps {
  /** By the worker, since the last send that succeeded. */
  isChanged: boolean;
  dispatch: Dispatch;
}

/** Binds a field of a report. It begins with the record's value, unless the worker has changed it since the last send. */
class BoundReportControl extends PureComponent<BoundProps, { held?: unknown }> {
  override state = {};

  static getDerivedStateFromProps({ isChanged, held }: BoundProps) {
    return isChanged ? null : { held };
  }

  private readonly handleWorkerChange = (_: unknown, path: Path) => this.props.dispatch(changeReport(path));

  override render() {
    const { held, isChanged, dispatch, ...control } = this.props;
    const { held: begunWith }: { held?: unknown } = this.state;
    // Many fields read their value only when they are created: one whose value the office has changed is made anew.
    return (
      <Control
        key={String(begunWith ?? "")}
        {...(control as ReportControlProps & { component: string })}
        keepsModel={isChanged}
        onWorkerChange={this.handleWorkerChange}
      />
    );
  }
}

export const ReportControl = connect(({ events }: RootState, { path }: ReportControlProps) => ({
  isChanged: isUnsent(events, path),
}))(BoundReportControl) as unknown as ComponentType<ReportControlProps>;
