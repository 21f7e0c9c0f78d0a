/*
 * Checks which table detectLanguage picks for a device's tag and what the tables hold, with the
 * English text as the measure. Each table must have usable texts with the same placeholders as
 * English and complete lists of month and day names. Two sets of key lists then fix exactly which
 * texts equal the English ones, so a translation that is added, dropped or left in English by
 * mistake fails until table and list agree.
 */
import { expect, test } from "vitest";
import { detectLanguage } from "./choice";
import text, { type LanguageTable, type MessageKey } from "./text";
import text_de from "./text_de";
import text_es from "./text_es";
import text_fr from "./text_fr";
import text_it from "./text_it";
import text_ja from "./text_ja";
import text_pt from "./text_pt";
import text_ro from "./text_ro";
import text_zh_CN from "./text_zh_CN";
import text_zh_TW from "./text_zh_TW";

// The first two letters decide for "fr-CA" and "es-419", whatever follows. Chinese and Portuguese
// need a whole tag from the list in choice.ts: "pt_PT" is there, while "pt-AO" and "zh-Hant-TW"
// are not and fall back to English. Case counts too, so "FR" does not find "fr".
test.each([
  ["fr-CA", "fr"],
  ["es-419", "es"],
  ["de", "de"],
  ["zh-SG", "zh_CN"],
  ["zh-tw", "zh_TW"],
  ["zh-Hant-TW", "en"],
  ["pt_PT", "pt"],
  ["pt-AO", "en"],
  ["FR", "en"],
  ["", "en"],
])("chooses for the device language %s the table %s", (tag, language) => {
  // Compares the code that the table carries, not the table, so a failure shows two short words.
  // The codes have an underscore even where the tag has a hyphen: "zh-SG" leads to "zh_CN".
  expect(detectLanguage(tag).language).toBe(language);
});

// These are device tags, not codes of tables: "zh" leads to zh_CN, and "en" gets the English table
// as the fallback. That one agrees with itself on placeholders, but the other checks still count
// for it.
test.each(["de", "es", "fr", "it", "ja", "pt", "ro", "zh", "zh-TW", "en"])("the table for %s is sound", (tag) => {
  const table = detectLanguage(tag);
  // The placeholders of a text, sorted so that a translation may order them freely: "{a} of {b}"
  // and "{b}: {a}" both give "{a},{b}". Repeats are kept, so using one twice differs from using it
  // once. A text without placeholders gives an empty string.
  const blocks = (value: string) => (value.match(/\{.*?\}/g) ?? []).sort().join();
  // A key is faulty when its text is blank, holds a backslash, which would appear on the screen as
  // such, or has other placeholders than the English text.
  const faulty = (Object.keys(text) as MessageKey[]).filter(
    (key) => !table[key].trim() || table[key].includes("\\") || blocks(table[key]) !== blocks(text[key]),
  );
  // Comparing the keys, not their number, makes a failure name the texts at fault.
  expect(faulty).toEqual([]);

  // Each of these texts is a list of names divided by "|". Empty pieces are dropped, so "a|b|"
  // counts as two names.
  const lists = (["date.months", "date.abbrMonths", "date.days", "date.abbrDays"] as const).map((key) =>
    table[key].split("|").filter(Boolean),
  );
  // Only the number of names is checked, not their order.
  expect(lists.map((names) => names.length)).toEqual([12, 12, 7, 7]);
});

