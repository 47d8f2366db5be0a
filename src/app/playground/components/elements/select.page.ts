/*
 * Shows the kit's select in several variants, drawn in a loop from a table of examples, beside one
 * Ionic select written out by hand. Both offer the same list of states and share the custom button
 * texts. Data runs one way, from the fields into the template, except that one example passes its
 * change event back to a handler that shows it in an alert.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { STATES } from '../../states';
import { DocLayoutComponent, ExampleCardComponent } from '../doc-layout.component';

/**
 * The kit's options carry the state's name as their value, while the Ionic options carry the whole
 * state object, so the two selects give different kinds of value. The placeholder of an example is
 * handed to its options, not to the select around them.
 */
@Component({
  selector: 'pxa-select-page',
  imports: [DocLayoutComponent, ExampleCardComponent, IonItem, IonSelect, IonSelectOption, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-doc-layout>
      <pxa-example-card heading="Zelt Select">
        @for (example of examples; track example.label) {
          <orvo-input-container block>
            <orvo-label>{{ example.label }}</orvo-label>
            <orvo-select
              [id]="example.id"
              [name]="example.name"
              [header]="example.name"
              [required]="!!example.isMultiple"
              [multiple]="!!example.isMultiple"
              [disabled]="!!example.isDisabled"
              [okString]="example.isMultiple ? customOk : undefined"
              [cancelString]="example.isMultiple ? customCancel : undefined"
              (orvoChange)="example.isReporting && handleSelectChange($any($event))"
            >
              @for (state of states; track state) {
                <orvo-select-option [value]="state.name" [label]="state.name" [placeholder]="example.placeholder" />
              }
            </orvo-select>
          </orvo-input-container>
        }
      </pxa-example-card>
      <pxa-example-card heading="Ionic Select">
        <ion-item>
          <ion-select
            required
            name="State"
            label="State *"
            labelPlacement="stacked"
            [placeholder]="customPH"
            [okText]="customOk"
            [cancelText]="customCancel"
          >
            @for (state of states; track state) {
              <ion-select-option [value]="state">{{ state.name }}</ion-select-option>
            }
          </ion-select>
        </ion-item>
      </pxa-example-card>
    </pxa-doc-layout>
  `,
})
export class SelectPage {
  /**
   * Options are tracked by the state object itself, so a list rebuilt with new objects would have
   * its options created anew.
   */
  protected readonly states = STATES;
  protected readonly customOk = 'Okeii';
  protected readonly customCancel = 'Cancelo';
  protected readonly customPH = 'holdplacer';
  /**
   * Labels must differ, as the loop tracks by them; names may repeat. isMultiple decides four
   * things at once: with it the select is required, takes several values and gets "Okeii" and
   * "Cancelo" as button texts, and without it the flags are false and both texts undefined.
   * Without isReporting the change listener stops at && and calls nothing.
   */
  protected readonly examples: readonly {
    readonly label: string;
    readonly id: string;
    readonly name: string;
    readonly placeholder?: string;
    readonly isMultiple?: boolean;
    readonly isDisabled?: boolean;
    readonly isReporting?: boolean;
  }[] = [
    { label: 'Plain', id: 'orvo-select-test', name: 'States' },
    { label: 'Placeholder', id: 'orvo-select-test-placeholder', name: 'States', placeholder: 'xxxx' },
    { label: 'Several, required', id: 'orvo-select-test-2', name: 'States 2', isMultiple: true },
    { label: 'Disabled', id: 'orvo-select-test-disabled', name: 'States', isDisabled: true },
    { label: 'Tells its changes', id: 'orvo-select-test-change', name: 'States', isReporting: true },
  ];

  /** An event's own text would hold no more than that it is trusted. */
  protected handleSelectChange({ type, detail }: CustomEvent<unknown>): void {
    // JSON.stringify takes an object's own properties, and type and detail are getters on the
    // event's prototype, so they are copied into a plain object first. A detail that refers back
    // to itself would make this throw.
    window.alert(JSON.stringify({ type, detail }));
  }
}
