export { fetchSendAvatarPhotos } from "./avatar-upload";
export * from "./home-changes";
export * from "./home-requests";
