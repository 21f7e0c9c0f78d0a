/*
 * Hands the privacy policy, in French and in English, to the shared LegalView.
 */
import { LegalView } from "./legal-view";
import { privacyEn } from "./privacy-en";
import { privacyFr } from "./privacy-fr";

export default function PrivacyView() {
  return <LegalView id="PrivacyPage" title="settings.privacyPolicy" french={privacyFr} english={privacyEn} />;
}
