import * as drawings from "./drawings";

export * from "./drawings";

/** Every icon by name; each is also exported under its own name. */
export const Icons = drawings;
export type IconName = keyof typeof Icons;

export default Icons;
