/*
 * Shows the closing stage of an appointment: the summary, the photos and signatures taken so far,
 * and below them either the buttons for what can be collected or the form for the customer's
 * report. openClientReport in the screen's state switches between these two. The tab holds no
 * state itself; the comment and rating being entered live in the screen until ReportFooter
 * dispatches them for the record. signaturesOf feeds both the buttons and the signatures shown, so
 * the same settings govern both.
 */
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import {
  type ActionButtonItem,
  ActionButtonsGroup,
  Content,
  FieldDetailsBlock,
  mainColor,
  StarGroup,
  SubHeader,
  taskTabs,
} from "../../components/base-components";
import { PhotosView } from "../../components/photo-component";
import { SignatureView } from "../../components/signature-component";
import { listOf } from "../../store/list-of";
import { addClientFeedback } from "../event-actions";
import type { TabProps } from "./appointment-props";
import { LongText } from "./data-item-fields";
import { FooterBar } from "./footer-bar";
import { hasSummary, ReportSummary } from "./report-summary";
import { withEntered } from "./sending";

/**
 * These badges are spread into a button, next to its icon and label: this one where something has
 * been collected, the next one where the caller wants a gap pointed out.
 */
const done = { hasBadge: true, badgeIcon: "check", badgeColor: "#06CE00", badgePos: "bottom" } as const;
const missing = { hasBadge: true, badgeIcon: "exclamation", badgeColor: "#FF0000", badgePos: "top" } as const;

/**
 * Gives an entry for each signature the settings ask for, signed or not. A setting that is off
 * leaves a falsy value in the array, which the filter removes before the cast names the type of
 * the rest.
 */
const signaturesOf = ({ event, settings }: TabProps) => {
  const { canSignMissions, canSignMissionsByWorker } = settings;
  // The client's label changes as soon as the worker signs too, because two buttons then have to
  // be told apart.
  const clientLabel = canSignMissionsByWorker ? "task.labelClientSignature" : "task.labelSignature";
  // The worker's signature is read from the first of the other attachments; later ones are not
  // looked at.
  return [
    canSignMissions && { id: "sign-client", label: clientLabel, sign: event.attachment?.signature },
    canSignMissionsByWorker && {
      id: "sign-worker",
      label: "task.labelWorkerSignature",
      sign: listOf(event.otherAttachments)[0]?.signature,
    },
  ].filter((signature) => signature) as { id: "sign-client" | "sign-worker"; label: string; sign?: string | null }[];
};

/** The buttons that lead to the signatures and the photos; each tells what is there. */
export function captureButtons(props: TabProps, badgeOfMissing?: Partial<ActionButtonItem>): ActionButtonItem[] {
  const { event, settings, screen } = props;
  const { photos = [] } = event;
  // Spreading undefined adds nothing, so without badgeOfMissing an open signature gets a plain
  // button. actionButtons passes the red mark instead.
  const signatures = signaturesOf(props).map(
    ({ id, label, sign }): ActionButtonItem => ({
      icon: "draw",
      iconLabel: label,
      // Both values go into one update, so the screen cannot redirect with the identifier of an
      // earlier press.
      onClickFunc: () => screen.setState({ redirectToSign: true, signIdentifier: id }),
      ...(sign ? done : badgeOfMissing),
    }),
  );
  // The counter takes in every photo, the check mark needs at least one that is uploaded: three
  // photos still waiting show a 3 and no mark. Unlike a signature, a lack of photos is never
  // marked as missing.
  const photoButton: ActionButtonItem = {
    icon: "camera",
    iconLabel: "photo.label",
    onClickFunc: () => screen.setState({ redirectToPhotos: true }),
    hasCounter: true,
    count: photos.length,
    ...(photos.some(({ uploaded }) => uploaded) && done),
  };
  return settings.canAddMissionsPhotos ? [...signatures, photoButton] : signatures;
}

