import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import { resetForm } from "form-model/form-actions";
import { toPath, valueAt } from "form-model/path";
import { type MouseEvent, PureComponent } from "react";
import { connect } from "react-redux";
import type { Dispatch } from "../store/state";
import { Button } from "./buttons";
import { ModelText } from "./model-fields";
import { getCurrentPosition } from "./position";

interface PlaceFields {
  /** What the paths of the model's fields begin with: "newLeadForm.leadPlace". */
  path: string;
  /** What the names of the inputs begin with: "placeLead". */
  name: string;
}

const addressTexts = {
  Addr: { name: "defAddress", placeholder: "unavailabilities.addPlace.adress" },
  PC: { name: "defPC", placeholder: "unavailabilities.addPlace.cp" },
  City: { name: "defCity", placeholder: "unavailabilities.addPlace.city" },
  Country: { name: "defCountry", placeholder: "leads.addPlace.country" },
} as const;

type AddressField = keyof typeof addressTexts;

interface AddressProps extends PlaceFields {
  fields: readonly AddressField[];
  /** Written into the model when the address is shown; what it lacks leaves the model as it is. */
  address: Partial<Record<AddressField, string>>;
}

const PlaceAddress = ({ path, name, fields, address }: AddressProps) =>
  fields.map((field) => (
    <ModelText
      key={field}
      path={path + field}
      name={`${name}-${addressTexts[field].name}`}
      placeholder={addressTexts[field].placeholder}
      startValue={address[field]}
    />
  ));

interface PositionState {
  classGeolocationIconButton: string;
  /** A search has ended. */
  isGeolocated: boolean;
  /** The last search has found a position. */
  isAvailable: boolean;
  coordsCurrent: { lon?: number; lat?: number };
}

interface PositionProps extends PlaceFields {
  foundText?: string;
  keepsModel?: boolean;
}

/** Finds where the phone is, and lets the worker correct it. */
class FoundPosition extends PureComponent<PositionProps & { isKnown: boolean; dispatch: Dispatch }, PositionState> {
  override state: PositionState = {
    classGeolocationIconButton: this.props.isKnown ? "icon-gps-white" : "icon-gpsOff-white",
    isGeolocated: this.props.isKnown,
    isAvailable: this.props.isKnown,
    coordsCurrent: {},
  };

  override componentDidMount() {
    if (!this.props.isKnown) this.forget();
  }

  /** A position that is not shown any more must not be sent. */
  private forget() {
    const { path, dispatch } = this.props;
    for (const axis of ["Lon", "Lat"]) dispatch(resetForm(path + axis));
  }

  private readonly locate = (event: MouseEvent) => {
    event.preventDefault();
    this.forget();
    this.setState({ classGeolocationIconButton: "icon-gpsNotFixed-white", isAvailable: false });
    getCurrentPosition(
      ({ coords }) => this.updateCurrentCoords({ lon: coords.longitude, lat: coords.latitude }),
      undefined,
      this.errorUpdateCurrentCoords,
    );
  };

  private readonly updateCurrentCoords = (coordsCurrent: PositionState["coordsCurrent"]) =>
    this.setState({
      classGeolocationIconButton: "icon-gps-white",
      isGeolocated: true,
      isAvailable: true,
      coordsCurrent,
    });

  private readonly errorUpdateCurrentCoords = () =>
    this.setState({ classGeolocationIconButton: "icon-gpsOff-white", isGeolocated: true, isAvailable: false });

  private renderResult() {
    const { path, name, foundText } = this.props;
    const { isGeolocated, isAvailable, coordsCurrent } = this.state;
    if (!isGeolocated) return null;
    if (!isAvailable) return <Message id="error.textPositionTimeout" as="p" />;
    return (
      <>
        {foundText && <Message id={foundText} as="p" className="position-found" />}
        <ModelText path={`${path}Lon`} name={`${name}-defLon`} startValue={coordsCurrent.lon} />
        <ModelText path={`${path}Lat`} name={`${name}-defLat`} startValue={coordsCurrent.lat} />
      </>
    );
  }

  override render() {
    return (
      <>
        <Button
          id="buttonMyGeolocation"
          className={clsx("geolocate-button", this.state.classGeolocationIconButton)}
          onClick={this.locate}
        >
          <Message id="unavailabilities.geolocate" />
        </Button>
        {this.renderResult()}
      </>
    );
  }
}

const PlacePosition = connect((state: object, { path, keepsModel = false }: PositionProps) => ({
  isKnown: keepsModel && valueAt(state, toPath(`${path}Lon`)) !== "",
}))(FoundPosition);

interface PlaceDetailsProps extends PlaceFields {
  /** How the worker gives the place. */
  place: string;
  fields: readonly AddressField[];
  defaultAddress?: AddressProps["address"];
  /** Told beside a position that was found. */
  foundText?: string;
  /** The model has the place already. */
  keepsModel?: boolean;
}

const noAddress = { Addr: "", PC: "", City: "", Country: "" };

/** What belongs to the chosen way of giving a place; it starts anew with each choice. */
export function PlaceDetails({
  place,
  fields,
  defaultAddress = {},
  foundText,
  keepsModel,
  ...names
}: PlaceDetailsProps) {
  if (place === "myPosition") return <PlacePosition {...names} foundText={foundText} keepsModel={keepsModel} />;
  if (place !== "anAddress" && place !== "defaultAddress") return null;
  const address = place === "anAddress" ? noAddress : defaultAddress;
  return <PlaceAddress key={place} {...names} fields={fields} address={keepsModel ? {} : address} />;
}
