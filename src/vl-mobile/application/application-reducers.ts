export { type AppState, appInitialState, applicationReduce, applicationReduce as default } from "../store/app-slice";
