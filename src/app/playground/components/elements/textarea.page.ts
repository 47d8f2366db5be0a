/*
 * Puts the kit's text area, with a line of help below it, beside Ionic's own for comparison. The
 * class holds nothing, since the texts and settings are written into the template and no event is
 * listened to.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { DocLayoutComponent, ExampleCardComponent } from '../doc-layout.component';

/**
 * "0 / 500" is fixed text: it neither follows the typing nor sets a limit. The kit's area has no
 * visible label, so aria-label gives it a name for screen readers, while the Ionic one shows its
 * label stacked above.
 */
@Component({
  selector: 'pxa-textarea-page',
  imports: [DocLayoutComponent, ExampleCardComponent, IonItem, IonTextarea, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-doc-layout>
      <pxa-example-card heading="Zelt Text Area">
        <orvo-input-container>
          <orvo-textarea value="" placeholder="Additional ice cream comments" aria-label="Comments" />
          <orvo-assistive-message slot="message">
            <orvo-label slot="start">Scoop size, toppings, etc.</orvo-label>
            <orvo-label slot="end">0 / 500</orvo-label>
          </orvo-assistive-message>
        </orvo-input-container>
      </pxa-example-card>
      <pxa-example-card heading="Ionic Text Area">
        <ion-item>
          <ion-textarea
            label="Write Things"
            labelPlacement="stacked"
            placeholder="Additional ice cream comments"
            autocapitalize="sentences"
            [rows]="3"
          />
        </ion-item>
      </pxa-example-card>
    </pxa-doc-layout>
  `,
})
export class TextareaPage {}
