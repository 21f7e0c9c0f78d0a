/*
 * Keeps the maps' customers, colleagues' positions and last error: a new list replaces the old one
 * and clears the error, while a failure changes the error alone, so earlier lists stay usable.
 */
import type { MapState } from "../store/map-types";
import { tableReducer } from "../store/reducer-table";
import type { MapAction } from "./map-actions";

export const initialMapState: MapState = { customers: [], workers: [], error: "" };

const mapReduce = tableReducer<MapState, MapAction>(initialMapState, {
  INIT_CUSTOMER_AROUND_LIST: (map, customers) => ({ ...map, customers, error: "" }),
  SEARCH_CUSTOMER_ERROR: (map, { codeError }) => ({ ...map, error: codeError }),
  INIT_WORKERS_POSITIONS: (map, workers) => ({ ...map, workers, error: "" }),
  GET_ERROR: (map, error) => ({ ...map, error }),
});

export default mapReduce;
