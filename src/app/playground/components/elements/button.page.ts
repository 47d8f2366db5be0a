/*
 * Sets the platform's buttons beside those of the design system in three styles: default, low
 * emphasis and icon only. Each card loops over the same two states, so every pair appears once
 * enabled and once disabled. The buttons have no click handlers; the page is there to compare
 * their looks.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { DocLayoutComponent, ExampleCardComponent } from '../doc-layout.component';

/**
 * The icon-only buttons carry an `aria-label`, as they have no text from which a screen reader
 * could take a name.
 */
@Component({
  selector: 'pxa-button-page',
  imports: [DocLayoutComponent, ExampleCardComponent, IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-doc-layout>
      <pxa-example-card heading="Default Buttons">
        @for (disabled of states; track disabled) {
          <p>
            <ion-button color="secondary" shape="round" [disabled]="disabled">ion-button</ion-button>
            <orvo-button [disabled]="disabled">orvo-button</orvo-button>
          </p>
        }
      </pxa-example-card>
      <pxa-example-card heading="Low Emphasis">
        @for (disabled of states; track disabled) {
          <p>
            <ion-button fill="clear" [disabled]="disabled">ion-button</ion-button>
            <orvo-button emphasis="low" [disabled]="disabled">orvo-button</orvo-button>
          </p>
        }
      </pxa-example-card>
      <pxa-example-card heading="Icon Only">
        @for (disabled of states; track disabled) {
          <p>
            <ion-button fill="clear" aria-label="ion-button" [disabled]="disabled">
              <orvo-icon slot="icon-only" name="information-circle-outline" />
            </ion-button>
            <orvo-button iconOnly emphasis="low" parentIcon="info" aria-label="orvo-button" [disabled]="disabled" />
          </p>
        }
      </pxa-example-card>
    </pxa-doc-layout>
  `,
  styles: `
    p {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--orvo_sys_space_s);
    }
  `,
})
export class ButtonPage {
  /**
   * Enabled comes first, then disabled. The loops track by the value itself, so the entries have
   * to differ.
   */
  protected readonly states = [false, true];
}
