import clsx from "clsx";
import { Component, createRef } from "react";
import SignaturePad from "signature_pad";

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
    return !this.pad || this.pad.isEmpty() ? null : this.pad.toDataURL("image/svg+xml");
  }

  override render() {
    return <canvas ref={this.canvas} className={clsx("plugin-signature-canvas", this.props.identifier)} />;
  }
}
