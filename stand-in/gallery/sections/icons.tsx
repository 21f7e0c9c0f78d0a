/*
 * Draws one labelled figure for each key of IconTable, then a few copies of one icon in other
 * sizes and colours. The names are read from the table at render, so an icon added there appears
 * here without a change; Object.keys gives plain strings, hence the cast.
 */
import SVGIcon from "bv-components/svg-icon";
import IconTable, { type IconName } from "icons/bv-base";
import { Sample } from "../sample";

export function Icons() {
  return (
    <>
      <Sample title="Every icon of the table">
        <div style={{ display: "grid", gridTemplateColumns: "repeat(auto-fill, 84px)", gap: 8 }}>
          {(Object.keys(IconTable) as IconName[]).map((name) => (
            <figure
              key={name}
              style={{ margin: 0, textAlign: "center", font: "10px sans-serif", wordWrap: "break-word" }}
            >
              <SVGIcon name={name} size={32} />
              <figcaption>{name}</figcaption>
            </figure>
          ))}
        </div>
      </Sample>
      <Sample title="Sizes and colours">
        <SVGIcon name="camera" size={16} />
        <SVGIcon name="camera" color="#c0392b" />
        <SVGIcon name="camera" size={48} color="#2e8540" raw />
      </Sample>
    </>
  );
}
