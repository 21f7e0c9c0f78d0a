/*
 * Shows the settings screen and saves what the worker changes on it. The private-mode flag lives
 * in the store's form model, loaded on mount and reset on leaving, while the slider values live in
 * the component's own state; submitting brings the two together. One submit passes the flag on to
 * background tracking and the application colour, then dispatches the settings to the store.
 * Beside this, a timer asks the phone once a second how many positions it still holds. What the
 * server configured decides which rows appear and whether the limits can be edited.
 */
import Slider from "bv-components/slider";
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import { Control } from "form-model/control";
import { Form } from "form-model/form";
import { loadForm, resetForm } from "form-model/form-actions";
import type { IconName } from "icons/bv-base";
import type { MessageKey } from "language/text";
import { phoneBridge } from "phone/phone";
import { PureComponent } from "react";
import { connect } from "react-redux";
import { Link } from "router/router";
import { Content, changeAppMainColor, Footer, mainColor, Notif, privateModeColor } from "../components/base-components";
import { FormFieldSettings, ToggleCheckBox } from "../components/form-components";
import { MailAddress } from "../components/mail-address";
import { Navbar, NavbarLink, NavbarSubmit } from "../components/navbar-components";
import type { ScreenProps } from "../components/screen-props";
import { mailToContact } from "../contact/contact-links";
import { setPrivateStyleIndex } from "../store/app-slice";
import type { SettingsState } from "../store/settings-types";
import { isPrivateLife, searchLimits } from "../store/settings-values";
import type { Dispatch, RootState } from "../store/state";
import { enableBgGeo, saveSettings } from "./settings-actions";

/**
 * Loading, resetting and the switch itself must all use this same path, or the switch would show a
 * value that submitting doesn't read.
 */
const privatePath = "settingsForm.privateLifeMode";

/** Milliseconds between two looks at the positions that the phone still keeps. */
const countPeriod = 1000;

/** The limits of a search around, as the worker may set them. */
const limits = [
  {
    field: "maxDis",
    label: "settings.distance",
    unit: "km",
    upperLimit: "searchAroundMaxTravelDistanceKilometersUpperLimit",
  },
  {
    field: "maxTime",
    label: "settings.travelTime",
    unit: "min",
    upperLimit: "searchAroundMaxTravelTimeMinutesUpperLimit",
  },
  { field: "maxRes", label: "settings.numberRes", unit: "", upperLimit: "searchAroundMaxResultsUpperLimit" },
] as const;

/** Where each slider ends: the server's upper limits when it sets them all, else twice the values it starts from. */
function highestLimits(settings: SettingsState) {
  const upper = limits.map(({ upperLimit }) => settings[upperLimit]);
  // The worker's own choices are blanked out first, so the result holds the configured values.
  // Otherwise the scale would grow with each save: a saved 80 km would give an end of 160.
  const usual = searchLimits({ ...settings, maxDis: null, maxTime: null, maxRes: null });
  // One missing or zero upper limit discards all three. With starting values of 50 km, 60 minutes
  // and 20 results, the sliders then end at 100, 120 and 40.
  return upper.every(Boolean) ? upper : limits.map(({ field }) => 2 * usual[field]);
}

const applicationNames: Readonly<Record<string, MessageKey>> = { vlmobile: "appli.title", pvmobile: "appli.titlePV" };

/**
 * Passed in by the parent rather than read from the store. The name picks the title and whether
 * the server address is shown; version and build are joined with a dot, so 2.4 and 17 read as
 * 2.4.17.
 */
export type ApplicationProps = Pick<ScreenProps, "paramName" | "paramVersion" | "paramBuild">;

const Title = ({ id }: { id: MessageKey }) => <Message id={id} as="h2" className="settings-title" />;

const LinkRow = ({ to, label }: { to: string; label: MessageKey }) => (
  <FormFieldSettings>
    <Link to={to} className="settings-link">
      <Message id={label} />
      <SVGIcon raw name="chevron_right" />
    </Link>
  </FormFieldSettings>
);

const ButtonContent = ({ icon, label }: { icon: IconName; label: MessageKey }) => (
  <>
    <SVGIcon raw name={icon} color="#FFFFFF" />
    <Message id={label} />
  </>
);