/** The keys whose text may, and must, be the English one: the same word, a name, a pattern, or left as it is. */
const sameAsEnglish: Readonly<Record<string, string>> = {
  es: `
    appli.titlePV contact.labelMail date.AM date.PM date.shortTime error.header exit.textButtonNo leads.contId
    menu.buttonPlanning planning.header settings.editorName settings.id task.durationLabel.hours
    task.durationLabel.minutes task.showDurationLabel.hours task.showDurationLabel.minutes`,
  fr: `
    appli.information appli.labelScan.plural appli.labelScan.singular appli.notificationNavigation appli.titlePV
    contact.detailsHeader contact.header contact.labelMail date.AM date.PM leads.contId menu.buttonContact
    menu.buttonPlanning menu.buttonSites menu.scanmenu message.title photo.label photo.labelPlural
    planning.buttonNavigation planning.header scan.header scan.labelContact scan.labelDescription scan.stock
    settings.config settings.diagnostic settings.mailContact settings.options settings.versionNumber
    site.detailsHeader site.header site.labelActions site.newCustDescription site.newCustLat site.newCustLon
    site.newCustSelectType site.newOptimApptClient task.durationLabel.hours task.durationLabel.minutes
    task.labelContact task.labelDescription task.labelSatisfaction task.labelSignature task.labelSignaturePlural
    task.updateSignatureAlertHeader unavailabilities.description unavailabilities.destination`,
  it: `
    contact.labelMail date.AM date.PM date.shortDate date.shortTime exit.textButtonNo lead.detailsHeader
    leads.contId login.labelPassword menu.buttonPlanning menu.header planning.header settings.editorName
    settings.id task.buttonReset task.durationLabel.hours task.durationLabel.minutes
    task.showDurationLabel.hours task.showDurationLabel.minutes unavailabilities.titleStatus`,
  ja: "appli.titlePV date.AM date.shortTime settings.id task.showDurationLabel.hours task.showDurationLabel.minutes",
  pt: `
    appli.titlePV date.AM date.PM date.shortTime lead.detailsHeader leads.contId menu.buttonLeads
    menu.buttonPlanning planning.header settings.editorName settings.id site.newCustLat site.newCustLon
    task.durationLabel.minutes task.showDurationLabel.hours task.showDurationLabel.minutes
    unavailabilities.titleStatus`,
  zh_CN: "appli.titlePV date.shortTime settings.id",
  zh_TW: "appli.titlePV date.shortTime settings.id",
};
/**
 * Joined to the list of each language in the first test below, so these keys must not be repeated
 * there: keysOf keeps duplicates, and the comparison would fail.
 */
const sameEverywhere = "appli.alertOk appli.id appli.title";

