/*
 * Supplies the French text of the software licence as one structured value: a title, a labelled
 * warning notice, eighteen numbered sections and closing lines. Nothing is computed or fetched,
 * and the function takes no arguments, so the content is the same on each call. A section body is
 * an ordered mix of three shapes: a plain string for a paragraph, a nested array of strings for a
 * list, and an object with subHeading for a numbered subsection title. The import is type-only, so
 * it is erased at compile time and adds no runtime dependency on the legal view.
 */
import type { LegalText } from "./legal-view";

/**
 * Each call builds a new object, so changing one result does not affect the next. Body order
 * carries meaning: each nested list completes the string before it, which ends in a colon, and a
 * subHeading applies to the entries after it, as in section 6. Section numbers are typed into the
 * headings and also cited in prose: section 4 points to 16 for termination, and 16 keeps 12, 14
 * and 18 in force afterwards. Inserting or removing a section therefore means updating those
 * sentences by hand. The LegalText return type checks the structure, not these references or the
 * wording.
 */
export const licenceFr = (): LegalText => ({
  title: "Licence d'utilisation du logiciel Velmora Mobile",
  notice: {
    label: "ATTENTION",
    text: "LA PRÉSENTE LICENCE FIXE LES CONDITIONS D'UTILISATION DU LOGICIEL AINSI QUE LES LIMITES DE GARANTIE ET DE RESPONSABILITÉ. L'INSTALLATION DU LOGICIEL VAUT ACCEPTATION DE TOUTE LA LICENCE, QUELLE QUE SOIT LA FONCTION DE LA PERSONNE QUI L'INSTALLE DANS L'ORGANISATION DU LICENCIÉ. SI VOUS N'ACCEPTEZ PAS CETTE LICENCE, N'INSTALLEZ PAS LE LOGICIEL : VOUS POUVEZ EN OBTENIR LE REMBOURSEMENT AUPRÈS DE L'ÉDITEUR OU DE SON DISTRIBUTEUR.",
  },
  sections: [
    {
      heading: "1. DÉFINITIONS",
      body: [
        "Dans la présente licence, les termes suivants ont le sens indiqué ci-dessous :",
        [
          "«Licence» : le présent contrat, par lequel l'Éditeur concède au Licencié le droit d'utiliser le Logiciel.",
          "«Éditeur» : la société BREVALIS SAS, titulaire des droits sur le Logiciel.",
          "«Distributeur» : toute société que l'Éditeur a autorisée à commercialiser le Logiciel.",
          "«Licencié» : la personne morale ou physique désignée dans la Commande, qui acquiert le droit d'utiliser le Logiciel.",
          "«Logiciel» : l'application Velmora Mobile sous forme de code exécutable, avec ses fichiers de données et, s'il y a lieu, les composants du système de planification Velmora nécessaires à son fonctionnement.",
          "«Documentation» : les notices et l'aide en ligne que l'Éditeur fournit avec le Logiciel.",
          "«Commande» : le document accepté par l'Éditeur ou le Distributeur qui précise le type de Licence, sa durée, son prix et ses limites.",
          "«Droits Annuels» : le droit d'utiliser le Logiciel pendant une période d'un an renouvelable, contre une Redevance annuelle.",
          "«Location» : le droit d'utiliser le Logiciel pendant la durée d'un contrat de location ou de crédit-bail.",
          "«Durée Indéterminée» : le droit d'utiliser une Version du Logiciel sans limite de durée, contre une Redevance payée en une fois.",
          "«Redevance» : la somme due par le Licencié en contrepartie du droit d'utilisation.",
          "«Ressource» : toute personne, tout véhicule ou tout équipement dont l'activité est planifiée ou suivie à l'aide du Logiciel.",
          "«Utilisateur» : toute personne que le Licencié autorise à utiliser le Logiciel pour son compte.",
          "«Appareil» : le téléphone, la tablette ou l'ordinateur sur lequel le Logiciel est installé ou utilisé.",
          "«Zone Géographique» : le ou les territoires, indiqués dans la Commande, pour lesquels le Logiciel peut être utilisé.",
          "«Données Cartographiques» : les données routières, d'adresses et de cartes que le Logiciel utilise.",
          "«Pack Cartographique» : un ensemble de Données Cartographiques couvrant une Zone Géographique et livré avec le Logiciel.",
          "«Service Cartographique» : un service en ligne de Données Cartographiques exploité par une société tierce.",
          "«Version» : un état du Logiciel désigné par un numéro, y compris ses corrections.",
          "«Maintenance» : les prestations d'assistance, de correction et de mise à jour objet d'un contrat distinct.",
        ],
      ],
    },
    {
      heading: "2. OBJET ET ÉTENDUE",
      body: [
        "L'Éditeur concède au Licencié, qui l'accepte, un droit non exclusif et non cessible d'utiliser le Logiciel et sa Documentation pour ses propres besoins, dans les limites de la Licence et de la Commande.",
        "Lorsque la Commande porte sur des Droits Annuels, le droit d'utilisation est concédé par périodes d'un an, à condition que la Redevance de la période ait été payée. Il comprend les Versions que l'Éditeur publie pendant cette période.",
        "Lorsque la Commande porte sur une Location, le droit d'utilisation est concédé pour la durée du contrat de location ou de crédit-bail et reste subordonné au paiement régulier des loyers.",
        "Lorsque la Commande porte sur une Durée Indéterminée, le droit d'utilisation est concédé sans limite de durée pour la Version livrée, contre le paiement d'une Redevance unique. Les Versions suivantes relèvent de la Maintenance ou d'une nouvelle Commande.",
      ],
    },
    {
      heading: "3. ACCEPTATION",
      body: [
        "Le Licencié accepte la Licence en exerçant l'un quelconque des droits qu'elle accorde, notamment en installant, en copiant ou en utilisant le Logiciel.",
      ],
    },
    {
      heading: "4. ENTRÉE EN VIGUEUR, DURÉE ET RENOUVELLEMENT",
      body: [
        "Les Droits Annuels prennent effet à la date indiquée dans la Commande ou, à défaut, à la date de livraison, pour une durée d'un an. Ils se renouvellent par périodes d'un an, sauf si l'une des parties s'y oppose par écrit au moins trois mois avant la fin de la période en cours.",
        "La Location prend effet à la livraison du Logiciel et prend fin avec le contrat de location ou de crédit-bail, sans renouvellement tacite.",
        "La Licence concédée pour une Durée Indéterminée prend effet à la livraison du Logiciel et dure tant qu'elle n'est pas résiliée dans les conditions de la section 16.",
      ],
    },
    {
      heading: "5. RÉVISION DES PRIX",
      body: [
        "L'Éditeur peut réviser la Redevance une fois par an, à la date anniversaire de la Licence, dans la limite de l'évolution de l'indice indiqué dans la Commande.",
        "Toute augmentation du nombre de Ressources planifiées ou d'Utilisateurs, ou toute extension de la Zone Géographique, donne lieu à une Redevance complémentaire, calculée au tarif en vigueur à la date de la demande.",
        "La diminution du nombre de Ressources ou d'Utilisateurs, ou la réduction de la Zone Géographique, ne donne lieu à aucun remboursement pour la période en cours.",
      ],
    },
    {
      heading: "6. DROIT D'UTILISATION du logiciel",
      body: [
        { subHeading: "6.1 Généralités" },
        "Le Licencié peut installer et utiliser le Logiciel sur les Appareils de ses Utilisateurs, dans la limite des quantités indiquées dans la Commande.",
        "Le Licencié veille à ce que ses Utilisateurs respectent la Licence et répond de leurs actes comme des siens.",
        "Tout droit qui n'est pas expressément accordé par la Licence est réservé à l'Éditeur.",
        { subHeading: "6.2 Limitations" },
        "Utilisation autorisée. Le Logiciel est destiné à l'activité professionnelle du Licencié, c'est-à-dire :",
        [
          "consulter et mettre à jour l'agenda des Utilisateurs ;",
          "préparer, réaliser et documenter leurs interventions, leurs livraisons et leurs visites ;",
          "suivre les colis, les équipements et les articles ;",
          "échanger des informations avec le système de planification Velmora.",
        ],
        "Utilisations interdites. Le Licencié s'interdit d'utiliser le Logiciel :",
        [
          "pour le compte de tiers, notamment en service bureau ou en infogérance, sans l'accord écrit de l'Éditeur ;",
          "dans des situations où une défaillance pourrait mettre en danger la vie ou la santé de personnes.",
        ],
        "Actes interdits. Sauf dans les cas où la loi l'autorise, le Licencié s'interdit :",
        [
          "de copier le Logiciel en dehors des cas prévus par la Licence ;",
          "de le traduire, de l'adapter ou de le modifier ;",
          "de le décompiler ou d'en reconstituer le code source ;",
          "de le louer, de le prêter, de le vendre ou de le mettre à la disposition de tiers ;",
          "de contourner ses dispositifs de protection ou ses limites d'utilisation ;",
          "d'en extraire les Données Cartographiques ou de les utiliser séparément.",
        ],
        "Le Licencié informe l'Éditeur sans délai de toute utilisation non autorisée dont il a connaissance.",
        "Installation. Le Licencié installe le Logiciel sur des Appareils conformes aux exigences techniques de la Documentation et en assume la configuration.",
        "Lorsqu'un Appareil est remplacé, le Logiciel doit être supprimé de l'ancien Appareil avant d'être utilisé sur le nouveau.",
        "Zone Géographique. Le Logiciel ne peut être utilisé que pour planifier et suivre des activités situées dans la Zone Géographique.",
        "L'extension de la Zone Géographique fait l'objet d'une nouvelle Commande.",
        "Nombre de Ressources. Le nombre de Ressources planifiées ou suivies ne peut dépasser celui qui est indiqué dans la Commande.",
        "Le remplacement d'une Ressource par une autre est libre tant que ce nombre n'est pas dépassé.",
        "Packs Cartographiques. Chaque Pack Cartographique est concédé pour être utilisé uniquement avec le Logiciel et pour la durée de la Licence.",
        "Les conditions particulières des fournisseurs de Données Cartographiques s'appliquent en complément de la Licence et sont communiquées au Licencié sur demande.",
        { subHeading: "6.3 Accès au service cartographique d'une société tierce" },
        "Certaines fonctions du Logiciel font appel à un Service Cartographique, accessible par Internet.",
        "Le Licencié respecte les conditions d'utilisation de ce service, que la société tierce peut modifier.",
        "L'Éditeur ne garantit ni la disponibilité permanente du Service Cartographique, ni l'exactitude des données qu'il fournit.",
        "Si la société tierce interrompt son service, l'Éditeur s'efforce de proposer une solution équivalente, dont les conditions peuvent être différentes.",
        { subHeading: "6.4 Obligations particulières" },
        "Interopérabilité. Si le Licencié a besoin d'informations pour faire fonctionner le Logiciel avec un autre programme, il les demande d'abord à l'Éditeur, qui les fournit dans des conditions raisonnables.",
        "Corrections. L'Éditeur se réserve le droit de corriger les erreurs du Logiciel.",
        "Copie de sauvegarde. Le Licencié peut faire une copie de sauvegarde du Logiciel, qui porte les mêmes mentions de propriété que l'original et n'est utilisée que si celui-ci est endommagé.",
        "Licences d'exécution. Les composants de tiers intégrés au Logiciel ne peuvent être utilisés qu'avec lui et pour son exécution.",
        "Programmes particuliers. Les Licences accordées pour l'évaluation, l'enseignement ou la démonstration ne peuvent servir à aucune activité commerciale et prennent fin à la date indiquée dans la Commande.",
      ],
    },
    {
      heading: "7. RÉVISION DE LA LICENCE",
      body: [
        "Chaque nouvelle Version du Logiciel peut être accompagnée d'une licence révisée, qui remplace la présente Licence dès que le Licencié installe cette Version.",
      ],
    },
    {
      heading: "8. MAINTENANCE",
      body: [
        "La Maintenance n'est pas comprise dans la Licence, sauf mention contraire de la Commande ; elle fait l'objet d'un contrat distinct.",
      ],
    },
    {
      heading: "9. MISE À JOUR DES DONNÉES CARTOGRAPHIQUES",
      body: [
        "Les Données Cartographiques décrivent le réseau routier et les adresses à la date de leur édition. Leur mise à jour est proposée dans le cadre de la Maintenance ou d'une Commande séparée.",
        "Le Licencié remplace les anciennes données par les nouvelles et cesse d'utiliser les anciennes.",
      ],
    },
    {
      heading: "10. FICHIERS DE DÉMONSTRATION",
      body: [
        "Les fichiers de données de démonstration fournis avec le Logiciel servent uniquement à le découvrir et à former les Utilisateurs ; ils ne peuvent être ni diffusés, ni utilisés à d'autres fins.",
      ],
    },
    {
      heading: "11. GARANTIE LIMITÉE",
      body: [
        "L'Éditeur garantit que le Logiciel est, pour l'essentiel, conforme à sa Documentation pendant la durée indiquée dans la Commande ou, à défaut, pendant quatre-vingt-dix jours à compter de sa livraison.",
        "Pendant cette période, l'assistance à l'installation et à la prise en main est comprise, par téléphone ou par courrier électronique, aux heures d'ouverture de l'Éditeur.",
        "Si le Logiciel présente un défaut de conformité pendant cette période, l'Éditeur le corrige ou le remplace ; s'il n'y parvient pas dans un délai raisonnable, il rembourse la Redevance correspondante.",
        "L'Éditeur ne garantit pas que le Logiciel réponde à tous les besoins du Licencié, ni qu'il fonctionne sans erreur ni interruption.",
        "Les itinéraires, les durées et les horaires calculés par le Logiciel sont indicatifs ; ils ne dispensent jamais l'Utilisateur de respecter le code de la route et les règles de sécurité.",
        "La garantie ne s'applique pas dans les cas suivants :",
        [
          "utilisation du Logiciel non conforme à la Documentation ou à la Licence ;",
          "modification du Logiciel par une personne que l'Éditeur n'a pas autorisée ;",
          "défaillance de l'Appareil, du réseau ou d'un programme tiers ;",
          "accident, négligence ou cas de force majeure.",
        ],
        "Les interventions demandées dans ces cas sont facturées au tarif en vigueur.",
        "Dans les limites permises par la loi, la présente garantie remplace toute autre garantie, expresse ou implicite.",
      ],
    },
    {
      heading: "12. PROPRIÉTÉ",
      body: [
        "Le Logiciel, sa Documentation et toutes leurs copies restent la propriété de l'Éditeur ou de ses fournisseurs. La Licence n'entraîne aucun transfert de propriété.",
        "Le Licencié ne supprime ni ne modifie les mentions de propriété qui figurent sur le Logiciel et sa Documentation, et les reproduit sur toute copie.",
        "Le Licencié informe son personnel des obligations de la Licence et prend les mesures nécessaires pour qu'elles soient respectées.",
        "L'Éditeur peut vérifier une fois par an, à ses frais et après un préavis écrit de quinze jours, que l'utilisation du Logiciel est conforme à la Licence. Si la vérification révèle un dépassement, le Licencié paie les Redevances correspondantes et les frais de la vérification.",
      ],
    },
    {
      heading: "13. MARQUES",
      body: [
        "«Velmora®» et «Plavio®» sont des marques de l'Éditeur. La Licence ne donne aucun droit sur ces marques.",
        "Les autres marques citées dans le Logiciel et sa Documentation appartiennent à leurs propriétaires respectifs.",
      ],
    },
    {
      heading: "14. RESPONSABILITÉ",
      body: [
        "Le Licencié est responsable du choix du Logiciel, de son utilisation et des résultats qu'il en obtient.",
        "L'Éditeur est tenu à une obligation de moyens dans l'exécution de la Licence.",
        "L'Éditeur ne répond pas des dommages indirects, tels que la perte de chiffre d'affaires, de clientèle ou de données, ou l'atteinte à l'image.",
        "Le Licencié sauvegarde régulièrement ses données et contrôle les résultats importants avant de les utiliser.",
        "Si la responsabilité de l'Éditeur est retenue, elle est limitée, tous dommages confondus, au montant de la Redevance payée par le Licencié au cours des douze mois qui précèdent le dommage.",
        "Toute réclamation doit être adressée par écrit à l'Éditeur dans les douze mois qui suivent la découverte du dommage.",
        "Ces limites ne s'appliquent ni aux dommages corporels, ni en cas de faute lourde ou intentionnelle, ni dans les autres cas où la loi les interdit.",
      ],
    },
    {
      heading: "15. GARANTIE EN CAS DE CONTREFAÇON",
      body: [
        "L'Éditeur défend le Licencié contre toute action d'un tiers qui soutient que le Logiciel porte atteinte à un droit de propriété intellectuelle dans la Zone Géographique.",
        "Il prend à sa charge les dommages et intérêts auxquels le Licencié est condamné par une décision définitive, aux conditions suivantes :",
        [
          "le Licencié a informé l'Éditeur de l'action par écrit et sans délai ;",
          "l'Éditeur dirige seul la défense et toute négociation ;",
          "le Licencié lui apporte les informations et l'aide nécessaires ;",
          "le Licencié n'a reconnu aucun tort ni conclu aucun accord sans lui.",
        ],
        "Si l'utilisation du Logiciel est interdite ou risque de l'être, l'Éditeur peut, à son choix et à ses frais :",
        [
          "obtenir pour le Licencié le droit de continuer à l'utiliser ;",
          "remplacer ou modifier le Logiciel pour mettre fin à l'atteinte ;",
          "reprendre le Logiciel et rembourser la part de la Redevance qui correspond à la période restante.",
        ],
        "L'Éditeur ne doit aucune garantie si l'atteinte résulte d'une modification du Logiciel par le Licencié ou de son utilisation avec des éléments que l'Éditeur n'a pas fournis.",
        "Il n'en doit pas davantage si l'atteinte aurait été évitée par l'utilisation de la dernière Version mise à la disposition du Licencié.",
        "La présente section définit l'ensemble des obligations de l'Éditeur en matière de contrefaçon.",
      ],
    },
    {
      heading: "16. RÉSILIATION",
      body: [
        "Si l'une des parties manque à ses obligations et n'y remédie pas dans les trente jours qui suivent une mise en demeure écrite, l'autre partie peut résilier la Licence de plein droit.",
        "Le Licencié peut mettre fin à la Licence à tout moment en cessant d'utiliser le Logiciel ; les sommes déjà versées restent acquises à l'Éditeur.",
        "À la fin de la Licence, quelle qu'en soit la cause, le Licencié supprime le Logiciel de tous les Appareils, en détruit les copies et le confirme par écrit à l'Éditeur s'il le demande.",
        "Les sections 12, 14 et 18 restent applicables après la fin de la Licence.",
      ],
    },
    {
      heading: "17. CESSION",
      body: [
        "Le Licencié ne peut céder la Licence, en tout ou en partie, sans l'accord écrit et préalable de l'Éditeur.",
        "Cet accord est subordonné aux conditions suivantes :",
        [
          "le nouveau licencié accepte par écrit toutes les obligations de la Licence ;",
          "le Licencié lui remet le Logiciel et toutes ses copies, et n'en conserve aucune.",
        ],
      ],
    },
    {
      heading: "18. DISPOSITIONS GÉNÉRALES",
      body: [
        "En cas de contradiction entre le titre d'une section et son contenu, le contenu prévaut.",
        "La Licence et la Commande expriment l'intégralité de l'accord des parties sur leur objet et remplacent tout accord antérieur.",
        "Si une disposition de la Licence est déclarée nulle, les autres gardent toute leur portée.",
        "Le fait pour une partie de ne pas se prévaloir d'un manquement ne vaut pas renonciation à s'en prévaloir plus tard.",
        "Sauf opposition écrite du Licencié, l'Éditeur peut citer son nom dans la liste de ses clients.",
        "La Licence est soumise au droit français.",
        "TOUT LITIGE RELATIF À LA LICENCE QUI N'A PU ÊTRE RÉGLÉ À L'AMIABLE RELÈVE DE LA COMPÉTENCE EXCLUSIVE DU TRIBUNAL DU SIÈGE SOCIAL DE L'ÉDITEUR.",
      ],
    },
  ],
  closing: ["Licence d'utilisation du logiciel Velmora Mobile", "Édition 1 - décembre 2026"],
});
