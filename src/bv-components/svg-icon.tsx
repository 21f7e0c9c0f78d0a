/*
 * Draws an icon as inline SVG, found by name or given as paths, and can also write paths out as
 * SVG text. An icon's name is looked up first in a collection, from its own prop or from the
 * nearest `SVGIconSource` above it, and then in the built-in table. By default an `i` element
 * wraps the drawing and takes the handlers, style, id and ref.
 */
import clsx from "clsx";
import IconTable, { type IconName, type PathList } from "icons/bv-base";
import { type CSSProperties, createContext, type HTMLAttributes, PureComponent, type ReactNode } from "react";

export type IconCollection = Readonly<Record<string, PathList>>;

export type SVGIconProps = Omit<HTMLAttributes<HTMLElement>, "color"> & {
  name?: IconName;
  paths?: PathList;
  collection?: IconCollection;
  size?: number;
  viewBox?: number;
  color?: string;
  /** Draws the bare SVG element, without the wrapper that takes handlers and style. */
  raw?: boolean;
  svgAttributes?: { style?: CSSProperties; [attribute: string]: unknown };
  innerRef?(element: Element | null): void;
};

const FALLBACK: PathList = [{ d: "m3.9 3.8h16.3v16.3h-16.3v-16.3z" }];

const CollectionContext = createContext<IconCollection | undefined>(undefined);

export class SVGIcon extends PureComponent<SVGIconProps> {
  static override contextType = CollectionContext;
  declare context: IconCollection | undefined;

  getPaths(): PathList {
    const { paths, name, collection = this.context } = this.props;
    // Given paths win even when the list is empty, which draws nothing. An unknown name ends at
    // the fallback shape, so a missing icon stays visible.
    return paths ?? ((name && (collection?.[name] ?? IconTable[name])) || FALLBACK);
  }

  override render() {
    const {
      name,
      paths,
      collection,
      size = 24,
      viewBox = 24,
      color,
      className,
      style,
      id,
      raw,
      svgAttributes,
      innerRef,
      ...wrapperProps
    } = this.props;
    // Order matters: `svgAttributes` can replace what stands before it, but not the `viewBox`.
    // With `raw` the class, id and ref go to the SVG element, as there is no wrapper to take them.
    const attributes = {
      // What the icon stands beside, or the button that it is in, has a name in the worker's language.
      "aria-hidden": true,
      title: name?.replace(/[ -]/g, "_").replace("_", " "),
      className: (raw && className) || "svg-icon",
      ...(raw && { id, ref: innerRef }),
      fill: color,
      width: `${size}px`,
      height: `${size}px`,
      ...svgAttributes,
      viewBox: `0 0 ${viewBox} ${viewBox}`,
    };
    // The path data serves as the key, so it must not occur twice within one icon.
    const drawing = (
      <svg {...attributes}>
        {this.getPaths().map((path) => (
          <path key={path.d} {...path} />
        ))}
      </svg>
    );
    if (raw) return drawing;
    return (
      <i {...wrapperProps} className={clsx("svg icon", className)} style={{ color, ...style }} id={id} ref={innerRef}>
        {drawing}
      </i>
    );
  }
}

export function SVGIconSource({ collection, children }: { collection: IconCollection; children: ReactNode }) {
  // Sources don't add up: a name that the nearest one lacks goes to the built-in table, not to an
  // outer source.
  return <CollectionContext value={collection}>{children}</CollectionContext>;
}

/** The drawing as the text of an SVG document, for markers that the map takes as pictures. */
export function pathsToSVGString(
  paths: PathList,
  { width = "24px", height = "24px", style = "", viewbox = "0 0 24 24" } = {},
): string {
  // Just the outline is kept; other attributes of a path are dropped.
  const content = paths.map(({ d }) => `<path d="${d}"></path>`).join("");
  // The namespace is required for a picture that stands alone, unlike SVG within a page.
  return `<svg width="${width}" height="${height}" style="${style}" viewBox="${viewbox}"
\t\tversion="1.1" xmlns="http://www.w3.org/2000/svg">
\t\t${content}
\t</svg>`;
}

export default SVGIcon;
