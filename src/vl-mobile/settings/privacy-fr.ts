/*
 * Supplies the French privacy policy in the same shape as the English one: a title, then five
 * sections whose bodies mix paragraphs with nested arrays of points. It is a function, handed
 * uncalled to LegalView by the privacy view, and reads the data-protection address from the
 * deployment when it runs. The two languages are separate literals with nothing in the code that
 * ties them together. Sections, paragraphs and points match one to one, for example seven uses of
 * the position in the first section and eleven kinds of data in the second, so both have to be
 * edited together.
 */
import { deployment } from "deployment";
import type { LegalText } from "./legal-view";

/**
 * Apart from the address in the last section, everything is literal text, including the section
 * numbers and the retention period of one year. The option called “Vie privée” is the private mode
 * that the settings form offers as a switch, and the adjustable radius and number of results are
 * the limits set by its sliders, so renaming or removing those calls for a change of wording here.
 * The typographic quotes and apostrophes can stand inside double-quoted strings without escapes,
 * whereas a straight double quote would end the string. French punctuation puts a space before a
 * colon or semicolon, which is why the points end differently from the English ones.
 */
export const privacyFr = (): LegalText => ({
  title: "Politique de confidentialité",
  sections: [
    {
      heading: "1. Responsable et finalités du traitement",
      body: [
        "La société BREVALIS SAS, éditrice des applications Velmora Mobile et Plavio Mobile, est responsable du traitement des données personnelles que ces deux applications collectent, au sens du règlement général sur la protection des données (RGPD), sauf si une autre personne est expressément désignée comme responsable.",
        "Les applications peuvent collecter la position (latitude et longitude) de leurs utilisateurs (techniciens, livreurs, commerciaux) pour leur proposer des fonctions qui facilitent leur travail sur le terrain :",
        [
          "affichage de cartes ;",
          "gestion des équipements (scan et suivi des colis et des équipements) ;",
          "gestion de l’agenda (annulation, prise de rendez-vous optimisée) ;",
          "fonctions entre collègues (localisation, communication) ;",
          "synchronisation avec le système de planification Velmora, côté serveur.",
        ],
        "Les positions relevées en tâche de fond servent à la fonction Collègues, qui permet de trouver et de contacter un collègue à proximité. Les positions des collègues sont partagées en temps réel, sur une carte ou dans une liste.",
        "La position du téléphone ou de la tablette est utilisée dans les cas suivants :",
        [
          "partager sa position avec son équipe, pour que le collègue le plus proche puisse être trouvé en cas d’urgence, sur une carte et dans une liste triable (Collègues) ;",
          "trouver les collègues les plus proches d’un site client d’après la position de leurs appareils (Collègues à proximité) ;",
          "trouver les rendez-vous les plus proches qui correspondent aux compétences du technicien (Rechercher autour de moi) ;",
          "trouver les sites clients autour du technicien, dans un rayon (temps et distance) et avec un nombre de résultats réglables ;",
          "permettre d’annoncer l’heure d’arrivée estimée lorsque le technicien approche du site du client ;",
          "localiser un nouveau site client (Ajouter un lieu) ;",
          "corriger la position d’un site client existant (Déplacer à ma position).",
        ],
      ],
    },
    {
      heading: "2. Catégories de données traitées",
      body: [
        "Les données traitées sont les suivantes :",
        [
          "nom et prénom ;",
          "adresse e-mail professionnelle ;",
          "numéro de téléphone ;",
          "poste occupé ;",
          "positions des utilisateurs (coordonnées) en temps réel ;",
          "temps de trajet et distances jusqu’aux autres collègues (calculés à la demande et non conservés) ;",
          "distance parcourue entre les positions ;",
          "heure de chaque position ;",
          "précision de chaque position ;",
          "direction de chaque position ;",
          "niveau de la batterie à chaque position.",
        ],
      ],
    },
    {
      heading: "3. Destinataires des données",
      body: [
        "Les données sont destinées au client signataire du contrat et aux membres dûment habilités de ses équipes.",
        "Les destinataires peuvent être :",
        [
          "les responsables d’équipe ;",
          "les planificateurs (urgences) ;",
          "les ordonnanceurs (maintenance) ;",
          "les intervenants eux-mêmes.",
        ],
        "BREVALIS SAS s’engage à ne pas utiliser les données sans l’autorisation expresse du client et, avec cette autorisation, à ne les utiliser que de façon anonyme, pour des statistiques qui améliorent ses algorithmes.",
      ],
    },
    {
      heading: "4. Durée de conservation des données",
      body: [
        "La conservation des données dépend de la configuration et des usages demandés par le client.",
        "Les données sont conservées pendant un an, durée adaptée à l’optimisation des tournées.",
      ],
    },
    {
      heading: "5. Droits de l’utilisateur",
      body: [
        "Les positions ne sont collectées qu’après l’activation de cette fonction dans le système de planification Velmora.",
        "Les applications proposent une option “Vie privée”, avec laquelle l’utilisateur peut à tout moment désactiver les fonctions de géolocalisation et cesser d’envoyer la position de son téléphone. Toutes les fonctions qui utilisent la position sont alors désactivées, et le technicien ne peut plus rechercher de collègues près de lui ou près d’un site client.",
        "L’utilisateur dispose d’un droit d’accès à ses données, d’un droit à leur effacement, d’un droit d’opposition, d’un droit de rectification et d’un droit à la limitation du traitement. Pour en savoir plus sur ces droits, il peut consulter le site de la Commission nationale de l’informatique et des libertés (CNIL).",
        `Pour exercer ces droits ou pour toute question, il peut écrire au délégué à la protection des données : ${deployment.dataProtectionAddress}`,
        "Si, après avoir contacté BREVALIS SAS, l’utilisateur estime que ses droits ne sont pas respectés ou que la géolocalisation n’est pas conforme aux règles de protection des données, il peut adresser une réclamation à la CNIL.",
      ],
    },
  ],
});
