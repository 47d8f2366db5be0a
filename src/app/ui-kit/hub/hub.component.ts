import { ChangeDetectionStrategy, Component, EventEmitter, OnInit, Output, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { LoggerService } from '../../core/logging/logger.service';

/** Completing it ends the refresh. */
export type RefresherEvent = CustomEvent & { readonly target: { complete(): Promise<void> } };

/**
 * The scrolling body of a hub page. Create it once it is known whether the page can be refreshed by pulling.
 *
 * What a hub is about is marked `hubFact` and comes first; where there is room the cards stand beside it. A card has a
 * title (`pxa-section-heading`), one fact, and its way on:
 *
 *     <pxa-hub (doRefresh)="refresh($event)">
 *       <pxa-balance hubFact />
 *       <pxa-section>…</pxa-section>
 *     </pxa-hub>
 */
@Component({
  selector: 'pxa-hub',
  imports: [IonContent, IonRefresher, IonRefresherContent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content class="lum-hub">
      @if (showRefresher()) {
        <ion-refresher slot="fixed" [pullMax]="200" (ionRefresh)="refresh($event)">
          <ion-refresher-content refreshingSpinner="crescent" />
        </ion-refresher>
      }
      <div class="columns">
        <div class="fact"><ng-content select="[hubFact]" /></div>
        <div><ng-content /></div>
      </div>
    </ion-content>
  `,
  styles: `
    :host {
      position: relative;
      display: flex;
      flex: 1;
      min-height: 0;
      width: 100%;
      container-type: inline-size;
    }
    .columns > div {
      min-width: 0;
    }
    @container (min-width: 60rem) {
      .columns:has(> .fact:not(:empty)) {
        display: grid;
        grid-template-columns: 5fr 6fr;
      }
    }
  `,
})
export class HubComponent implements OnInit {
  private readonly logger = inject(LoggerService);

  readonly hasRefresher = input(true);
  // An emitter rather than output(): whether there is a refresher depends on somebody listening.
  @Output() readonly doRefresh = new EventEmitter<RefresherEvent>();

  protected readonly showRefresher = signal(false);

  ngOnInit(): void {
    if (!this.hasRefresher()) return;
    if (this.doRefresh.observed) this.showRefresher.set(true);
    else {
      this.logger.warn(
        'HubComponent: we recommend developer to implement doRefresh() in component to make hub refreshable',
      );
    }
  }

  protected refresh(event: Event): void {
    this.doRefresh.emit(event as RefresherEvent);
  }
}
