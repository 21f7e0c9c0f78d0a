/*
 * Builds a Redux store at import, fills it with sample leads and renders two lead maps beneath one
 * Provider. Settings are dispatched first and leads second, both before the first render, so
 * neither map starts from the bare initial state.
 */
import { Provider } from "react-redux";
import { applyMiddleware, createStore } from "redux";
import { thunk } from "redux-thunk";
import rootReducer from "vl-mobile/application/main";
import { initLeadsList } from "vl-mobile/leads/leads-actions";
import { ReduxLeadMapView } from "vl-mobile/map/component/leadMapView";
import type { Lead } from "vl-mobile/store/lead-types";
import { Sample } from "../sample";

/**
 * x is the longitude and y the latitude. Without a phone number the contact is still there, with
 * cellularPhone undefined, as for leads 1 and 3.
 */
const lead = (leadId: string, name: string, x: number, y: number, cellularPhone?: string): Lead => ({
  leadId,
  name,
  location: {
    address: { addressLine: "7 Station Approach", postalCode: "QX4 2AB", city: "Aldermere" },
    xycoordinates: { x, y },
  },
  contacts: [{ lastName: "Ashworth", cellularPhone }],
});

/**
 * Both maps ask for leadId "2", so a lead with that id has to stay in the list.
 */
const leads = [
  lead("1", "Aldermere Rowing Club", -1.6271, 52.1975),
  lead("2", "The Old Brewery", -1.6188, 52.2037, "07700 900117"),
  lead("3", "Long Meadow Farm Shop", -1.6094, 52.2113),
];

const store = createStore(rootReducer, applyMiddleware(thunk as never) as never);
const { settings } = store.getState();
store.dispatch({
  type: "SETTINGS_INIT",
  params: { settings: { ...settings, mapServer: `${location.origin}/wmts` }, detailSetFields: {}, apply: {} },
});
store.dispatch(initLeadsList(leads));

/**
 * The line runs north, then west, and ends at the position of lead 2. The extent gives the
 * south-west and then the north-east corner of the same path, so moving an end means changing
 * markers, geometry and extent together.
 */
const way = {
  previewMarkers: [
    { id: "departure", lon: -1.6094, lat: 52.1991, color: "#3298CC" },
    { id: "arrival", lon: -1.6188, lat: 52.2037, color: "#E70000", address: "7 Station Approach", city: "Aldermere" },
  ],
  previewGeometry: "LINESTRING(-1.6094 52.1991,-1.6094 52.2037,-1.6188 52.2037)",
  previewExtent: "-1.6188,52.1991;-1.6094,52.2037",
};

export const LeadMaps = () => (
  <Provider store={store}>
    <Sample title="The way to a lead">
      <ReduxLeadMapView isPreview leadId="2" fullViewPath="/leadMap/2" {...way} />
    </Sample>
    <Sample title="All leads, one of them chosen">
      <div style={{ position: "relative", height: 560 }}>
        <ReduxLeadMapView leadId="2" />
      </div>
    </Sample>
  </Provider>
);
