/*
 * Shows tabs, an accordion, progress bars and a grid from constant data, with no state of its own.
 * The tab lists sit outside the component, so they are built once at import.
 */
import Accordion from "bv-components/accordion";
import Grid from "bv-components/base/grid";
import ProgressBar from "bv-components/progress-bar";
import SVGIcon from "bv-components/svg-icon";
import Tabs from "bv-components/tabs";
import { Sample } from "../sample";

/**
 * The sample opens on the id "day", so an entry with that id has to stay. The disabled month
 * carries no content.
 */
const textTabs = [
  { id: "day", label: "Day", content: <p>Three appointments today.</p> },
  { id: "week", label: "Week", content: <p>Eleven appointments this week.</p> },
  { id: "month", label: "Month", disabled: true },
];

/**
 * One name serves as id, icon and content, so "basket" is both the picture drawn and the id that
 * initActiveTab refers to. Without "as const" the names would widen to string.
 */
const iconTabs = (["information", "checkbox_multiple_marked", "basket", "file_document_box"] as const).map((name) => ({
  id: name,
  label: <SVGIcon name={name} size={28} />,
  content: name,
}));

/**
 * The counts in the accordion titles are typed by hand: "(2)" matches the two parcels under it, so
 * change them together.
 */
export function Panels() {
  return (
    <>
      <Sample title="Tabs" id="tabs">
        <Tabs tabs={textTabs} initActiveTab="day" />
      </Sample>
      <Sample title="Icon tabs">
        <Tabs tabs={iconTabs} initActiveTab="basket" isIconTab />
      </Sample>
      <Sample title="Accordion, one panel at a time" id="accordion">
        <Accordion single fluid>
          <Accordion.Panel title="Missing parcels (2)" active>
            <div>Parcel 20418</div>
            <div>Parcel 20431</div>
          </Accordion.Panel>
          <Accordion.Panel title="Refused parcels (1)">
            <div>Parcel 20377</div>
          </Accordion.Panel>
        </Accordion>
      </Sample>
      <Sample title="Progress">
        <ProgressBar value={42} message="Photos sent" />
        <ProgressBar value={80} success insideBarMessage="Almost there" />
        <ProgressBar value={25} circular circularSize={70} success />
        <ProgressBar value={60} circular circularSize={70} circularAlign="left" message="On the left" />
      </Sample>
      <Sample title="Grid">
        <Grid cols={3} very tight centered>
          <Grid.Row>
            {["one", "two", "three"].map((text) => (
              <Grid.Col key={text} align="center">
                <div style={{ background: "var(--line)" }}>{text}</div>
              </Grid.Col>
            ))}
          </Grid.Row>
        </Grid>
      </Sample>
    </>
  );
}
