/*
 * Shows the same changing value in the platform's badge and in the design system's, each laid over
 * an icon. One signal feeds both, so a tap on the button moves them together and their look can be
 * compared at every width of text.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { DocLayoutComponent, ExampleCardComponent } from '../doc-layout.component';

/** Each value's next one; all others begin anew. */
const NEXT: Readonly<Record<string, string>> = { '8': '11', '11': '16', '16': '20+' };

/**
 * The badges are placed absolutely within `.tile`, whose relative position they need; without it
 * they would be placed against some ancestor further out.
 */
@Component({
  selector: 'pxa-badge-page',
  imports: [DocLayoutComponent, ExampleCardComponent, IonBadge, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-doc-layout>
      <pxa-example-card heading="Ionic Badge">
        <div class="tile">
          <orvo-icon name="notifications" />
          <ion-badge color="danger">{{ badgeValue() }}</ion-badge>
          <orvo-label>Inbox</orvo-label>
        </div>
      </pxa-example-card>
      <pxa-example-card heading="Zelt Badge">
        <div class="tile">
          <orvo-icon name="notifications" />
          <orvo-badge [value]="badgeValue()" />
          <orvo-label>Inbox</orvo-label>
        </div>
      </pxa-example-card>
    </pxa-doc-layout>
    <p class="ion-padding"><orvo-button (click)="toggleValue()">Toggle Value</orvo-button></p>
  `,
  styles: `
    .tile {
      position: relative;
      display: inline-flex;
      flex-direction: column;
      align-items: center;
      padding: var(--orvo_sys_space_m) var(--orvo_sys_space_xl);
    }
    :is(ion-badge, orvo-badge) {
      position: absolute;
      top: 0;
      inset-inline-start: 55%;
    }
    p {
      text-align: center;
    }
  `,
})
export class BadgePage {
  /**
   * Text rather than a number, because one of the steps is '20+'.
   */
  protected readonly badgeValue = signal('8');

  protected toggleValue(): void {
    // Runs 8, 11, 16, 20+ and then 8 again: '20+' has no entry in `NEXT`, so the fallback starts
    // the round anew.
    this.badgeValue.update((value) => NEXT[value] ?? '8');
  }
}
