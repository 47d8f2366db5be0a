/*
 * Sets the kit's text input in four fixed states beside an Ionic input, so that both can be looked
 * at on one page. The class is empty: labels, placeholders and states are literals in the
 * template. No handler or form is bound, so typed text stays inside the input elements and nothing
 * here reads it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { DocLayoutComponent, ExampleCardComponent } from '../doc-layout.component';

/**
 * The error state is given twice, to the input and to its message, because neither takes it from
 * the other in this template. "30 / 30" is plain text and does not count what is typed.
 */
@Component({
  selector: 'pxa-input-page',
  imports: [DocLayoutComponent, ExampleCardComponent, IonInput, IonItem, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-doc-layout>
      <pxa-example-card heading="Zelt Input">
        <orvo-input-container block>
          <orvo-label>Label</orvo-label>
          <orvo-input type="text" placeholder="zzzzz" autocapitalize="" />
        </orvo-input-container>
        <orvo-input-container block>
          <orvo-label>Label</orvo-label>
          <orvo-input inputmode="password" />
        </orvo-input-container>
        <orvo-input-container>
          <orvo-label>Disabled</orvo-label>
          <orvo-input type="text" disabled />
        </orvo-input-container>
        <orvo-input-container>
          <orvo-label>Label</orvo-label>
          <orvo-input type="text" inputState="error" />
          <orvo-assistive-message slot="message" inputState="error">
            <orvo-label slot="start">Required</orvo-label>
            <orvo-label slot="end">30 / 30</orvo-label>
          </orvo-assistive-message>
        </orvo-input-container>
      </pxa-example-card>
      <pxa-example-card heading="Ionic Input">
        <ion-item><ion-input type="text" label="First *" labelPlacement="stacked" /></ion-item>
      </pxa-example-card>
    </pxa-doc-layout>
  `,
})
export class InputPage {}
