import clsx from "clsx";
import { Component, createRef } from "react";
import SignaturePad from "signature_pad";

/**
 * The pad's SVG text at a quarter of its length, for drawings stay in the saved state all day. The pad writes a path with
 * all its attributes for every few pixels; here the curves of one width are one path, in whole tenths of a pixel.
 */
function shortened(svg: string): string {
  const tenths = (text: string) => Math.round(Number(text) * 10);
  const curves = new Map<number, string>();
  const others = svg.replace(/<path d="([^"]+)" stroke-width="([^"]+)"[^>]*><\/path>/g, (_, curve: string, width) => {
    const [x, y, ...points] = curve.match(/-?[\d.]+/g)!.map(tenths);
    const steps = points.map((value, place) => value - (place % 2 ? y : x));
    curves.set(tenths(width), `${curves.get(tenths(width)) ?? ""}M${x} ${y}c${steps.join(" ")}`);
    return "";
  });
  const paths = Array.from(curves, ([width, course]) => `<path stroke-width="${width}" d="${course}"/>`).join("");
  const look = 'transform="scale(.1)" fill="none" stroke="black" stroke-linecap="round"';
  return others.replace("</svg>", `<g ${look}>${paths}</g></svg>`);
}

/** The surface that the finger draws on. Its strokes stay through any drawing of the screen around it. */
export class SignatureSurface extends Component<{ identifier?: string }> {
  private readonly canvas = createRef<HTMLCanvasElement>();
  private pad?: SignaturePad;
  private readonly sizes = new ResizeObserver(() => this.resizeCanvas());

  override componentDidMount() {
    const canvas = this.canvas.current!;
    this.pad = new SignaturePad(canvas, { backgroundColor: "rgb(255,255,255)" });
    // Tells the first size too.
    this.sizes.observe(canvas);
  }

  override componentWillUnmount() {
    this.sizes.disconnect();
    this.pad?.off();
  }

  /** Gives the surface as many pixels as the display shows it with, which empties it. */
  private resizeCanvas() {
    const canvas = this.canvas.current!;
    const ratio = Math.max(window.devicePixelRatio || 1, 1);
    canvas.width = canvas.clientWidth * ratio;
    canvas.height = canvas.clientHeight * ratio;
    canvas.getContext("2d")!.scale(ratio, ratio);
    this.pad?.redraw();
  }

  clear() {
    this.pad?.clear();
  }

  /** The drawing as an SVG data URL; null when there is none. */
  read(): string | null {
    if (!this.pad || this.pad.isEmpty()) return null;
    return `data:image/svg+xml;base64,${btoa(shortened(this.pad.toSVG()))}`;
  }

  override render() {
    return <canvas ref={this.canvas} className={clsx("plugin-signature-canvas", this.props.identifier)} />;
  }
}
