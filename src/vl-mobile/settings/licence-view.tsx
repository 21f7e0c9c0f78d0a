/*
 * Hands the licence text, in French and in English, to the shared LegalView.
 */
import { LegalView } from "./legal-view";
import { licenceEn } from "./licence-en";
import { licenceFr } from "./licence-fr";

export default function LicenceView() {
  return <LegalView id="licencePage" title="settings.CGU" french={licenceFr} english={licenceEn} />;
}
