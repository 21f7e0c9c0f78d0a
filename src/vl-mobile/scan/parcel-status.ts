import type { ScanRecord } from "../store/scan-types";

/** A status without how far it has come: "DeliveryToColleague-Pending" is one step of a delivery to a colleague. */
export const stemOf = (status: string): string => status.split("-")[0];

export const isPickup = (status = ""): boolean => status.includes("Pickup");
export const isDelivery = (status = ""): boolean => status.includes("Delivery");

/** The fields of a parcel that tell when and where it took a status. */
export const stampFields = (status: string) => {
  const stem = stemOf(status);
  return [`datetime${stem}`, `longitude${stem}`, `latitude${stem}`] as const;
};

/** What a parcel's record becomes when its last scan is taken back: a delivered parcel is in the vehicle again. */
export function withoutLastScan({ status, pickupStatus }: Pick<ScanRecord, "status" | "pickupStatus">) {
  const [datetime, longitude, latitude] = stampFields(status);
  const before = isPickup(status) ? "" : pickupStatus;
  return {
    ...((isPickup(status) || isDelivery(status)) && { [datetime]: "", [longitude]: "0", [latitude]: "0" }),
    status: before,
    iconStyle: before,
    pickupStatus: before,
  };
}
