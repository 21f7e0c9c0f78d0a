/*
 * Draws the tables of supplies, products and parcels on one tab, inside a shared form. The data
 * comes ready from getEquipment and parcelsOf; here it is only joined with the common table props.
 * hasProducts asks the same sources as the tables, so its answer agrees with what ProductsTab
 * would draw.
 */
import { Message } from "bv-react-utils/intl";
import { Form } from "form-model/form";
import { usedStrings } from "language/choice";
import type { MessageKey } from "language/text";
import { Content, SubHeader, taskDetailKinds, taskTabs } from "../../components/base-components";
import type { DetailColumn } from "../../store/settings-types";
import { AccordionTable } from "../event-detail-view";
import { tableProps } from "./actions-tab";
import type { TabProps } from "./appointment-props";
import { getEquipment, parcelsOf, scanText } from "./product-values";

/**
 * Without the right to scan, the parcels count as none, both for hasProducts and for the table.
 */
const scannedParcels = (props: TabProps) => (props.settings.canScanCodes ? parcelsOf(props) : []);

/** Whether the tab has anything to show. */
export const hasProducts = (props: TabProps): boolean =>
  getEquipment(props).length > 0 || scannedParcels(props).length > 0;

/**
 * Parcel columns have no definition in the settings, so they are built here, readonly.
 */
const column = (name: string, label: MessageKey): DetailColumn => ({
  name,
  label: usedStrings[label],
  datatype: "filler",
  access: "readonly",
});
/**
 * The order must match the values built in ParcelTable, since cells belong to columns by place.
 */
const parcelColumns = [
  column("description", "task.labelDescription"),
  column("status", "unavailabilities.titleStatus"),
  column("qrcode", "appli.id"),
];

function ParcelTable(props: TabProps) {
  const parcels = scannedParcels(props);
  if (!parcels.length) return null;
  // The status is put into words here, because a parcel column has no list of choices that could
  // translate it.
  const items = parcels.map(({ parcelId, parcelValues: { description, status, qrcode } }) => ({
    id: parcelId,
    values: [description, scanText(status), qrcode],
  }));
  // The common props come first, so that the parcel's own fields and items replace any of the same
  // name.
  return (
    <AccordionTable
      {...tableProps(props, taskDetailKinds.PARCEL)}
      kind={taskDetailKinds.PARCEL}
      title="appli.labelParcel.plural"
      icon="package_variant_closed"
      fields={parcelColumns}
      items={items}
      actionButton={{ icon: "barcode_scan", path: "/scans" }}
    />
  );
}

/** What the appointment needs or leaves at the customer's: devices, items and parcels. */
export function ProductsTab(props: TabProps) {
  // The lines are taken out before the spread because the table does not need them. What is left
  // of each kind follows tableProps and wins over it, so the fields with the catalogue choices are
  // the ones shown.
  return (
    <>
      <SubHeader color={taskTabs.products.color} className="sub-header-light">
        <Message id="task.labelProducts" />
      </SubHeader>
      <Content className="report">
        <Form model="eventDetailForms">
          {getEquipment(props).map(({ lines, ...table }) => (
            <AccordionTable key={table.kind} {...tableProps(props, table.kind)} {...table} />
          ))}
          <ParcelTable {...props} />
        </Form>
      </Content>
    </>
  );
}
