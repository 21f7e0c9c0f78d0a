import clsx from "clsx";
import {
  type AllHTMLAttributes,
  Component,
  createContext,
  type ElementType,
  type OptionHTMLAttributes,
  PureComponent,
  type ReactElement,
  type ReactNode,
} from "react";
import { formatDate, formatMessage, type MessageValues, readDate, type StringTable } from "./format";
import { lookUp } from "./patterns";

export {
  formatDate,
  formatDateValue,
  formatMessage,
  formatNumber,
  formatTime,
  type MessageValues,
  type StringTable,
  substitute,
  substituteWithFormat,
} from "./format";

const ProvidedStrings = createContext<StringTable | undefined>(undefined);

type StringSourceProps = { strings?: StringTable; defaultStrings?: StringTable; children: ReactElement };

/** Makes a table the one that every text below it is looked up in. */
export class StringSource extends Component<StringSourceProps> {
  // Made once: a new table at each render would render every text below again.
  private readonly table = this.props.defaultStrings
    ? { ...this.props.defaultStrings, ...this.props.strings }
    : this.props.strings;

  override render() {
    return <ProvidedStrings value={this.table}>{this.props.children}</ProvidedStrings>;
  }
}

function messageText(table: StringTable | undefined, key: string, values?: MessageValues, defaultText = key): string {
  const text = lookUp(table, key) || defaultText;
  return values ? formatMessage(text, values) : text;
}

type I18nProps = { children: (intl: I18n) => ReactNode };

/** Gives texts as values: to a child function, or as `new I18n()` outside the screens, where no table is provided. */
export class I18n extends Component<I18nProps> {
  static override contextType = ProvidedStrings;
  declare context: StringTable | undefined;

  constructor(props?: I18nProps) {
    super(props as I18nProps);
  }

  getString(key: string, defaultText = key, componentStrings?: StringTable, backupStrings?: StringTable): string {
    return lookUp(componentStrings, key) || lookUp(this.context, key) || lookUp(backupStrings, key) || defaultText;
  }

  formatDate(date: Date, patternKey?: string, componentStrings?: StringTable, defaultPattern = "short"): string {
    const pattern = patternKey ? this.getString(patternKey, patternKey, componentStrings) : defaultPattern;
    return formatDate(date, pattern, this.context);
  }

  readDate(text: string, patternKey: string, defaultPattern = "short"): Date | null {
    return readDate(text, this.getString(patternKey, defaultPattern), this.context);
  }

  formatMessage(key: string, values?: MessageValues, defaultText?: string): string {
    return messageText(this.context, key, values, defaultText);
  }

  override render() {
    return this.props.children(this);
  }
}

type MessageProps = Omit<AllHTMLAttributes<HTMLElement>, "id" | "as"> & {
  /** A message key; a plain text, a number or a ready element shows as it is. */
  id?: ReactNode;
  values?: MessageValues;
  defaultFormat?: string;
  as?: ElementType;
  htmlId?: string;
};

export class Message extends PureComponent<MessageProps> {
  static override contextType = ProvidedStrings;
  declare context: StringTable | undefined;

  override render() {
    const { id, values, defaultFormat, as: Element = "span", className, htmlId, ...others } = this.props;
    if (id === undefined || id === null || id === "" || typeof id === "boolean") return null;
    const isText = typeof id === "string";
    // Many a plain text comes from the office, and its words must not name styles.
    const keyClass = isText && lookUp(this.context, id) ? id : undefined;
    return (
      <Element {...others} id={htmlId} className={clsx(className, keyClass) || undefined}>
        {isText ? messageText(this.context, id, values, defaultFormat) : id}
      </Element>
    );
  }
}

export class FormattedDate extends PureComponent<{ value: Date; formatId?: string; format?: string }> {
  override render() {
    const { value, formatId, format } = this.props;
    return <I18n>{(intl) => <span>{intl.formatDate(value, formatId || format)}</span>}</I18n>;
  }
}

export class Option extends PureComponent<OptionHTMLAttributes<HTMLOptionElement> & { stringId: string }> {
  override render() {
    const { stringId, ...others } = this.props;
    return <I18n>{(intl) => <option {...others}>{intl.getString(stringId)}</option>}</I18n>;
  }
}

export { I18n as Intl, Message as String };