interface SettingsFormProps extends ApplicationProps, ReturnType<typeof mapSettingsFormStateToProps> {
  dispatch: Dispatch;
}

interface SettingsFormState {
  /**
   * True from the submit until the notice is closed.
   */
  saveSuccess: boolean;
  /** Positions that the phone has not yet uploaded. */
  positions: number;
  /**
   * The sliders' present values, which reach the store only on submit; leaving the screen drops
   * them.
   */
  limits: ReturnType<typeof searchLimits>;
}

/**
 * Here isPrivate is the flag as it stands in the form, possibly not yet saved, whereas the saved
 * mode is worked out from settings and workerId.
 */
const mapSettingsFormStateToProps = ({ app, login, settings, settingsForm }: RootState) => ({
  settings,
  privateStyleIndex: app.privateStyleIndex,
  isPrivate: settingsForm.privateLifeMode,
  serverUrl: login.serverUrl,
  workerId: login.workerId,
  deviceId: login.deviceId,
});

/**
 * As a PureComponent it skips rendering when the polled count hasn't changed, which matters with a
 * state update every second.
 */
class SettingsForm extends PureComponent<SettingsFormProps, SettingsFormState> {
  override state: SettingsFormState = {
    saveSuccess: false,
    positions: 0,
    limits: searchLimits(this.props.settings),
  };
  /**
   * Read once at creation, so it remains the mode found on opening the screen, even after a save
   * has changed the settings.
   */
  private readonly storedMode = isPrivateLife(this.props.settings, this.props.workerId);
  private timer?: ReturnType<typeof setInterval>;

  override componentDidMount() {
    // Without a bridge that offers background positions no timer starts and the count stays at 0.
    // With one, the first count is asked for after a full period.
    if (phoneBridge()?.backgroundPosition) this.timer = setInterval(this.getPosStored, countPeriod);
    // Needed even when the switch is hidden, because handleSubmit takes the flag from the form and
    // would otherwise save something other than the stored mode.
    this.props.dispatch(loadForm(privatePath, this.storedMode));
  }

  override componentWillUnmount() {
    // Does nothing if no timer was started.
    clearInterval(this.timer);
    // The form model outlives this component, so a change that wasn't saved is taken back here.
    this.props.dispatch(resetForm(privatePath));
  }

  /**
   * An arrow function held in a field, so that setInterval can call it with the right this. A
   * failed request is ignored on purpose: the last count stays on screen and the next tick asks
   * again.
   */
  private readonly getPosStored = () =>
    phoneBridge()
      ?.backgroundPosition?.getCount()
      .then(
        (positions) => this.setState({ positions }),
        () => {},
      );

  /**
   * The flag comes from the submitted form, the limits from the component state. Server address
   * and worker id are passed through unchanged from the login, since the save action carries them
   * as well.
   */
  private readonly handleSubmit = ({ privateLifeMode }: SettingsState) => {
    const { dispatch, settings, privateStyleIndex, serverUrl, workerId, deviceId } = this.props;
    const { maxDis, maxTime, maxRes } = this.state.limits;
    this.setState({ saveSuccess: true });
    enableBgGeo(privateLifeMode, settings.trackingServer, deviceId);
    // Lets changeAppMainColor put its style index and colour into the store; that index comes back
    // as privateStyleIndex at the next submit.
    const report = (index: number | null, color: string | null) => dispatch(setPrivateStyleIndex(index, color));
    changeAppMainColor(privateModeColor, privateStyleIndex, report, privateLifeMode, this);
    dispatch(saveSettings(privateLifeMode, serverUrl, workerId, maxDis, maxTime, maxRes));
  };

  /**
   * Without the server's permission nothing is rendered, and saving then keeps the mode loaded on
   * mount. The icon's colour follows the form, so it changes with the switch, before any save.
   */
  private renderPrivateLife() {
    const { settings, isPrivate } = this.props;
    return (
      settings.canUserDisableTracking && (
        <FormFieldSettings>
          <Control
            path={privatePath}
            kind="flag"
            startValue={this.storedMode}
            component={ToggleCheckBox}
            label="settings.privLife"
            labelStyle={{ fontWeight: "bold" }}
            icon="incognito"
            iconProps={{ color: isPrivate ? privateModeColor : "#D4D4D5" }}
          />
        </FormFieldSettings>
      )
    );
  }

