import { combineReducers } from "redux";
import { applicationReduce } from "./application-reducers";
import type { RootState } from "./state";

export { detectLanguage, usedStrings } from "language/choice";

/** Every slice and every form model, in the order that the state keeps them. */
const rootReducer = combineReducers({
  app: applicationReduce,
} satisfies { [Key in keyof RootState]: unknown });

export default rootReducer;
