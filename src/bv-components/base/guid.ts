/**
 * Makes a random id by turning sixteen bytes into hex through a table and putting in the dashes.
 */
const HEX = Array.from({ length: 256 }, (_, byte) => byte.toString(16).padStart(2, "0"));

/** A random version-4 identifier. */
export default function guid(): string {
  const bytes = Array.from({ length: 16 }, () => Math.floor(Math.random() * 256));
  // Keeps the low half and sets the version: 0xff becomes 0x4f.
  bytes[6] = (bytes[6] & 0x0f) | 0x40;
  // Sets the two top bits to 10: 0xff becomes 0xbf.
  bytes[8] = (bytes[8] & 0x3f) | 0x80;
  return bytes
    .map((byte) => HEX[byte])
    .join("")
    .replace(/^(.{8})(.{4})(.{4})(.{4})/, "$1-$2-$3-$4-");
}
