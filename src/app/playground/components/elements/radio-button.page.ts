/*
 * Compares the kit's radio group with Ionic's by letting the choice in each colour the title above
 * it. A change event carries the chosen value to its handler, which looks up a colour and puts it
 * into a signal, and the title's style binding reads that signal. The two halves share no state,
 * so a choice in one leaves the other title alone.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { DocLayoutComponent, ExampleCardComponent } from '../doc-layout.component';

/**
 * The keys must match the value attributes of the radio buttons in the template.
 */
const FIRST_COLORS: Readonly<Record<string, string>> = { first: '#FF0000', second: '#00FF00' };
const SECOND_COLORS: Readonly<Record<string, string>> = { first: '#FFFF00', second: '#00FFFF' };

/**
 * The handlers get their event through $any, which switches off the template's type check, so the
 * CustomEvent type they declare is a promise and not something the compiler verifies here.
 */
@Component({
  selector: 'pxa-radio-button-page',
  imports: [DocLayoutComponent, ExampleCardComponent, IonItem, IonRadio, IonRadioGroup, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-doc-layout>
      <pxa-example-card heading="Zelt Radio Button">
        <h3 id="title1" [style.color]="firstColor()">The choice colours this title</h3>
        <orvo-radio-group
          id="zelt-radio-group"
          label="Here are Zelt radio buttons"
          value="first"
          (orvoChange)="handleValueChange($any($event))"
        >
          <orvo-radio-button value="first">First</orvo-radio-button>
          <orvo-radio-button value="second">Second</orvo-radio-button>
        </orvo-radio-group>
      </pxa-example-card>
      <pxa-example-card heading="Ionic Radio Button">
        <h3 id="title2" [style.color]="secondColor()">The choice colours this title</h3>
        <ion-radio-group
          role="radiogroup"
          aria-labelledby="title2"
          value="first"
          (ionChange)="handleChange2($any($event))"
        >
          <ion-item><ion-radio slot="start" labelPlacement="end" value="first">First</ion-radio></ion-item>
          <ion-item><ion-radio slot="start" labelPlacement="end" value="second">Second</ion-radio></ion-item>
        </ion-radio-group>
      </pxa-example-card>
    </pxa-doc-layout>
  `,
})
export class RadioButtonPage {
  /**
   * Empty until a change event is handled, so the title starts without a colour of its own
   * although the group starts on "first".
   */
  protected readonly firstColor = signal('');
  protected readonly secondColor = signal('');

  protected handleValueChange({ detail }: CustomEvent<{ value: string }>): void {
    // A value without an entry gives undefined, and ?? then keeps the present colour: "second"
    // gives #00FF00, while "third" would change nothing.
    this.firstColor.update((color) => FIRST_COLORS[detail.value] ?? color);
  }

  protected handleChange2({ detail }: CustomEvent<{ value: string }>): void {
    this.secondColor.update((color) => SECOND_COLORS[detail.value] ?? color);
  }
}
