import text, { type LanguageTable } from "./text";
import text_de from "./text_de";
import text_es from "./text_es";
import text_fr from "./text_fr";
import text_it from "./text_it";
import text_ja from "./text_ja";
import text_pt from "./text_pt";
import text_ro from "./text_ro";
import text_zh_CN from "./text_zh_CN";
import text_zh_TW from "./text_zh_TW";

/** In functions, so that only the table in use is read. */
const BY_LANGUAGE: Record<string, () => LanguageTable> = {
  de: () => text_de,
  es: () => text_es,
  fr: () => text_fr,
  it: () => text_it,
  ja: () => text_ja,
  ro: () => text_ro,
};

/** These languages are chosen by whole tags only, in exactly these spellings. */
const BY_TAG: [() => LanguageTable, string[]][] = [
  [
    () => text_zh_CN,
    ["zh", "zh_CN", "zh-CN", "zh-cn", "zh_HK", "zh-HK", "zh-hk", "zh_SG", "zh-SG", "zh-sg", "zh_MO", "zh-MO", "zh-mo"],
  ],
  [() => text_zh_TW, ["zh_TW", "zh-TW", "zh-tw"]],
  [() => text_pt, ["pt", "pt-BR", "pt_BR", "pt-br", "pt-PT", "pt_PT", "pt-pt"]],
];

/** The texts for a device's language, which the web view tells as a tag like "fr-CA". */
export function detectLanguage(tag = globalThis.navigator?.language ?? ""): LanguageTable {
  const language = tag.slice(0, 2);
  const choice = Object.hasOwn(BY_LANGUAGE, language)
    ? BY_LANGUAGE[language]
    : BY_TAG.find(([, tags]) => tags.includes(tag))?.[0];
  return choice?.() ?? text;
}

/** Chosen once: another device language takes effect at the next start. */
export const usedStrings = detectLanguage();