  private renderLimits() {
    const { settings } = this.props;
    const highest = highestLimits(settings);
    // The place in the list also indexes highest, which works because highestLimits maps over the
    // same array in the same order.
    return limits.map(({ field, label, unit }, place) => {
      const value = this.state.limits[field];
      // A configuration that says nothing about this right grants it; only an explicit false turns
      // the sliders into plain text.
      if (!(settings.canUserChangeConfiguration ?? true))
        return <FormFieldSettings key={field} label={label} defaultValue={`${value} ${unit}`.trim()} />;
      // Each change updates the state from its previous value and replaces one field, so quick
      // changes to different sliders don't undo one another.
      return (
        <FormFieldSettings key={field} className="settings-limit">
          <Message id={label} as="label" />
          <span>{unit}</span>
          <Slider
            max={highest[place]}
            defaultValue={value}
            hideLeftLabel
            style={{ width: "100%", margin: 0 }}
            onChanged={(chosen) => this.setState(({ limits }) => ({ limits: { ...limits, [field]: chosen } }))}
          />
        </FormFieldSettings>
      );
    });
  }

  /**
   * The row appears only if a support address is configured; choosing it hands the click and the
   * address to mailToContact.
   */
  private renderSupport() {
    const { supportMailAddress } = this.props.settings;
    return (
      supportMailAddress && (
        <FormFieldSettings
          label="settings.mailContact"
          defaultValue={<MailAddress>{supportMailAddress}</MailAddress>}
          icon="email"
          func={(event) => mailToContact(event, supportMailAddress)}
        />
      )
    );
  }

  private renderFooter() {
    // Taken from the unsaved flag, so the save button previews the colour as soon as the switch is
    // moved.
    const backgroundColor = this.props.isPrivate ? privateModeColor : mainColor;
    const style = { backgroundColor };
    return (
      <Footer>
        <Navbar currentNavClass="a">
          <NavbarLink back className="settings-button" width="50%" uiBlockType="a" style={{ style }}>
            <ButtonContent icon="close" label="settings.buttonCancel" />
          </NavbarLink>
          <NavbarSubmit className="settings-button" width="50%" uiBlockType="b" style={style}>
            <ButtonContent icon="check" label="settings.buttonSave" />
          </NavbarSubmit>
        </Navbar>
      </Footer>
    );
  }

  override render() {
    const { settings, serverUrl, paramName, paramVersion, paramBuild } = this.props;
    const { saveSuccess, positions } = this.state;
    // Undefined while no response has been recorded, and then the row is left out. The ternary
    // below also hides a 0, which && would print on the screen.
    const lastStatus = settings.bvLocationResponse.at(-1);
    return (
      <Form<SettingsState> model="settingsForm" onSubmit={this.handleSubmit} className="settings-form">
        <Content>
          <Title id="settings.data" />
          {this.renderPrivateLife()}
          <LinkRow to="/privacy" label="settings.privacyPolicy" />
          <Title id="settings.config" />
          {this.renderLimits()}
          <Title id="settings.about" />
          {paramName === "vlmobile" && <FormFieldSettings label="settings.serverURL" defaultValue={serverUrl} />}
          <FormFieldSettings label="settings.appName" defaultValue={applicationNames[paramName]} />
          <FormFieldSettings label="settings.versionNumber" defaultValue={`${paramVersion}.${paramBuild}`} />
          <FormFieldSettings label="settings.editorName" defaultValue="BREVALIS SAS" />
          {this.renderSupport()}
          <LinkRow to="/licence" label="settings.CGU" />
          <Title id="settings.tool" />
          <FormFieldSettings label="settings.numberPosition" defaultValue={String(positions)} />
          {lastStatus ? (
            <FormFieldSettings label="unavailabilities.titleStatus" defaultValue={String(lastStatus)} />
          ) : null}
          <LinkRow to="/diagnostic" label="settings.diagnostic" />
        </Content>
        {this.renderFooter()}
        {saveSuccess && (
          <Notif type="SUCCESS" text="settings.labelPopupSaved" onClose={() => this.setState({ saveSuccess: false })} />
        )}
      </Form>
    );
  }
}

/**
 * With no second argument, connect also passes in dispatch, on which the component relies.
 */
export const ReduxSettingsForm = connect(mapSettingsFormStateToProps)(SettingsForm);
