/*
 * Turns the raw supply, product and parcel data of an appointment into what tables and reports can
 * show. The list equipmentKinds describes how each kind differs, and getEquipment runs the same
 * steps for each: check the right and the data, build the choices, then put the rows into words.
 * Rows refer to a catalogue entry by a key and hold their cells by column place, so both the
 * catalogue and the column definitions are needed to read them.
 */
import type { IconName } from "icons/bv-base";
import { usedStrings } from "language/choice";
import type { MessageKey } from "language/text";
import { scanStatus, taskDetailKinds } from "../../components/base-components";
import { cellsOf, rowsOf } from "../../store/event-records";
import type { DetailRow, EventParcel, Supply } from "../../store/event-types";
import { listOf } from "../../store/list-of";
import { isSameId } from "../../store/same-id";
import type { DetailColumn, SettingsState } from "../../store/settings-types";
import type { AppointmentProps } from "./appointment-props";
import type { ReportOption } from "./report-values";

type ProductProps = Pick<AppointmentProps, "event" | "settings" | "eventParcels" | "supplies" | "products">;

/** The planned parcels, whichever slot of the appointment is shown. */
export const parcelsOf = ({ event, eventParcels }: ProductProps): EventParcel[] =>
  eventParcels.filter(({ eventId }) => eventId === event.id);

/** The status of a parcel or of equipment; one without a text of its own is shown as it is. */
export function scanText(status: unknown): string {
  // A missing status becomes an empty text. The check for an own key matters because a status such
  // as "constructor" would otherwise find an inherited member of the object, which has no label.
  const name = String(status ?? "");
  const known = Object.hasOwn(scanStatus, name) ? scanStatus[name] : undefined;
  return known ? usedStrings[known.label] : name;
}

/**
 * These labels are read from usedStrings once, when the module loads, so the texts must be in
 * place by then; scanText reads them anew on each call.
 */
const statusOptions = Object.keys(scanStatus).map((value): ReportOption => ({ value, label: scanText(value) }));

/** What stands for an entry of a catalogue in the rows. */
const keyOf = ({ id, name }: Supply) => id || name;
/**
 * An entry "Pipe" with id 7 reads "Pipe - 7"; one without an id reads "Pipe" and is also keyed by
 * that name.
 */
const labelOf = ({ id, name }: Supply) => (id ? `${name} - ${id}` : name);

interface EquipmentKind {
  kind: string;
  title: MessageKey;
  icon: IconName;
  /** The column that names an entry of the catalogue. */
  column: string;
  emptyChoice: MessageKey;
  /**
   * Names of settings, not their values: getEquipment looks them up, so a new kind needs only its
   * own three names.
   */
  rights: Record<"handle" | "add" | "remove", keyof SettingsState>;
  catalogue(props: ProductProps): readonly Supply[];
}

/**
 * The order here is the order of the tables and of their lines.
 */
const equipmentKinds: readonly EquipmentKind[] = [
  {
    kind: taskDetailKinds.SUPPLIES,
    title: "task.labelSupplies",
    icon: "hammer_wrench",
    column: "supplyId",
    emptyChoice: "task.chooseSupply",
    rights: { handle: "canHandleSupplies", add: "canAddSupply", remove: "canRemoveSupply" },
    catalogue: ({ supplies }) => supplies,
  },
  {
    kind: taskDetailKinds.PRODUCTS,
    title: "task.labelArticles",
    icon: "toolbox",
    column: "productId",
    emptyChoice: "task.chooseArticle",
    rights: { handle: "canHandleProducts", add: "canAddProduct", remove: "canRemoveProduct" },
    // Products come in groups, each with items of its own; they are flattened into one list like
    // that of the supplies.
    catalogue: ({ products }) => products.flatMap(({ items }) => listOf(items)),
  },
];

export interface ReportLine {
  id: string;
  text: string;
}

interface Equipment extends Pick<EquipmentKind, "kind" | "title" | "icon"> {
  fields: DetailColumn[];
  items: readonly DetailRow[];
  canAddRow: boolean;
  canDeleteRow: boolean;
  /** What the rows say, each with its status; a row that names nothing of the catalogue says nothing. */
  lines: ReportLine[];
}

/** The tables of devices and items that the appointment has and the worker may handle. */
export function getEquipment(props: ProductProps): Equipment[] {
  const { event, settings } = props;
  return equipmentKinds.flatMap(({ kind, title, icon, column, emptyChoice, rights, catalogue }) => {
    const definition = settings.detailSetFields?.find((set) => set.kind === kind);
    const items = rowsOf(event, kind);
    // An empty list makes flatMap drop the kind. A table without rows is left out even where the
    // worker may add some. The cast only satisfies the type checker; the right that is read is
    // that of the kind at hand.
    if (!settings[rights.handle as "canHandleSupplies"] || !definition || !items.length) return [];

    const entries = catalogue(props);
    // Keyed by column name, so a column that is not listed keeps the choices of its definition.
    // The empty choice closes the list and brings a text of its own.
    const options: Partial<Record<string, ReportOption[]>> = {
      [column]: [
        ...entries.map((entry) => ({ value: keyOf(entry), label: labelOf(entry) })),
        { value: "", labelId: emptyChoice },
      ],
      status: statusOptions,
    };
    const fields = definition.fields.map((field) => ({
      ...field,
      displayType: "list",
      possibleValues: options[field.name] ? { value: options[field.name] } : field.possibleValues,
    })) as DetailColumn[];
    // Cells are found through the place of their column in the definition. A row with quantity 2
    // and key 7 reads "2 Pipe - 7 : " and then the text of its status; without a quantity it
    // starts at the name. A key that no entry has gives no line, though the row stays in items.
    const lines = items.flatMap(({ id, values }) => {
      const cellOf = (name: string) => cellsOf({ values })[definition.fields.findIndex((field) => field.name === name)];
      const entry = entries.find((one) => isSameId(keyOf(one), cellOf(column)));
      const text = entry && [cellOf("quantity1"), labelOf(entry)].filter(Boolean).join(" ");
      return text ? [{ id, text: `${text} : ${scanText(cellOf("status"))}` }] : [];
    });
    // Adding and removing need a setting that is exactly true, so an absent one denies them.
    const isGranted = (right: keyof SettingsState) => settings[right as "canAddSupply"] === true;
    const [canAddRow, canDeleteRow] = [isGranted(rights.add), isGranted(rights.remove)];
    return [{ kind, title, icon, fields, items, canAddRow, canDeleteRow, lines }];
  });
}
