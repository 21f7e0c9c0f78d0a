import { Message } from "bv-react-utils/intl";
import { usedStrings } from "language/choice";
import type { MessageKey } from "language/text";
import { Fragment, memo } from "react";
import { BackButton, Content, Header, Page } from "../components/base-components";

/** A paragraph, a bulleted list or a sub-heading. */
type LegalBlock = string | readonly string[] | { subHeading: string };

export interface LegalText {
  title: string;
  /** A warning word and what it warns of. */
  notice?: { label: string; text: string };
  sections: readonly { heading: string; body: readonly LegalBlock[] }[];
  closing?: readonly string[];
}

const small = { fontSize: 11 };

function drawBlock(block: LegalBlock) {
  if (typeof block === "string")
    return (
      <p key={block} style={small}>
        {block}
      </p>
    );
  if ("subHeading" in block)
    return (
      <p key={block.subHeading} style={small}>
        <b>{block.subHeading}</b>
      </p>
    );
  return (
    <ul key={block[0]} style={small}>
      {block.map((item) => (
        <li key={item}>{item}</li>
      ))}
    </ul>
  );
}

function LegalDocument({ title, notice, sections, closing }: LegalText) {
  return (
    <div className="legal-document">
      <p className="title-page-detail-page">{title}</p>
      {notice && (
        <>
          <b style={{ fontSize: 12 }}>{notice.label}</b>
          <br />
          <p style={small}>{notice.text}</p>
        </>
      )}
      {sections.map(({ heading, body }) => (
        <Fragment key={heading}>
          <p className="title-bloc-detail-page">{heading}</p>
          <hr />
          {body.map(drawBlock)}
        </Fragment>
      ))}
      {closing && <hr />}
      {closing?.map((line) => (
        <p key={line} style={{ fontSize: 10 }}>
          {line}
        </p>
      ))}
    </div>
  );
}

interface LegalViewProps {
  id: string;
  title: MessageKey;
  /** Functions, so that a text is built when it is read and not when the application starts. */
  french(): LegalText;
  english(): LegalText;
}

/** A legal text, in French beside French screens and in English beside all others. */
export const LegalView = memo(({ id, title, french, english }: LegalViewProps) => (
  <Page id={id}>
    <Header>
      <BackButton />
      <Message id={title} as="h1" className="header-title" />
    </Header>
    <Content>
      <LegalDocument {...(usedStrings.language === "fr" ? french() : english())} />
    </Content>
  </Page>
));
