import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { TranslocoPipe } from '@jsverse/transloco';

/** A tab's name, as a translation key. */
export interface SegmentTab {
  readonly header: string;
}

/**
 * The tabs above a few panels of one page. The panels stand in a `pxaSwipeTrack` that shares the index, each with the
 * same name in its `pxaTabPanel`:
 *
 *     <pxa-segment-tabs name="statement" [tabs]="views" [(selected)]="index" />
 *     <div fitsPanel [(pxaSwipeTrack)]="index">
 *       @for (view of views; track view; let i = $index) { <section pxaTabPanel="statement" [index]="i">…</section> }
 *     </div>
 */
@Component({
  selector: 'pxa-segment-tabs',
  imports: [IonLabel, IonSegment, IonSegmentButton, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-segment [value]="selected()" (ionChange)="segmentChanged($event)">
      @for (tab of tabs(); track tab.header; let index = $index) {
        <ion-segment-button
          [id]="name() + '-tab' + index"
          [value]="index"
          [attr.aria-controls]="name() + '-panel' + index"
          [attr.aria-label]="tab.header | transloco"
        >
          <ion-label>{{ tab.header | transloco }}</ion-label>
        </ion-segment-button>
      }
    </ion-segment>
  `,
  styles: `
    :host {
      display: block;
      flex: 1;
      min-width: 0;
    }
  `,
})
export class SegmentTabsComponent {
  readonly name = input.required<string>();
  readonly tabs = input.required<readonly SegmentTab[]>();
  readonly selected = model(0);

  protected segmentChanged(event: CustomEvent<{ value?: unknown }>): void {
    this.selected.set(Number(event.detail.value));
  }
}
