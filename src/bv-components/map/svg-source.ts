const entities: Record<string, string> = { "&": "&amp;", "<": "&lt;", ">": "&gt;", '"': "&quot;", "'": "&apos;" };

/** For a text that goes into an SVG document, as content or as an attribute. */
export const escapeXml = (text: unknown) => String(text).replace(/[&<>"']/g, (character) => entities[character]);

/** An SVG document as the address of a picture. */
export const svgSource = (svg: string) => `data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg)}`;
