/** Everything that screens do with parcels. */
export {
  discardParcelPhoto,
  fetchSendParcelPhotos,
  parcelIdOf,
  parcelPhotos,
  uploadParcelPhotos,
} from "./parcel-photos";
export * from "./scan-changes";
