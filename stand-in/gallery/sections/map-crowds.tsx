/*
 * Loads the same 5,000 generated markers into two maps, one plain and one with clusters.
 */
import BVMap from "bv-components/map";
import { ground } from "../map-ground";
import { Sample } from "../sample";

/**
 * Fills 100 columns by 50 rows, 0.02 degrees apart: index 250 is column 50 of row 2, at -1.6,
 * 51.74. Indexes divisible by 3 are red; the others leave the colour undefined.
 */
const crowd = Array.from({ length: 5000 }, (_, index) => ({
  id: `C${index}`,
  lon: -2.6 + 0.02 * (index % 100),
  lat: 51.7 + 0.02 * Math.floor(index / 100),
  color: index % 3 ? undefined : "#E70000",
}));

export const MapCrowds = () => (
  <>
    <Sample title="5,000 customers" id="crowd">
      <BVMap markers={crowd} center={null} zoom={0} forceRefresh>
        {ground}
      </BVMap>
    </Sample>
    <Sample title="The same in clusters" id="clusters">
      <BVMap markers={crowd} clusterDistance={40} center={{ lon: -1.6, lat: 52.2 }} zoom={9} showClusterToggle>
        {ground}
      </BVMap>
    </Sample>
  </>
);
