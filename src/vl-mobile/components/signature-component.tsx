/*
 * Lets somebody sign on a drawing surface and shows the result as an image, either on a page of
 * its own or as a block within a screen. `SignatureCapture` holds the shared course: read the
 * surface, hand the drawing to `keep`, then switch the state so that the image takes the surface's
 * place. The two subclasses differ in how they store and remove: the page calls the functions it
 * is given, the block dispatches the actions that its functions return. A drawing saved here is
 * shown ahead of the stored one.
 */
import { Message } from "bv-react-utils/intl";
import { createRef, type MouseEvent, PureComponent, type RefObject, type SyntheticEvent } from "react";
import { connect } from "react-redux";
import type { CallingScreen } from "requests/calling-screen";
import type { AnyAction, Dispatch } from "../store/state";
import { ActionButtonsGroup } from "./action-bars";
import { Button } from "./buttons";
import { CaptureHeader } from "./capture-header";
import { Content, Page } from "./page";
import { SignatureSurface } from "./signature-surface";

const svgPrefix = "data:image/svg+xml;base64,";
/**
 * A blank picture that takes the place of one the browser cannot draw.
 */
const emptyImage = "data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg' width='320' height='200'/%3E";

/** A signature may come from elsewhere, so it is only ever drawn as an image: nothing in it can run. */
function SignatureImage({ sign }: { sign: string }) {
  // The replacement is itself a valid image, so setting it does not set off this handler again.
  const showNothing = (event: SyntheticEvent<HTMLImageElement>) => {
    event.currentTarget.src = emptyImage;
  };
  // Base64 has no comma in its alphabet, so a comma marks a complete data URL, and a text without
  // one is bare base64 that still needs the prefix: `AAAA` becomes
  // `data:image/svg+xml;base64,AAAA`.
  return <img id="imageSign" src={sign.includes(",") ? sign : svgPrefix + sign} alt="" onError={showNothing} />;
}

interface CaptureState {
  isSigning: boolean;
  isSaved: boolean;
  /** Saved here: the SVG data URL, or null when nothing was drawn. */
  signatureData: string | null;
}

/** What the signature page and the inline block do alike. */
abstract class SignatureCapture<Props> extends PureComponent<Props, CaptureState> {
  override state: CaptureState = { isSigning: false, isSaved: false, signatureData: null };
  /**
   * Empty while the image or the start button is shown, hence the optional calls on it.
   */
  protected readonly surface = createRef<SignatureSurface>();

  /**
   * Called before the state changes; null means that the surface was empty when it was saved.
   */
  protected abstract keep(signature: string | null): void;
  protected abstract remove(): void;

  /** The signature to show in place of the surface. */
  protected shown(stored?: string | null) {
    const { isSaved, signatureData } = this.state;
    // A save without a drawing leaves `signatureData` null, so the stored signature, if there is
    // one, is shown again.
    return (isSaved && signatureData) || stored;
  }

  protected readonly resetSignature = (event: MouseEvent) => {
    event.preventDefault();
    this.surface.current?.clear();
  };

  /**
   * Wipes the strokes and leaves the signing without calling `keep` or `remove`, so what is stored
   * stays as it is.
   */
  protected readonly cancelSignature = (event: MouseEvent) => {
    this.resetSignature(event);
    this.setState({ isSigning: false });
  };

  /**
   * The surface has to be read first: once `isSigning` is false and there is a signature, it is no
   * longer drawn and the strokes go with it.
   */
  protected saveSignature(event: MouseEvent) {
    event.preventDefault();
    const signatureData = this.surface.current?.read() ?? null;
    this.keep(signatureData);
    this.setState({ isSigning: false, isSaved: true, signatureData });
  }

  /**
   * Clearing `signatureData` here is not enough to hide a stored signature: unless signing starts
   * again, `shown` falls back to it until the owner's prop is empty too.
   */
  private removeSignature(event: MouseEvent, isSigning: boolean) {
    this.resetSignature(event);
    this.remove();
    this.setState({ isSigning, isSaved: false, signatureData: null });
  }

  /**
   * Deleting returns to the state before signing; updating also removes the old signature at once,
   * but opens an empty surface for the next one. Cancelling after that does not bring the old one
   * back.
   */
  protected readonly deleteSignature = (event: MouseEvent) => this.removeSignature(event, false);
  protected readonly updateSignature = (event: MouseEvent) => this.removeSignature(event, true);
}

/** The screen that the signature page stands in for. */
interface SignatureOwner extends CallingScreen {
  readonly signReportBlockRef?: RefObject<Element | null>;
  readonly actionButtonsRef?: RefObject<Element | null>;
}

type SignatureId = "sign-client" | "sign-worker";

interface SignatureManagementProps {
  /** The key of the appointment record. */
  signId: string;
  title: string;
  identifier?: SignatureId;
  signatureName?: string;
  /** The stored signature. */
  signReadOnly?: string | null;
  addSign?(id: string, signature: string | null, name?: string): void;
  deleteSign?(id: string): void;
  /** Its field `redirectToSign` shows the page. */
  comp: SignatureOwner;
}

export class SignatureManagement extends SignatureCapture<SignatureManagementProps> {
  // A pad stays open when a planning brings a signature meanwhile: somebody may be signing.
  override state: CaptureState = { isSigning: !this.props.signReadOnly, isSaved: false, signatureData: null };

