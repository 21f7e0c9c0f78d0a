/*
 * Draws a block of text fields for each task type held in the store and sends the waiting
 * appointment with what was typed. Typing goes into the form model under the path getter. A tap on
 * the send button dispatches submit, which reads the text back from the same path, has
 * typedDataItems merge it with the items' own values, and hands the finished request to the send
 * function of OwnRequest. placingOf settles which form's slice supplies the path, the task type
 * check and the dates, so these three stay in step.
 */
import { Message } from "bv-react-utils/intl";
import { Control } from "form-model/control";
import { type Path, valueAt } from "form-model/path";
import type { MessageKey } from "language/text";
import { type MouseEvent, PureComponent } from "react";
import { connect } from "react-redux";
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
import type { AppointmentRequest } from "./scheduling-appt-actions";

/**
 * Null and undefined become an empty string, so the field gets text from its first render; 0 and
 * false keep their text.
 */
const textOf = (value: unknown) => (value === null || value === undefined ? "" : String(value));

interface DataItemFieldProps {
  dataItems: readonly DataItem[];
  name: string;
  /** Where the form model keeps what is typed. */
  path: Path;
}

/** What one task type asks for. */
const DataItemField = ({ dataItems, name, path }: DataItemFieldProps) =>
  dataItems.map(({ id, label, value }) => (
    <div key={id} id={id} className="ui-field-contain">
      <Control
        path={[...path, id]}
        component={TextField}
        id={`attrib_${id}`}
        type="text"
        name={name}
        mapProps={(typed) => ({ value: textOf(typed ?? value) })}
      >
        <Message id={label} />
      </Control>
    </div>
  ));

/**
 * An empty id gives way to the name, which ?? would not do. The fields store under this key and
 * typedDataItems reads by it, so both uses must keep the same rule.
 */
const keyOf = ({ taskTypeId, taskTypeName }: TaskType) => taskTypeId || taskTypeName;

/** The data items of the task types for which the worker has typed something. */
function typedDataItems(taskTypes: readonly TaskType[], typedItems: unknown) {
  // A task type that stands in two groups shows twice, and is sent once.
  const blocks = new Map(taskTypes.map((taskType) => [keyOf(taskType), taskType]));
  // A Map keeps the place of the first entry for a key and the value of the last. Types A, B, A
  // give two blocks, A then B; the two drawn blocks of A share one path, so text typed in one
  // belongs to both.
  const typedBlocks = Array.from(blocks, ([key, { dataItems }]) => {
    const typed = valueAt(typedItems, [key]);
    // A field that the worker has emptied stays empty, because ?? passes a typed empty string on;
    // the item's own value stands in for a field that was never touched.
    return typed ? listOf(dataItems).map((item) => ({ ...item, value: valueAt(typed, [item.id]) ?? item.value })) : "";
  });
  return getCustomFields(...typedBlocks);
}

interface OwnProps extends RoutedProps {
  formType: AppointmentKind;
}

/** Which of the two forms leads here: it says so itself, but a reload forgets that. */
function placingOf(state: RootState, { formType, location }: OwnProps): Placing {
  const forms = requestForms[formType];
  const { placing = "byHand" } = location.state ?? {};
  // The way named by the location comes first and wins when both forms are filled in. Without
  // location state, and with just the optimised form filled in, placing becomes byHand, that form
  // has no typeAppt, and the search ends at optimised.
  const ways = [placing, "byHand", "optimised"] as const;
  // When neither form holds a task type the named way is kept, and submit then warns instead of
  // sending.
  return ways.find((way) => state[forms[way].model as "scheduleManualForm" | "scheduleOptimForm"].typeAppt) ?? placing;
}

interface DataItemsProps extends OwnProps {
  dataItems: readonly TaskType[];
  placing: Placing;
  dispatch: Dispatch;
}

/** Has the worker fill in what the chosen task types ask for, and sends the request. */
export class DataItemsValidationView extends PureComponent<DataItemsProps> {
  /** What was typed for one site or lead is not for another. */
  private get path(): Path {
    const { formType, placing, location } = this.props;
    return [requestForms[formType][placing].model, "typedItems", location.state?.prevPath ?? ""];
  }

  private submit(send: (request: AppointmentRequest) => void, warn: (text: MessageKey) => void): Thunk {
    // State is read when the thunk runs, not when the button is drawn, so the latest typing is
    // included.
    return (_, getState) => {
      const { formType, dataItems, placing } = this.props;
      const state = getState();
      const forms = requestForms[formType];
      // The chosen types in the form and the blocks to fill in live in different parts of the
      // state, so one can be present without the other and both are checked.
      if (!valueAt(state, [forms[placing].model, "typeAppt"])) return warn(checkErrorType("missing"));
      if (!dataItems.length) return;
      const appointment = state.tasks.newAppointment[formType];
      const dataItem = typedDataItems(dataItems, valueAt(state, this.path));
      // Both levels are copied because the waiting appointment belongs to the store. Another
      // attempt after a failure starts again from the untouched appointment.
      const event = { ...appointment, data: { ...appointment.data, dataItem } };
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
                    path={[...this.path, keyOf(taskType)]}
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

/**
 * withLocation must be the outer wrapper: placingOf reads location from the props that connect
 * receives.
 */
export const ReduxDataItemsValidationView = withLocation(
  connect((state: RootState, props: OwnProps) => ({
    dataItems: state.tasks.dataItems,
    placing: placingOf(state, props),
  }))(DataItemsValidationView),
);
