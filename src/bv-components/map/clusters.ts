/*
 * Chooses the look of a clustered feature. clusterStyle hands a single marker to markerAlone and
 * gives several a numbered circle, sized by getClusterRadius and tinted by commonColor. Circles
 * are stored in the caller's cache but read back only if the caller declares it valid.
 */
import type { FeatureLike } from "ol/Feature";
import CircleShape from "ol/style/Circle";
import Fill from "ol/style/Fill";
import Icon from "ol/style/Icon";
import type Style from "ol/style/Style";
import OlStyle from "ol/style/Style";
import Text from "ol/style/Text";

/** The radius in pixels of a cluster of so many markers. */
export function getClusterRadius(size: number, { showClusterToggle }: { showClusterToggle?: boolean }): number {
  // With the toggle, 9 markers give 10 pixels, 10 to 50 give 20, and 51 give 30.
  if (!showClusterToggle || size < 10) return 10;
  return size > 50 ? 30 : 20;
}

export interface ClusterLook {
  colorOf: (member: FeatureLike) => string | undefined;
  showClusterToggle?: boolean;
  cache: Map<number, Style>;
  /** Whether any cluster of a size looks like the one drawn before. */
  isCacheValid: boolean;
}

/** A single marker looks as it does alone; several are a circle with their number. */
export function clusterStyle(cluster: FeatureLike, look: ClusterLook): Style | undefined {
  const members: FeatureLike[] = cluster.get("features") ?? [cluster];
  if (members.length === 1) return markerAlone(members[0]);

  const isSelected = members.some((member) => member.get("selected"));
  // The sign carries the selection: twelve markers are kept under 12, or under -12 if one is
  // selected.
  const key = isSelected ? -members.length : members.length;
  const known = look.isCacheValid && look.cache.get(key);
  if (known) return known;

  const style = new OlStyle({
    image: new CircleShape({
      radius: getClusterRadius(members.length, look),
      fill: new Fill({ color: isSelected ? "#004687CC" : commonColor(members, look.colorOf) }),
    }),
    text: new Text({ text: String(members.length), fill: new Fill({ color: "#fff" }) }),
  });
  look.cache.set(key, style);
  return style;
}

function markerAlone(marker: FeatureLike): Style | undefined {
  const selectedStyle = marker.get("selected") && marker.get("selectedStyle");
  // The raised z-index draws a selected marker over its neighbours.
  if (selectedStyle) return new OlStyle({ image: new Icon(selectedStyle), zIndex: 1 });
  const style = "getStyle" in marker ? marker.getStyle() : undefined;
  return style as Style | undefined;
}

function commonColor(members: FeatureLike[], colorOf: ClusterLook["colorOf"]): string {
  const colors = new Set(members.map(colorOf));
  colors.delete(undefined);
  const [color = ""] = colors;
  // Members without a colour do not count. If the rest share "#ff0000" the result is "#ff0000CC";
  // mixed colours or other notations give the default blue.
  return colors.size === 1 && /^#[0-9a-f]{6}$/i.test(color) ? `${color}CC` : "#3399CCCC";
}