  protected keep(signature: string | null) {
    const { signId, signatureName, addSign } = this.props;
    addSign?.(signId, signature, signatureName);
  }

  protected remove() {
    this.props.deleteSign?.(this.props.signId);
  }

  /**
   * Saving comes first, because leaving takes the page and its surface off the screen.
   */
  private readonly saveAndLeave = (event: MouseEvent) => {
    this.saveSignature(event);
    this.onClickBackBtn();
  };

  /**
   * Serves as a click handler and is also called without an event after saving. Scrolling waits
   * for the callback of `setState`, when the owner has drawn its blocks again and the refs can
   * point to them; the report block is preferred to the action buttons.
   */
  private readonly onClickBackBtn = (event?: MouseEvent) => {
    event?.preventDefault();
    const { comp } = this.props;
    comp.setState?.({ redirectToSign: false }, () => {
      const block = comp.signReportBlockRef?.current ?? comp.actionButtonsRef?.current;
      block?.scrollIntoView();
    });
  };

  override render() {
    const { title, identifier, signReadOnly } = this.props;
    // An open pad wins over any signature. The same value picks the buttons' work: with an image,
    // reset removes the signature and opens the pad, and the check just leaves; with the pad,
    // reset wipes the strokes, and the check saves before leaving.
    const signature = !this.state.isSigning && this.shown(signReadOnly);
    return (
      <Page id="signatureManagePage">
        <CaptureHeader title={title} onBack={this.onClickBackBtn} />
        <Content className="signature-content">
          {signature ? (
            <SignatureImage sign={signature} />
          ) : (
            <SignatureSurface ref={this.surface} identifier={identifier} />
          )}
          <ActionButtonsGroup
            className="capture-buttons"
            actionButtonArrays={[
              {
                icon: "refresh",
                name: "task.buttonReset",
                onClickFunc: signature ? this.updateSignature : this.resetSignature,
              },
              { icon: "check", onClickFunc: signature ? this.onClickBackBtn : this.saveAndLeave },
            ]}
          />
        </Content>
      </Page>
    );
  }
}

export function SignatureView({ sign, label }: { sign: string; label: string }) {
  return (
    <div className="signature-view">
      <SignatureImage sign={sign} />
      <Message id={label} />
    </div>
  );
}

interface SignatureProps {
  eventId: string;
  signatureReadOnly?: string | null;
  identifier?: SignatureId;
  signatureName?: string;
  /** Of the button that starts the signing. */
  buttonLabel: string;
  /**
   * Both only make an action; `keep` and `remove` dispatch it.
   */
  addSign(id: string, signature: string | null, name?: string): AnyAction;
  deleteSign(id: string): AnyAction;
  dispatch: Dispatch;
}

/** A block of a screen to sign in. */
export class Signature extends SignatureCapture<SignatureProps> {
  protected keep(signature: string | null) {
    const { dispatch, addSign, eventId, signatureName } = this.props;
    dispatch(addSign(eventId, signature, signatureName));
  }

  protected remove() {
    const { dispatch, deleteSign, eventId } = this.props;
    dispatch(deleteSign(eventId));
  }

  private defineDefaultIHM() {
    const start = (event: MouseEvent) => {
      event.preventDefault();
      this.setState({ isSigning: true });
    };
    return (
      <Button svgIcon="draw" onClick={start}>
        <Message id={this.props.buttonLabel} />
      </Button>
    );
  }

  private defineSigningIHM() {
    return (
      <>
        <SignatureSurface ref={this.surface} identifier={this.props.identifier} />
        <Button svgIcon="replay" onClick={this.resetSignature}>
          <Message id="task.buttonReset" />
        </Button>
        <div className="signature-choices">
          <Button onClick={this.cancelSignature}>
            <Message id="settings.buttonCancel" />
          </Button>
          <Button onClick={(event) => this.saveSignature(event)}>
            <Message id="settings.buttonSave" />
          </Button>
        </div>
      </>
    );
  }

  private defineSavedIHM(signature: string) {
    return (
      <>
        <SignatureImage sign={signature} />
        <div className="signature-choices">
          <Button onClick={this.deleteSignature}>
            <Message id="task.buttonDelete" />
          </Button>
          <Button onClick={this.updateSignature}>
            <Message id="task.buttonUpdate" />
          </Button>
        </div>
      </>
    );
  }

  override render() {
    // Three views are possible: the surface while signing, even if a signature is stored;
    // otherwise the image with its choices; and without a signature the button that starts the
    // signing.
    const signature = this.shown(this.props.signatureReadOnly);
    if (this.state.isSigning) return this.defineSigningIHM();
    return signature ? this.defineSavedIHM(signature) : this.defineDefaultIHM();
  }
}

/**
 * Nothing is read from the store: `connect` is here for the `dispatch` that it passes when no
 * second argument is given. Callers hand in the stored signature as `sign`, which arrives as
 * `signatureReadOnly`. The cast to `never` switches off the check of the props between the two.
 */
export const ReduxSignature = connect((_state, { sign }: { sign?: string | null }) => ({ signatureReadOnly: sign }))(
  Signature as never,
);
