import { ChangeDetectionStrategy, Component, EventEmitter, OnInit, Output, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { LoggerService } from '../../core/logging/logger.service';

/** Completing it ends the refresh. */
export type RefresherEvent = CustomEvent & { readonly target: { complete(): Promise<void> } };

/** The scrolling body of a hub page. Create it once it is known whether the page can be refreshed by pulling. */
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
      <ng-content />
    </ion-content>
  `,
  styles: `
    :host {
      position: relative;
      display: flex;
      flex: 1;
      min-height: 0;
      width: 100%;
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
