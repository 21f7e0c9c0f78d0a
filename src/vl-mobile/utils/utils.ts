export { fetchRetry as fetch_retry } from "requests/post";
