/*
 * Supplies the English licence as plain data: a title, a warning, eighteen numbered sections and
 * closing lines. The legal view draws it for screens in languages other than French. Within a
 * section, a string is a paragraph, a nested array is a bulleted list and an object is a
 * sub-heading, and their order is the order on the page. The French text has to keep the same
 * structure, apart from one paragraph in section 4, because a test compares the two.
 */
import type { LegalText } from "./legal-view";

/**
 * A function, so the long text is built only when called. Section numbers are typed into the
 * headings and quoted in the text: section 4 points to 16, and section 16 to 12, 14 and 18, so a
 * renumbering has to reach those sentences too. The view uses headings, paragraphs, list items and
 * the first item of each list as React keys, so headings must differ from each other, as must the
 * blocks within a section and the items within a list.
 */
export const licenceEn = (): LegalText => ({
  title: "End-user licence agreement for the Velmora Mobile software",
  notice: {
    label: "ATTENTION",
    text: "THIS LICENCE SETS THE CONDITIONS OF USE OF THE SOFTWARE AND THE LIMITS OF WARRANTY AND LIABILITY. INSTALLING THE SOFTWARE MEANS ACCEPTING THE WHOLE LICENCE, WHATEVER THE POSITION OF THE PERSON WHO INSTALLS IT IN THE LICENSEE'S ORGANISATION. IF YOU DO NOT AGREE WITH THIS LICENCE, DO NOT INSTALL THE SOFTWARE: YOU CAN OBTAIN A REFUND FROM THE PUBLISHER OR ITS DISTRIBUTOR.",
  },
  sections: [
    {
      heading: "1. DEFINITIONS",
      body: [
        "In this licence, the following terms have the meaning given below:",
        [
          "«Licence»: this agreement, by which the Publisher grants the Licensee the right to use the Software.",
          "«Publisher»: the company BREVALIS SAS, which holds the rights in the Software.",
          "«Distributor»: any company that the Publisher has authorised to market the Software.",
          "«Licensee»: the legal entity or person named in the Order, who acquires the right to use the Software.",
          "«Software»: the application Velmora Mobile in executable form, with its data files and, where applicable, the components of the Velmora planning system that it needs to run.",
          "«Documentation»: the instructions and the online help that the Publisher supplies with the Software.",
          "«Order»: the document accepted by the Publisher or the Distributor that states the kind of Licence, its term, its price and its limits.",
          "«Annual Rights»: the right to use the Software for a renewable period of one year, against a yearly Fee.",
          "«Rental»: the right to use the Software for the term of a rental or leasing contract.",
          "«Indefinite Term»: the right to use one Version of the Software without limit of time, against a one-off Fee.",
          "«Fee»: the sum that the Licensee owes for the right of use.",
          "«Resource»: any person, vehicle or equipment whose activity is planned or followed with the Software.",
          "«User»: any person whom the Licensee authorises to use the Software on its behalf.",
          "«Device»: the telephone, tablet or computer on which the Software is installed or used.",
          "«Geographic Zone»: the territory or territories, stated in the Order, for which the Software may be used.",
          "«Map Data»: the road, address and map data that the Software uses.",
          "«Map Data Pack»: a set of Map Data that covers a Geographic Zone and is delivered with the Software.",
          "«Map Data Service»: an online service of Map Data run by an outside firm.",
          "«Version»: a state of the Software identified by a number, its corrections included.",
          "«Maintenance»: the assistance, correction and update services that are the subject of a separate contract.",
        ],
      ],
    },
    {
      heading: "2. PURPOSE AND SCOPE",
      body: [
        "The Publisher grants the Licensee, who accepts it, a non-exclusive and non-transferable right to use the Software and its Documentation for its own needs, within the limits of the Licence and the Order.",
        "Where the Order is for Annual Rights, the right of use is granted for periods of one year, provided that the Fee for the period has been paid. It includes the Versions that the Publisher releases during that period.",
        "Where the Order is for a Rental, the right of use is granted for the term of the rental or leasing contract and depends on the regular payment of the instalments.",
        "Where the Order is for an Indefinite Term, the right of use is granted without limit of time for the Version delivered, against the payment of a one-off Fee. Later Versions come under Maintenance or a new Order.",
      ],
    },
    {
      heading: "3. ACCEPTANCE",
      body: [
        "The Licensee accepts the Licence by exercising any of the rights that it grants, in particular by installing, copying or using the Software.",
      ],
    },
    {
      heading: "4. ENTRY INTO FORCE, TERM AND RENEWAL",
      body: [
        "Annual Rights take effect on the date stated in the Order or, failing that, on the date of delivery, for a term of one year.",
        "They are renewed for periods of one year, unless one of the parties objects in writing at least three months before the end of the current period.",
        "A Rental takes effect when the Software is delivered and ends with the rental or leasing contract, without tacit renewal.",
        "A Licence granted for an Indefinite Term takes effect when the Software is delivered and lasts until it is terminated under the conditions of section 16.",
      ],
    },
    {
      heading: "5. REVISION OF PRICES",
      body: [
        "The Publisher may revise the Fee once a year, on the anniversary of the Licence, within the limit of the change in the index stated in the Order.",
        "Any increase in the number of planned Resources or of Users, or any extension of the Geographic Zone, gives rise to an additional Fee, calculated at the rate in force on the date of the request.",
        "A decrease in the number of Resources or of Users, or a reduction of the Geographic Zone, gives rise to no refund for the current period.",
      ],
    },
    {
      heading: "6. RIGHT TO USE the software",
      body: [
        { subHeading: "6.1 General points" },
        "The Licensee may install and use the Software on the Devices of its Users, within the quantities stated in the Order.",
        "The Licensee makes sure that its Users comply with the Licence and answers for their acts as for its own.",
        "Any right that the Licence does not expressly grant is reserved to the Publisher.",
        { subHeading: "6.2 Limitations" },
        "Permitted use. The Software is meant for the professional activity of the Licensee, that is, to:",
        [
          "consult and update the schedule of the Users;",
          "prepare, carry out and document their appointments, deliveries and visits;",
          "follow packages, equipment and items;",
          "exchange information with the Velmora planning system.",
        ],
        "Prohibited uses. The Licensee shall not use the Software:",
        [
          "on behalf of third parties, in particular as a service bureau or in outsourcing, without the written consent of the Publisher;",
          "in situations where a failure could endanger the life or the health of persons.",
        ],
        "Prohibited acts. Except where the law allows it, the Licensee shall not:",
        [
          "copy the Software other than as the Licence provides;",
          "translate, adapt or modify it;",
          "decompile it or reconstruct its source code;",
          "rent, lend or sell it, or make it available to third parties;",
          "circumvent its protections or its limits of use;",
          "extract the Map Data from it or use them separately.",
        ],
        "The Licensee informs the Publisher without delay of any unauthorised use that comes to its knowledge.",
        "Installation. The Licensee installs the Software on Devices that meet the technical requirements of the Documentation and is responsible for their configuration.",
        "When a Device is replaced, the Software must be removed from the old Device before it is used on the new one.",
        "Geographic Zone. The Software may be used only to plan and follow activities located in the Geographic Zone.",
        "An extension of the Geographic Zone is the subject of a new Order.",
        "Number of Resources. The number of Resources planned or followed may not exceed the number stated in the Order.",
        "One Resource may be replaced by another as long as this number is not exceeded.",
        "Map Data Packs. Each Map Data Pack is granted for use with the Software only and for the term of the Licence.",
        "The particular conditions of the suppliers of Map Data apply in addition to the Licence and are sent to the Licensee on request.",
        { subHeading: "6.3 Access to the map data service of an outside firm" },
        "Some features of the Software call on a Map Data Service, which is reached through the Internet.",
        "The Licensee complies with the terms of use of this service, which the outside firm may change.",
        "The Publisher guarantees neither the permanent availability of the Map Data Service nor the accuracy of the data that it supplies.",
        "If the outside firm discontinues its service, the Publisher endeavours to offer an equivalent solution, whose conditions may differ.",
        { subHeading: "6.4 Special obligations" },
        "Interoperability. If the Licensee needs information to make the Software work with another program, it first asks the Publisher, who supplies it under reasonable conditions.",
        "Corrections. The Publisher reserves the right to correct the errors of the Software.",
        "Back-up copy. The Licensee may make one back-up copy of the Software, which bears the same proprietary notices as the original and is used only if the original is damaged.",
        "Run-time licences. Third-party components built into the Software may be used only with it and to run it.",
        "Special programmes. Licences granted for evaluation, teaching or demonstration may not serve any commercial activity and end on the date stated in the Order.",
      ],
    },
    {
      heading: "7. REVISION OF THE LICENCE",
      body: [
        "Each new Version of the Software may come with a revised licence, which replaces this Licence as soon as the Licensee installs that Version.",
      ],
    },
    {
      heading: "8. MAINTENANCE",
      body: [
        "Maintenance is not included in the Licence, unless the Order states otherwise; it is the subject of a separate contract.",
      ],
    },
    {
      heading: "9. UPDATES OF THE MAP DATA",
      body: [
        "The Map Data describe the road network and the addresses at the date of their edition. Updates are offered under Maintenance or a separate Order.",
        "The Licensee replaces the old data with the new and stops using the old.",
      ],
    },
    {
      heading: "10. DEMONSTRATION DATA FILES",
      body: [
        "The demonstration data files supplied with the Software serve only to discover it and to train the Users; they may be neither distributed nor used for any other purpose.",
      ],
    },
    {
      heading: "11. LIMITED WARRANTY",
      body: [
        "The Publisher warrants that the Software substantially conforms to its Documentation for the period stated in the Order or, failing that, for ninety days from its delivery.",
        "During this period, assistance with installing and getting started is included, by telephone or e-mail, during the Publisher's opening hours.",
        "If the Software fails to conform during this period, the Publisher corrects or replaces it; if it does not succeed within a reasonable time, it refunds the corresponding Fee.",
        "The Publisher does not warrant that the Software meets all the needs of the Licensee, nor that it runs without error or interruption.",
        "The routes, durations and times that the Software calculates are indicative; they never release the User from complying with the traffic regulations and the safety rules.",
        "The warranty does not apply in the following cases:",
        [
          "use of the Software that does not comply with the Documentation or the Licence;",
          "modification of the Software by a person whom the Publisher has not authorised;",
          "failure of the Device, of the network or of a third-party program;",
          "accident, negligence or force majeure.",
        ],
        "Services requested in these cases are invoiced at the rate in force.",
        "Within the limits allowed by law, this warranty replaces any other warranty, express or implied.",
      ],
    },
    {
      heading: "12. OWNERSHIP",
      body: [
        "The Software, its Documentation and all their copies remain the property of the Publisher or its suppliers. The Licence transfers no ownership.",
        "The Licensee neither removes nor changes the proprietary notices on the Software and its Documentation, and reproduces them on every copy.",
        "The Licensee informs its staff of the obligations of the Licence and takes the measures needed for them to be respected.",
        "The Publisher may check once a year, at its own expense and after fifteen days' written notice, that the use of the Software complies with the Licence. If the check reveals an excess, the Licensee pays the corresponding Fees and the cost of the check.",
      ],
    },
    {
      heading: "13. TRADEMARKS",
      body: [
        "«Velmora®» and «Plavio®» are trademarks of the Publisher. The Licence gives no right in these trademarks.",
        "The other trademarks mentioned in the Software and its Documentation belong to their respective owners.",
      ],
    },
    {
      heading: "14. LIABILITY",
      body: [
        "The Licensee is responsible for choosing the Software, for using it and for the results that it obtains from it.",
        "The Publisher is bound to use reasonable care and skill in performing the Licence.",
        "The Publisher is not liable for indirect damage, such as loss of turnover, of customers or of data, or damage to reputation.",
        "The Licensee backs up its data regularly and checks important results before using them.",
        "If the Publisher is held liable, its liability is limited, for all damage together, to the Fee that the Licensee paid in the twelve months before the damage.",
        "Any claim must be sent to the Publisher in writing within twelve months of the discovery of the damage.",
        "These limits apply neither to personal injury, nor in the event of gross or wilful misconduct, nor in the other cases where the law forbids them.",
      ],
    },
    {
      heading: "15. GUARANTEE AGAINST INFRINGEMENT CLAIMS",
      body: [
        "The Publisher defends the Licensee against any action by a third party who claims that the Software infringes an intellectual property right in the Geographic Zone.",
        "It bears the damages that the Licensee is ordered to pay by a final decision, on the following conditions:",
        [
          "the Licensee has informed the Publisher of the action in writing and without delay;",
          "the Publisher alone conducts the defence and any negotiation;",
          "the Licensee gives it the necessary information and help;",
          "the Licensee has admitted no wrong and concluded no agreement without it.",
        ],
        "If the use of the Software is forbidden or likely to be, the Publisher may, at its choice and expense:",
        [
          "obtain for the Licensee the right to go on using it;",
          "replace or modify the Software to end the infringement;",
          "take back the Software and refund the part of the Fee that corresponds to the remaining period.",
        ],
        "The Publisher owes no guarantee if the infringement results from a modification of the Software by the Licensee or from its use with elements that the Publisher has not supplied.",
        "Nor does it owe any if the infringement would have been avoided by using the latest Version made available to the Licensee.",
        "This section sets out all the obligations of the Publisher in matters of infringement.",
      ],
    },
    {
      heading: "16. TERMINATION",
      body: [
        "If one of the parties fails in its obligations and does not remedy this within thirty days of a written notice, the other party may terminate the Licence as of right.",
        "The Licensee may end the Licence at any time by ceasing to use the Software; the sums already paid remain with the Publisher.",
        "At the end of the Licence, whatever its cause, the Licensee removes the Software from all Devices, destroys its copies and confirms this to the Publisher in writing if asked to.",
        "Sections 12, 14 and 18 continue to apply after the end of the Licence.",
      ],
    },
    {
      heading: "17. ASSIGNMENT",
      body: [
        "The Licensee may not assign the Licence, in whole or in part, without the prior written consent of the Publisher.",
        "This consent is subject to the following conditions:",
        [
          "the new licensee accepts all the obligations of the Licence in writing;",
          "the Licensee hands over the Software and all its copies, and keeps none.",
        ],
      ],
    },
    {
      heading: "18. GENERAL PROVISIONS",
      body: [
        "If the heading of a section and its content contradict each other, the content prevails.",
        "The Licence and the Order express the entire agreement of the parties on their subject and replace any earlier agreement.",
        "If a provision of the Licence is declared void, the others keep their full effect.",
        "A party that does not act on a breach does not thereby waive the right to act on it later.",
        "Unless the Licensee objects in writing, the Publisher may mention its name in the list of its clients.",
        "The Licence is governed by French law.",
        "ANY DISPUTE ABOUT THE LICENCE THAT COULD NOT BE SETTLED AMICABLY FALLS WITHIN THE EXCLUSIVE JURISDICTION OF THE COURT OF THE PUBLISHER'S REGISTERED OFFICE.",
      ],
    },
  ],
  closing: ["Velmora Mobile licence agreement", "Edition 1 - December 2026"],
});
