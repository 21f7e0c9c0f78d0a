/*
 * Lets the worker write a new message, answer one, or continue a draft, the route deciding which.
 * The fields live in the store under messageForm, and the screen reads them back as props when a
 * button is pressed. Sending, answering and saving all go through one guarded method, and a
 * listener reports the outcome into the screen's state. A success leads back to the previous
 * screen once its notice closes; a failure leaves the form as it is. Leaving the screen resets the
 * form.
 */
import Input from "bv-components/base/input";
import SVGIcon from "bv-components/svg-icon";
import { I18n, Message } from "bv-react-utils/intl";
import { Control } from "form-model/control";
import { resetForm } from "form-model/form-actions";
import type { ComponentProps } from "react";
import { connect } from "react-redux";
import { goBack } from "router/history";
import {
  type ActionButtonItem,
  ActionButtonsGroup,
  BlockDivider,
  Content,
  Footer,
  Header,
  headerIcon,
  IconButton,
  Page,
} from "../components/base-components";
import { CheckboxComp, CustomDropdown, FormField } from "../components/form-components";
import { MessagePicture, messageMarks, nameOf } from "../components/message-parts";
import { SendingScreen } from "../components/sending-screen";
import { SessionNotice } from "../components/session-notice";
import type { MessageForm, StoredMessage } from "../store/message-types";
import { isSameId } from "../store/same-id";
import type { CoWorker } from "../store/settings-types";
import type { Dispatch, RootState } from "../store/state";
import { fetchReplyMessage, fetchSaveDraftMessage, fetchSendMessage, inSession } from "./message-actions";
import { listener, noOutcome, type Outcome, OutcomeNotice } from "./message-notice";
import { selectMessageFormState, selectMessageSettings } from "./message-records";

type FormType = "create" | "reply" | "sendDraft";

interface NewMessageProps {
  formType: FormType;
  /** The message that is answered, or the draft. */
  messageObj?: StoredMessage;
  /** The worker. */
  resource?: CoWorker;
  coWorkers: readonly CoWorker[];
  msgFormValues: MessageForm;
  settings: ReturnType<typeof selectMessageSettings>;
  isSessionNotFound: boolean;
  dispatch: Dispatch;
}

interface NewMessageState extends Outcome {
  isSending: boolean;
}

/**
 * Defined once outside the class because React compares component types by identity. Created
 * inside render, it would be a new type each time, and the textarea would be rebuilt and lose
 * focus while typing.
 */
const MessageText = (area: ComponentProps<typeof Input>) => (
  <I18n>{(intl) => <Input {...area} type="textarea" placeholder={intl.getString("message.writePlaceholder")} />}</I18n>
);

/** Writes a message, an answer, or on at a draft. */
export class NewMessageView extends SendingScreen<NewMessageProps, NewMessageState> {
  override state: NewMessageState = { ...noOutcome, isSending: false };

  /** As it was opened: a retrieval that fails meanwhile takes it from the store, but it is still the same draft. */
  private readonly draft = this.props.formType === "sendDraft" ? this.props.messageObj : undefined;

  /**
   * The form is in the store and would outlive the screen, so the next message would open with
   * this one's fields.
   */
  override componentWillUnmount() {
    this.reset();
  }

  private readonly reset = () => this.props.dispatch(resetForm("messageForm"));

  /** A second tap would send the message again. */
  private async send(request: Parameters<typeof inSession>[0]) {
    const { isSending, successNotif } = this.state;
    // A success keeps blocking until its notice is closed, which covers the time between the
    // answer and going back. After a failure successNotif is false, so the worker can try again as
    // soon as isSending falls back.
    if (isSending || successNotif) return;
    this.setState({ isSending: true });
    await this.props.dispatch(inSession(request));
    this.setState({ isSending: false });
  }

  private readonly sendOrReplyMessage = () => {
    const { formType, messageObj, msgFormValues: values } = this.props;
    const { addresseeIds, content } = values;
    // An answer hands over the whole message it replies to. Otherwise only the id of the draft
    // goes along, and it is undefined for a message that did not start as one.
    if (formType === "reply" && messageObj) {
      const report = listener(this, "reply");
      this.send((session) => fetchReplyMessage(session, messageObj, addresseeIds, content, report, values));
      return;
    }
    const report = listener(this, "send");
    this.send((session) => fetchSendMessage(session, addresseeIds, content, report, values, this.draft?.id));
  };

  /**
   * Passes the same draft id as sending does, so that a draft opened again is saved under its own
   * id.
   */
  private readonly saveMessageAsDraft = () => {
    const { msgFormValues: values } = this.props;
    const report = listener(this, "saveDraft");
    this.send((session) => fetchSaveDraftMessage(session, this.draft?.id, values.content, values, report));
  };

  private readonly closeNotice = () => {
    // Read before the outcome is cleared, since it decides whether to go back. When the screen has
    // closed in the meantime, going back would leave whichever screen the worker is on now.
    const { successNotif } = this.state;
    this.setState(noOutcome);
    if (successNotif && !this.hasClosed) goBack();
  };

