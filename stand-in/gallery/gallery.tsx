/*
 * Starts the gallery page. The section parameter of the query picks one component from the table
 * of sections, and a missing or unknown name leads to a menu of links instead. Both are rendered
 * inside the string source, which gets the strings of the detected language.
 */
import "bv-components/css/skin.css";
import "vl-mobile/css/global.css";
import "vl-mobile/css/vlmobile.css";
import "vl-mobile/css/signature-component.css";
import "./gallery.css";
import { StringSource } from "bv-react-utils/intl";
import { detectLanguage } from "language/choice";
import { createRoot } from "react-dom/client";
import { sections } from "./sections";

// The name stands in the query, since the widgets' links write to the hash.
const name = new URLSearchParams(location.search).get("section") ?? "";
const Section = sections[name];

createRoot(document.getElementById("main") as HTMLElement).render(
  <StringSource strings={detectLanguage()}>
    <main className="gallery">
      {Section ? (
        <Section />
      ) : (
        <nav className="gallery-menu">
          {Object.keys(sections).map((section) => (
            <a key={section} href={`?section=${section}`}>
              {section}
            </a>
          ))}
        </nav>
      )}
    </main>
  </StringSource>,
);
