/*
 * Lays out a visit form with the application's field components, followed by fields that work
 * without a model. Fields inside a Control are bound to a path of the visit model, and submitting
 * writes the submitted values as JSON into the state, shown at the bottom. The checkboxes for
 * kinds and the radio buttons for the order are driven by this component's own state.
 */
import { Control } from "form-model/control";
import { Form } from "form-model/form";
import { Component } from "react";
import { Content, Header, HeaderSubmitButton, Page, SubmitButton } from "vl-mobile/components/base-components";
import {
  CheckboxComp,
  CheckboxField,
  CheckboxFieldLogin,
  CheckboxRadio,
  CustomDropdown,
  DropdownComp,
  FormField,
  FormFieldSettings,
  Textarea,
  TextField,
  TextInlineField,
  ToggleCheckBox,
  ToggleCheckBoxRRF,
} from "vl-mobile/components/form-components";
import { VisitForm, VisitValues } from "../visit-form";

/**
 * The values are strings; the dropdown for colleagues gets this list as its options.
 */
const colleagues = [
  { value: "7", label: "Idris Vaughan" },
  { value: "9", label: "Clara Whitfield" },
];

/** Every field of the application's forms, bound to a model where a screen binds it. */
export class Fields extends Component<object, { kinds: string[]; order: string; sent?: string }> {
  /**
   * Repair starts checked and ascending starts picked. The output for the submitted values stays
   * empty until the form is first sent, because sent is undefined before that.
   */
  override state = { kinds: ["repair"], order: "ascending", sent: undefined };

  /**
   * Adds the kind at the end when it is checked and filters it out otherwise. From ["repair"],
   * checking inspection gives ["repair", "inspection"], and unchecking repair then gives
   * ["inspection"]. The updater form lets quick successive clicks build on one another. The label
   * is named only because checked comes after it in the argument list.
   */
  private readonly toggleKind = (kind: string, _label: unknown, checked: boolean) =>
    this.setState(({ kinds }) => ({ kinds: checked ? [...kinds, kind] : kinds.filter((one) => one !== kind) }));

  /**
   * The submit button in the header lies outside the form and reaches it through
   * form="visit-form", so that name must equal the form's id; the button at the end lies inside
   * and needs no such link. The paths of the bound fields begin with "visit", the name of the
   * form's model. Priority starts at "0", a value that none of its options 1, 2 and 3 has, and the
   * third option comes without a label.
   */
  override render() {
    // These three values belong to the screen rather than to the model, so changing a kind or the
    // order does not alter what a submit writes into sent. A kind is checked when the list
    // contains it, while a radio button is checked when its value equals order, so one of the two
    // is picked at a time.
    const { kinds, order, sent } = this.state;
    return (
      <VisitForm>
        <div className="fade">
          <Page id="fields">
            <Header>
              <p className="header-title">New visit</p>
              <HeaderSubmitButton form="visit-form">Send</HeaderSubmitButton>
            </Header>
            <Content>
              <Form
                model="visit"
                id="visit-form"
                onSubmit={(values) => this.setState({ sent: JSON.stringify(values) })}
              >
                <FormField>
                  <Control path="visit.name" component={TextField} id="visit-name" placeholder="Who asked for it">
                    Customer
                  </Control>
                </FormField>
                <FormField>
                  <Control path="visit.note" component={Textarea} id="visit-note" label="Note" rows={3} />
                </FormField>
                <FormField>
                  <Control
                    path="visit.allDay"
                    kind="flag"
                    startValue={false}
                    component={ToggleCheckBox}
                    label="All day"
                  />
                </FormField>
                <FormField>
                  <Control
                    path="visit.[A.1].leak"
                    kind="flag"
                    startValue={true}
                    checked
                    component={ToggleCheckBoxRRF}
                    label="Leak found"
                  />
                </FormField>
                <FormField>
                  <ToggleCheckBoxRRF label="Read only" readOnly checked />
                </FormField>
                <FormField>
                  <Control
                    path="visit.priority"
                    kind="value"
                    component={DropdownComp}
                    startValue="0"
                    selected="0"
                    id="visit-priority"
                    label="Priority"
                    optionsLabel={[{ value: 1, label: "High" }, { value: 2, label: "Normal" }, { value: 3 }]}
                  />
                </FormField>
                <FormField>
                  <Control
                    path="visit.colleagueIds"
                    kind="value"
                    component={CustomDropdown}
                    search
                    label="Colleague"
                    options={colleagues}
                  />
                </FormField>
                <FormField>
                  <Control path="visit.urgent" kind="value" component={CheckboxComp} id="visit-urgent" label="Urgent" />
                </FormField>
                <FormField>
                  <Control
                    path="visit.remember"
                    kind="flag"
                    startValue={false}
                    component={CheckboxFieldLogin}
                    id="visit-remember"
                    label="Remember me"
                  />
                </FormField>
                <SubmitButton className="primary-button">Send</SubmitButton>
              </Form>
              {["repair", "inspection"].map((kind) => (
                <CheckboxField
                  key={kind}
                  id={kind}
                  value={kind}
                  label={kind}
                  checked={kinds.includes(kind)}
                  onChange={this.toggleKind}
                />
              ))}
              {["ascending", "descending"].map((value) => (
                <CheckboxRadio
                  key={value}
                  id={value}
                  name="order"
                  value={value}
                  label={value}
                  checked={order === value}
                  onChange={(picked) => this.setState({ order: picked })}
                />
              ))}
              <FormField label="Version" defaultValue="3.5.39" />
              <FormFieldSettings label="settings.distance" defaultValue="25 km" />
              <FormFieldSettings label="settings.support" defaultValue="help@velmora.example" icon="email" />
              <TextInlineField leftElement="Start" rightElement="10:00" />
              <p>
                <VisitValues />
              </p>
              <output id="sent">{sent}</output>
            </Content>
          </Page>
        </div>
      </VisitForm>
    );
  }
}
