import { type ComponentProps, Component as ReactComponent, type SyntheticEvent } from "react";
import { connect } from "react-redux";
import { formOf } from "./form-actions";
import type { FormAction, FormErrors, FormState } from "./form-reducers";
import { sameValue, valueAt } from "./path";

/** Name -> whether the model's values pass. */
type Validators<Model> = Readonly<Record<string, (values: Model) => boolean>>;

interface FormProps<Model> extends Omit<ComponentProps<"form">, "onSubmit"> {
  model: string;
  /** Judge the whole form at each change of its values. */
  validators?: Validators<Model>;
  /** Called with the values when all validators pass. */
  onSubmit?: (values: Model) => void;
}

interface BoundProps extends FormProps<object> {
  values: object;
  formState: FormState;
  tell: (action: FormAction) => void;
  read: () => object;
}

const noValidators = {};

class BoundForm extends ReactComponent<BoundProps> {
  override componentDidMount() {
    this.check(this.props.values, false);
  }

  override componentDidUpdate(previous: BoundProps) {
    if (previous.values !== this.props.values) this.check(this.props.values, this.props.formState.submitFailed);
  }

  private check(values: object, submitFailed: boolean): boolean {
    const { model, validators = noValidators as Validators<object>, formState, tell } = this.props;
    const errors: FormErrors = Object.fromEntries(
      Object.entries(validators).map(([name, passes]) => [name, !passes(values)]),
    );
    const valid = !Object.values(errors).includes(true);
    const failed = submitFailed && !valid;
    if (!sameValue(errors, formState.errors) || failed !== formState.submitFailed)
      tell({ type: "FORM_CHECKED", params: { model, errors, submitFailed: failed } });
    return valid;
  }

  private readonly handleSubmit = (event: SyntheticEvent) => {
    event.preventDefault();
    const values = this.props.read();
    if (this.check(values, true)) this.props.onSubmit?.(values);
  };

  override render() {
    const { model, validators, onSubmit, values, formState, tell, read, ...own } = this.props;
    return <form noValidate {...own} onSubmit={this.handleSubmit} />;
  }
}

// biome-ignore lint/suspicious/noExplicitAny: thunks pass through the store's own dispatch
type Dispatch = (action: any) => any;

/** A form over a model. Buttons that stand elsewhere on the page submit it by its id. */
export const Form = connect(
  (state: object, { model }: FormProps<object>) => ({
    values: valueAt(state, [model]) as object,
    formState: formOf(state, model),
  }),
  (dispatch: Dispatch, { model }: FormProps<object>) => ({
    tell: (action: FormAction) => dispatch(action),
    read: () => dispatch((_: Dispatch, getState: () => object) => valueAt(getState(), [model])),
  }),
  // biome-ignore lint/suspicious/noExplicitAny: the properties of a form element hold a reference of their own
)(BoundForm as any) as unknown as <Model extends object>(props: FormProps<Model>) => React.ReactNode;
