/** What depends on who runs the application: set before a release. Where an address is empty, nobody is asked. */
export const deployment = {
  /** Where users ask about their personal data. */
  dataProtectionAddress: "privacy@brevalis.example",

  /** The account that routes are asked for with. */
  routeServiceUser: "",
  routeServicePassword: "",
  /** The tiles and layer versions of a map layer that names no service: "https://.../wmts". */
  wmtsUrl: "",
  appKey: "",
  appToken: "",
  /** The tiles under a map that has no tile layer of its own. */
  hereHost: "",
  hereAppId: "",
  hereAppCode: "",
};
