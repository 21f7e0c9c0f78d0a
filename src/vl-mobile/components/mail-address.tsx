import { Fragment } from "react";

/** Where the line is too short it ends after the "@" or a dot, and within a word only if that is too long itself. */
export const MailAddress = ({ children = "" }: { children?: string }) =>
  children.split(/([^@.]*[@.])/).map((part, place) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: a part is its place in the text
    <Fragment key={place}>
      {part}
      <wbr />
    </Fragment>
  ));
