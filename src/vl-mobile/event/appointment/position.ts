import { positionService } from "phone/phone";
import type { Position } from "../event-types";

/** Where the worker is now; empty when the phone cannot tell, for the work goes on without. */
export function findPosition(): Promise<Position> {
  return new Promise((resolve) => {
    const service = positionService();
    if (!service) resolve({});
    service?.getCurrentPosition(
      ({ coords }) => resolve({ lon: coords.longitude, lat: coords.latitude }),
      ({ code, message }) => {
        if (code === 1) console.warn(`[VE Vazuru] Getting geolocation failed : Code 1 > ${message}`);
        resolve({});
      },
      { enableHighAccuracy: true, timeout: 5000, maximumAge: 75_000 },
    );
  });
}