/** These two speak their language in an early core of the screens only, and English in all others. */
const unlikeEnglish: Readonly<Record<string, string>> = {
  de: `
    appli.apptMission appli.buttonBack appli.homeDate appli.information appli.msgNewURL appli.msgNextEvent
    appli.msgNoalert appli.msgNocontact appli.msgNodescriptif appli.msgNohours appli.msgNonextevent
    appli.msgNopreviousevent appli.msgNosites appli.msgPreviousEvent appli.msgWelcome appli.textSortbyCity
    appli.textSortbyCustomer appli.textSortbyFistname appli.textSortbyName contact.buttonCall contact.buttonMail
    contact.buttonSMS contact.detailsHeader contact.header contact.labelMail contact.labelPhone date.day.friday
    date.day.monday date.day.saturday date.day.sunday date.day.thursday date.day.tuesday date.day.wednesday
    error.header error.textJson error.textLogin error.textNetwork error.textServer error.textUpdate
    exit.textButtonNo exit.textButtonYes exit.textConfirm exit.title leads.contPhone loader.download
    loader.loading loader.login loader.search loader.upload login.buttonLogin login.labelPassword
    login.labelRemember login.labelUserId map.buttonHTC menu.buttonAlert menu.buttonContact menu.buttonLogout
    menu.buttonSettings menu.buttonSites menu.header planning.buttonRefresh scan.labelAddress scan.labelComments
    scan.labelContact scan.labelDescription settings.about settings.buttonCancel settings.buttonSave
    settings.header settings.options settings.serverURL site.detailsHeader site.header site.newCustAddress
    site.newCustDescription site.newCustPhone site.sendText task.buttonAbandon task.buttonAccept
    task.buttonBegin task.buttonCancel task.buttonConfirm task.buttonDelete task.buttonEnd task.buttonReset
    task.buttonSend task.buttonUpdate task.header task.labelAbandon task.labelAddress task.labelBegindate
    task.labelComment task.labelContact task.labelDefaultOption task.labelDescription task.labelEnddate
    task.labelHistory task.labelHours task.labelInfos task.labelNextEvent task.labelPreviousEvent
    task.labelReport task.requiredField task.sendConfirmText task.sendFailed task.sendSuccess task.updateInfo
    unavailabilities.address unavailabilities.buttonSave unavailabilities.description unavailabilities.endTime
    unavailabilities.startTime`,
  ro: `
    appli.buttonBack appli.homeDate appli.msgNewURL appli.msgNoalert appli.msgNocontact appli.msgNodescriptif
    appli.msgNohours appli.msgNonextevent appli.msgNopreviousevent appli.msgNosites appli.msgPendingPhoto
    appli.msgSuccessPhoto appli.msgTaskAlreadyBegin appli.msgWelcome appli.textBetween appli.textSortbyCity
    appli.textSortbyCustomer appli.textSortbyFistname appli.textSortbyName contact.buttonCall contact.buttonMail
    contact.buttonSMS contact.header contact.labelMail contact.labelPhone error.changePassword
    error.displayRoute error.header error.textCamera error.textJson error.textLogin error.textNetwork
    error.textServer error.textUpdate exit.textConfirm exit.title loader.download loader.login loader.upload
    loader.uploadPhoto login.buttonLogin login.labelPassword login.labelRemember map.buttonHTC
    map.buttonOtherMaps menu.buttonAlert menu.buttonContact menu.buttonLogout menu.buttonSettings
    menu.buttonSites planning.buttonRefresh planning.eventProposedAround settings.buttonCancel
    settings.buttonSave settings.header settings.privLife site.header site.newOptimApptDelay task.buttonBegin
    task.buttonCancel task.buttonConfirm task.buttonDelete task.buttonEnd task.buttonSend task.buttonTakePhoto
    task.header task.labelAbandon task.labelAddress task.labelBegindate task.labelComment task.labelContact
    task.labelDefaultOption task.labelDescription task.labelEnddate task.labelHistory task.labelHours
    task.labelInfos task.labelNextEvent task.labelPopupAbandonned task.labelPreviousEvent task.labelReport
    task.msgPhotos task.requiredField task.sendConfirmText task.sendFailed task.sendSuccess task.updateInfo
    unavailabilities.titleStatus`,
};

/**
 * Without trim, the line break that opens most lists would yield an empty first key. Both helpers
 * sort, because toEqual compares arrays place by place.
 */
const keysOf = (names: string) => names.trim().split(/\s+/).sort();
/**
 * The keys whose text equals the English one, or with false those whose text differs.
 */
const keysWhere = (table: LanguageTable, isEnglish: boolean) =>
  (Object.keys(text) as MessageKey[]).filter((key) => (table[key] === text[key]) === isEnglish).sort();

// Works in both directions: an English text that is not listed fails, and so does a listed key
// that has since been translated. A language without an entry would put the word "undefined" among
// the expected keys and fail as well.
test.each([text_es, text_fr, text_it, text_ja, text_pt, text_zh_CN, text_zh_TW])(
  "the table for $language is English exactly where it may be",
  (table) => expect(keysWhere(table, true)).toEqual(keysOf(`${sameEverywhere} ${sameAsEnglish[table.language]}`)),
);

// Turned round for these two: the lists name the translated keys, and every other key must equal
// English.
test.each([text_de, text_ro])("the table for $language is English but for its own core", (table) => {
  // "language" is added here because the code of a table, such as "de", always differs from the
  // English one.
  expect(keysWhere(table, false)).toEqual(keysOf(`language ${unlikeEnglish[table.language]}`));
});
