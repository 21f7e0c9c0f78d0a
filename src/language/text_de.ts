/*
 * Gives the German texts to translation, which makes the table that choice.ts returns for tags
 * starting with "de".
 */
import { translation } from "./text";

/**
 * A key translated here must also stand under "de" in unlikeEnglish of language.test.ts, or the
 * test fails. Keep placeholders as in the English text, and the blank that ends "appli.homeDate",
 * which is part of the text.
 */
const text_de = translation({
  language: "de",
  "appli.msgNonextevent": "Kein nächsten Termin gefunden",
  "appli.msgNopreviousevent": "Keine vorherige Termin gefunden",
  "appli.msgNosites": "Keine website Kunde gefunden",
  "appli.msgWelcome": "Willkommen auf Velmora Mobile",
  "appli.homeDate": "Heute, der ",
  "appli.msgNewURL": "Bitte, URL- server_verbindung Adresse eingeben",
  "appli.msgNoalert": "Kein neues Alarms",
  "date.day.friday": "Freitag",
  "date.day.monday": "Montag",
  "date.day.saturday": "Samstag",
  "date.day.sunday": "Sonntag",
  "date.day.thursday": "Donnerstag",
  "date.day.tuesday": "Dienstag",
  "date.day.wednesday": "Mittwoch",
  "menu.buttonAlert": "Alarms",
  "task.labelAbandon": "Verlassen",
  "task.labelAddress": "Address of appointment",
  "task.updateInfo": "Informationen andern",
  "task.requiredField": "Pflichtfelder",
  "task.sendConfirmText": "Die Informationen werden dem Server gesandt sein Fortsetzen?",
  "site.newCustAddress": "Address of appointment",
  "scan.labelAddress": "Address of appointment",
  "unavailabilities.address": "Address of appointment",
});

export default text_de;
