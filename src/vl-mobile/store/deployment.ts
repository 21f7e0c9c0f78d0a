/* What depends on who runs the application: each entry is set before a release. */

/** Where users ask about their personal data. */
export const dataProtectionAddress = "privacy@brevalis.example";
