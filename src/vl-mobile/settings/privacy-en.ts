/*
 * Supplies the English privacy policy as plain data: a title and five numbered sections, each with
 * a heading and a body. A body mixes strings, which are paragraphs, with nested arrays, which hold
 * the points announced by the sentence before them. The privacy view passes the function itself to
 * LegalView, so the text is built when it is called and not when the module loads. The French
 * policy has the same sections, paragraphs and points in the same order, and a change of content
 * here needs its counterpart there.
 */
import { deployment } from "deployment";
import type { LegalText } from "./legal-view";

/**
 * Only the data-protection address is filled in, read from the deployment at each call; the
 * retention period, the feature names and the publisher are fixed words that don't follow any
 * setting. That paragraph is therefore the one template string, and an undefined address would be
 * printed as the word "undefined". Section numbers are typed into the headings, so a section
 * inserted in the middle means renumbering the later ones by hand. The order inside a body matters
 * too: a nested array moved away from its introducing sentence, such as the one ending in "in the
 * following cases:", loses its meaning.
 */
export const privacyEn = (): LegalText => ({
  title: "Privacy policy",
  sections: [
    {
      heading: "1. Controller and purposes of the processing",
      body: [
        "The company BREVALIS SAS, publisher of the applications Velmora Mobile and Plavio Mobile, is the controller of the personal data that the two applications collect, in the sense of the European General Data Protection Regulation (GDPR), unless another party is expressly named as controller.",
        "The applications may collect the positions (latitude and longitude) of their users (technicians, delivery staff, sales staff) to give them features that help their work in the field:",
        [
          "map displays;",
          "management of equipment (scanning and tracing of parcels and equipment);",
          "management of the schedule (cancellation, optimised booking of appointments);",
          "features between colleagues (location, communication);",
          "synchronisation with the Velmora planning system on the server side.",
        ],
        "Positions taken in the background serve the Colleagues feature, to find and contact a colleague nearby. The positions of colleagues are shared in real time, on a map or in a list.",
        "The position of the phone or tablet is used in the following cases:",
        [
          "to share one’s own position with one’s team, so that the nearest colleague can be found in an emergency, on a map and in a sortable list (Colleagues);",
          "to find the colleagues nearest to a customer site from the positions of their devices (Colleagues nearby);",
          "to find the nearest appointments that match the technician’s qualifications (Search around me);",
          "to find customer sites around the technician, within a radius (time and distance) and a number of results that can be set;",
          "to make it possible to announce the estimated time of arrival when the technician approaches the customer’s site;",
          "to locate a new customer site (Add a place);",
          "to correct the position of an existing customer site (Move to my position).",
        ],
      ],
    },
    {
      heading: "2. Categories of data processed",
      body: [
        "The data processed are the following:",
        [
          "surname and first name;",
          "professional e-mail address;",
          "telephone number;",
          "job held;",
          "positions of the users (coordinates) in real time;",
          "travel times and distances to other colleagues (computed on the fly and not stored);",
          "distance travelled between positions;",
          "time of each position;",
          "accuracy of each position;",
          "direction of each position;",
          "battery level at each position.",
        ],
      ],
    },
    {
      heading: "3. Recipients of the data",
      body: [
        "The data are meant for the contracting customer and the duly authorised members of its teams.",
        "The recipients may be:",
        ["team managers;", "planners (emergencies);", "schedulers (maintenance);", "the field workers themselves."],
        "BREVALIS SAS undertakes not to use the data without the customer’s express permission and, with it, to use them only anonymised, for statistics that improve its algorithms.",
      ],
    },
    {
      heading: "4. Retention period of the data",
      body: [
        "Whether the data are stored depends on the configuration and on the uses that the customer asks for.",
        "The data are retained for one year, a period suited to route optimisation.",
      ],
    },
    {
      heading: "5. Rights of the user",
      body: [
        "Positions are collected only after this feature has been switched on in the Velmora planning system.",
        "The applications have an option “Private mode”, with which the user can at any time switch the geolocation features off and stop sending the position of the phone. Every feature that uses the position is then off, and the technician can no longer search for colleagues nearby or near a customer site.",
        "The user has the right to see his or her data, to have them erased, to object, to rectification and to restriction of processing. More about these rights can be found on the web site of the French data-protection authority (CNIL).",
        `To exercise these rights or for any question, the user can write to the data-protection officer: ${deployment.dataProtectionAddress}`,
        "If, after contacting BREVALIS SAS, the user thinks that his or her rights are not respected or that the geolocation does not comply with the data-protection rules, he or she may complain to the CNIL.",
      ],
    },
  ],
});