/** What is left to collect at the customer's. */
function actionButtons(props: TabProps): ActionButtonItem[] {
  const { event, settings, screen } = props;
  const { clientComment, clientRating } = event;
  // Looks at the record, not at what is being typed. Once it holds a comment or a rating, a press
  // brings up the alert instead of the form; an empty comment and a rating of 0 count as not
  // given.
  const openClientReport = () => {
    if (clientComment || clientRating) screen.openAlert("appli.alert", "task.ClientReportValidated");
    else screen.setState({ openClientReport: true });
  };
  // The check mark takes both parts: a rating of 4 without a comment leaves the button unmarked.
  const clientReport: ActionButtonItem = {
    icon: "account",
    iconLabel: "task.labelClientReport",
    onClickFunc: openClientReport,
    ...(clientComment && clientRating ? done : undefined),
  };
  return [...(settings.canFillClientReport ? [clientReport] : []), ...captureButtons(props, missing)];
}

/** The form is longer than the buttons in whose place it opens. */
const bringIntoView = (form: HTMLElement | null) => form?.scrollIntoView({ block: "center" });

/**
 * Both inputs are controlled by the screen's state, so each change passes through setState and
 * renders the tab again.
 */
function ClientReport({ state, screen, appColor }: TabProps) {
  return (
    <FieldDetailsBlock title="task.labelClientReport" titleIcon="account" circularIcon>
      <LongText
        id="client_comment"
        label="task.labelComment"
        value={state.clientComment}
        onChange={({ target }) => screen.setState({ clientComment: target.value })}
      />
      <p className="label-input-field">
        <Message id="task.labelSatisfaction" />
      </p>
      <StarGroup
        size={5}
        selected={state.clientRating}
        color={appColor ?? mainColor}
        onChange={(clientRating) => screen.setState({ clientRating })}
      />
    </FieldDetailsBlock>
  );
}

/** Whether the tab has anything to show. */
export const hasReport = (props: TabProps): boolean => hasSummary(props) || actionButtons(props).length > 0;

/** Sums up the appointment, and collects what the customer has to say and to sign. */
export function ReportTab(props: TabProps) {
  const { event, settings, screen, state } = props;
  // Only signatures that exist are shown here, whereas the buttons include the open ones. The cast
  // of sign to a string further down relies on this filter.
  const signatures = signaturesOf(props).filter(({ sign }) => sign);
  const buttons = actionButtons(props);
  // The ref bringIntoView has to remain one function outside the component. React calls a ref
  // function again whenever its identity changes, so an inline one would scroll the form at each
  // typed letter. On removal it receives null, which its optional call allows for.
  return (
    <>
      <SubHeader color={taskTabs.report.color}>
        <Message id="task.labelClientReport" />
      </SubHeader>
      <Content className="report">
        {/* A new planning replaces the record, but not what was entered. */}
        <ReportSummary {...props} event={withEntered(props)} />
        {settings.canAddMissionsPhotos && event.photos?.length ? (
          <FieldDetailsBlock title="photo.labelPlural">
            <PhotosView photos={event.photos} />
          </FieldDetailsBlock>
        ) : null}
        {signatures.length > 0 && (
          <div ref={screen.signReportBlockRef}>
            <FieldDetailsBlock title="task.labelSignaturePlural">
              <div className="report-signatures">
                {signatures.map(({ id, sign, label }) => (
                  <SignatureView key={id} sign={sign as string} label={label} />
                ))}
              </div>
            </FieldDetailsBlock>
          </div>
        )}
        {state.openClientReport ? (
          <div ref={bringIntoView}>
            <ClientReport {...props} />
          </div>
        ) : (
          buttons.length > 0 && (
            <div ref={screen.actionButtonsRef}>
              <ActionButtonsGroup actionButtonArrays={buttons} />
            </div>
          )
        )}
      </Content>
    </>
  );
}

/** Stands in the status footer's place while the client's report is open. */
export function ReportFooter({ screen, state, recordKey, dispatch }: TabProps) {
  const badge = <SVGIcon raw name="account" size={20} color="#FFFFFF" className="report-footer-badge" />;
  // Cancelling does no more than this, so the comment and rating typed so far stay in the screen's
  // state.
  const close = () => screen.setState({ openClientReport: false });
  const onValidateClientReport = () => {
    // Takes the values from the screen's state, not from the record, which does not have them
    // before this action.
    dispatch(addClientFeedback(recordKey, state.clientComment, state.clientRating));
    close();
  };
  return (
    <FooterBar
      left={{ icon: "close", label: "task.buttonCancel", badge, onPress: close }}
      right={{ icon: "check", label: "task.buttonValidate", badge, onPress: onValidateClientReport }}
    />
  );
}
