import type { StringTable } from "bv-react-utils/patterns";
import type { FormState } from "form-model/form-reducers";
import type { AppState } from "./application-reducers";

/** Everything the store holds, in the order of the root reducer. Each feature owns its slice. */
export interface RootState {
  app: AppState;
}

export interface AnyAction {
  type: string;
  params?: unknown;
}

/** An asynchronous action; the store runs it and gives back what it returns. */
export type Thunk<Result = void> = (dispatch: Dispatch, getState: () => RootState) => Result;

export interface Dispatch {
  <Result>(action: Thunk<Result>): Result;
  (action: AnyAction): AnyAction;
}

export type { FormState, StringTable };