  private renderSender() {
    const { resource, settings } = this.props;
    return (
      <div className="message-head">
        <MessagePicture resource={resource && [resource]} serverUrl={settings.serverUrl} />
        <strong>{resource && nameOf(resource)}</strong>
      </div>
    );
  }

  private renderAddressee() {
    const { formType, messageObj, coWorkers } = this.props;
    // An answer starts with the sender as its only addressee, a draft with its own addressees, and
    // a new message with none.
    const sender = formType === "reply" && messageObj?.senderId;
    const addresseeIds = sender ? [sender] : this.draft?.addresseeIds;
    return (
      <FormField>
        <Control
          path="messageForm.addresseeIds"
          kind="value"
          component={CustomDropdown}
          label="appli.textToCaps"
          search
          options={coWorkers.map((one) => ({ value: one.id, label: nameOf(one) }))}
          startValue={addresseeIds?.map((id) => coWorkers.find((one) => isSameId(one.id, id))?.id ?? id)}
        />
      </FormField>
    );
  }

  private renderMarks() {
    // A mark the draft has not set gives undefined in place of false, so only set marks provide a
    // start value.
    return messageMarks.map(({ field, icon, color, textColor, label }) => (
      <Control
        key={field}
        path={["messageForm", field]}
        kind="value"
        component={CheckboxComp}
        startValue={this.draft?.[field] || undefined}
        mapProps={(value) => {
          const text = (
            <span className="message-mark" style={value ? { color: textColor } : undefined}>
              <SVGIcon raw name={icon} color={value ? color : "#D4D4D5"} />
              <Message id={label} />
            </span>
          );
          // The form may hold no value yet, and Boolean turns that into false for the checkbox.
          return { value: Boolean(value), label: text };
        }}
      />
    ));
  }

  private getFooterActionBtns() {
    const { formType } = this.props;
    const reset: ActionButtonItem = { icon: "refresh", name: "task.buttonReset", onClickFunc: this.reset };
    const save: ActionButtonItem = { icon: "content_save", onClickFunc: this.saveMessageAsDraft };
    const send: ActionButtonItem = { icon: "send", onClickFunc: this.sendOrReplyMessage };
    // Only a new message can be reset. An answer can only be sent, because drafts are saved
    // without the message they would reply to.
    const buttons = { create: [reset, save, send], sendDraft: [save, send], reply: [send] };
    return (
      <Footer>
        <ActionButtonsGroup className="message-actions" actionButtonArrays={buttons[formType]} />
      </Footer>
    );
  }

  private renderNotice() {
    const { successNotif, errorNotif } = this.state;
    // The outcome of a request goes before the session notice, which would otherwise hide whether
    // the message was sent.
    if (this.props.isSessionNotFound && !successNotif && !errorNotif) return <SessionNotice />;
    return <OutcomeNotice outcome={this.state} failure="message.send.fail" onClose={this.closeNotice} />;
  }

  override render() {
    return (
      <Page id="newMessagePage">
        <Header>
          <IconButton svgIcon="chevron_left" svgIconProps={headerIcon} href="/messageList" />
        </Header>
        <Content>
          {this.renderSender()}
          {this.renderAddressee()}
          {this.renderMarks()}
          <BlockDivider style={{ height: 2, background: "#5ABBED" }} />
          <Control
            path="messageForm.content"
            component={MessageText}
            rows={4}
            className="message-content"
            startValue={this.draft?.content || undefined}
          />
          {this.renderNotice()}
        </Content>
        {this.getFooterActionBtns()}
      </Page>
    );
  }
}

/**
 * One shared array, so that a store without colleagues gives the same reference each time. A fresh
 * empty array would make connect see a changed prop and render again at every store change.
 */
const nobody: readonly CoWorker[] = [];

interface RouteProps {
  type: string;
  messageId: string;
}

/**
 * Narrows the route's text to a known form: anything but "reply" and "sendDraft" counts as
 * "create".
 */
const formTypeOf = (type: string): FormType => (type === "reply" || type === "sendDraft" ? type : "create");

/**
 * For a new message the id in the route is a mere placeholder, as in /newMessage/create/new, so it
 * is not looked up. In the other two forms messageObj is undefined when neither list holds the id.
 */
function mapNewMessageStateToProps(state: RootState, { type, messageId }: RouteProps) {
  const coWorkers = state.settings.coWorkersList ?? nobody;
  const formType = formTypeOf(type);
  return {
    formType,
    messageObj: formType === "create" ? undefined : selectMessageFormState(state, messageId),
    resource: coWorkers.find(({ id }) => isSameId(id, state.login.workerId)),
    coWorkers,
    msgFormValues: state.messageForm,
    settings: selectMessageSettings(state),
    isSessionNotFound: state.app.isSessionNotFound,
  };
}

export const ReduxNewMessageView = connect(mapNewMessageStateToProps)(NewMessageView);
