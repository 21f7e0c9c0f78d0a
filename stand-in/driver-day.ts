import { type Appointment, at, detailSetFields, mission, table } from "./sample-day";

/** The parcels of an appointment: code, description, and what else is known by column. */
export function parcels(appointment: string, rows: readonly Record<string, string>[]) {
  const columns = detailSetFields.find(({ kind }) => kind === "parcel")?.fields.map(({ name }) => name) ?? [];
  return {
    dataItem: [],
    detailSet: [
      table(
        appointment,
        "parcel",
        rows.map((row) => columns.map((name) => row[name] ?? "")),
      ),
    ],
  };
}

const tour = [
  ["PX-7001 Books", "PX-7002 Printer paper"],
  ["PX-7101 Vaccines, keep cool", "PX-7102 Gloves", "https://example.org/track/PX-7103 Documents"],
  ["PX-7201 Lamp", "PX-7202 Lamp shade"],
];

/** The day of a driver: deliveries, the last of them in two goes, and a customer who sends something back. */
export function driverDay(): Appointment[] {
  const deliveries = tour.map((labels, place) => {
    const id = `T-${place + 1}`;
    const rows = labels.map((label, index) => {
      const [qrcode, ...words] = label.split(" ");
      return { qrcode, description: words.join(" "), order: `${place + 1}${index + 1}` };
    });
    const hour = String(9 + place).padStart(2, "0");
    return mission(id, place + 1, [0, `${hour}:00`, `${hour}:20`], "ACCEPTED", { data: parcels(id, rows) });
  });
  const slots = [0, 1].map((day) => ({ start: at(day, "11:00"), end: at(day, "11:20") }));
  Object.assign(deliveries[2], { slots: { slot: slots }, end: slots[1].end });
  const back = mission("T-4", 8, [0, "14:00", "14:15"], "ACCEPTED", {
    data: parcels("T-4", [
      {
        qrcode: "PX-7301",
        description: "Starter motor, goes back",
        order: "41",
        photo: "{server}files/boiler-room.svg",
      },
    ]),
  });
  return [...deliveries, back];
}
