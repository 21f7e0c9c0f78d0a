import { Message } from "bv-react-utils/intl";
import type { MessageKey } from "language/text";
import { type MouseEvent, PureComponent } from "react";
import { connect } from "react-redux";
import type { RouteState } from "router/location";
import { type RoutedProps, withLocation } from "router/router";
import { Content, Header, headerIcon, IconButton, Page } from "../components/base-components";
import { TextField } from "../components/form-components";
import type { DataItem } from "../store/event-types";
import { listOf } from "../store/list-of";
import type { AppointmentKind, TaskType } from "../store/scheduling-types";
import type { Dispatch, RootState, Thunk } from "../store/state";
import { OwnRequest, requestAppointment } from "./own-request";
import { RequestBackButton } from "./request-details";
import { type Placing, requestForms } from "./request-forms";
import { checkErrorType, dayWindow, getCustomFields, timeWindow } from "./request-rules";
import { fillDataItem } from "./scheduling-appt-actions";

const textOf = (value: unknown) => (value === null || value === undefined ? "" : String(value));

interface DataItemFieldProps {
  dataItems: readonly DataItem[];
  name: string;
  onFill: (id: string, value: string) => void;
}

/** What one task type asks for. */
const DataItemField = ({ dataItems, name, onFill }: DataItemFieldProps) =>
  dataItems.map(({ id, label, value }) => (
    <div key={id} id={id} className="ui-field-contain">
      <TextField
        id={`attrib_${id}`}
        type="text"
        name={name}
        value={textOf(value)}
        onChange={({ target }) => onFill(id, target.value)}
      >
        <Message id={label} />
      </TextField>
    </div>
  ));

interface DataItemsProps extends RoutedProps {
  formType: AppointmentKind;
  dataItems: readonly TaskType[];
  dispatch: Dispatch;
}

interface DataItemsState {
  /** The blocks in which the worker has typed; the others send nothing. */
  filledBlocks: readonly number[];
}

/** Which of the two forms leads here: it says so itself, but a reload forgets that. */
function placingOf(state: RootState, kind: AppointmentKind, { placing }: RouteState = {}): Placing | undefined {
  const forms = requestForms[kind];
  return [placing, "byHand" as const, "optimised" as const].find(
    (way) => way && state[forms[way].model as "scheduleManualForm" | "scheduleOptimForm"].typeAppt,
  );
}

/** Has the worker fill in what the chosen task types ask for, and sends the request. */
export class DataItemsValidationView extends PureComponent<DataItemsProps, DataItemsState> {
  override state: DataItemsState = { filledBlocks: [] };

  private fill(block: number, id: string, value: string) {
    this.setState(({ filledBlocks }) => ({ filledBlocks: [...new Set([...filledBlocks, block])] }));
    this.props.dispatch(fillDataItem(this.props.dataItems[block], id, value));
  }

  private submit(send: (request: Thunk<Promise<void>>) => void, warn: (text: MessageKey) => void): Thunk {
    return (_, getState) => {
      const { formType, dataItems, location } = this.props;
      const state = getState();
      const placing = placingOf(state, formType, location.state);
      if (!placing) return warn(checkErrorType("missing"));
      if (!dataItems.length) return;
      const blocks = dataItems.map((taskType, block) =>
        this.state.filledBlocks.includes(block) ? listOf(taskType.dataItems) : "",
      );
      const appointment = state.tasks.newAppointment[formType];
      const event = { ...appointment, data: { ...appointment.data, dataItem: getCustomFields(...blocks) } };
      const forms = requestForms[formType];
      const dateInterval =
        placing === "byHand" ? timeWindow(state[forms.byHand.model]) : dayWindow(state[forms.optimised.model]);
      send(requestAppointment(placing, event, dateInterval));
    };
  }

  override render() {
    const { formType, dataItems, location, dispatch } = this.props;
    const { prevPath } = location.state ?? {};
    return (
      <OwnRequest kind={formType} startPath={prevPath} model={requestForms[formType].byHand.model}>
        {(send, warn) => (
          <Page id="dataItemsValidationPage">
            <Header>
              <RequestBackButton path={prevPath} />
              <h1 className="header-title">{"\u00a0"}</h1>
              <IconButton
                id="send-request"
                svgIcon="send"
                svgIconProps={headerIcon}
                onClick={(event: MouseEvent) => {
                  event.preventDefault();
                  dispatch(this.submit(send, warn));
                }}
              />
            </Header>
            <Content className="request-content">
              <Message id="site.dataItemValidation.title" as="h2" className="title-bloc-detail-page" />
              {dataItems.map((taskType, block) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: a task type may stand in two groups
                <div key={block} className="data-items-block">
                  <p className="field-block-title">
                    <Message id="site.newApptType" /> : {taskType.taskTypeName}
                  </p>
                  <DataItemField
                    dataItems={listOf(taskType.dataItems)}
                    name={`field${block}`}
                    onFill={(id, value) => this.fill(block, id, value)}
                  />
                </div>
              ))}
            </Content>
          </Page>
        )}
      </OwnRequest>
    );
  }
}

export const ReduxDataItemsValidationView = connect(({ tasks }: RootState) => ({ dataItems: tasks.dataItems }))(
  withLocation(DataItemsValidationView),
);
