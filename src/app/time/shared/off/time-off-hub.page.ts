import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { AppBarComponent } from '../../../ui-kit/app-bar/app-bar.component';
import { HubComponent, RefresherEvent } from '../../../ui-kit/hub/hub.component';
import { RefreshCompletion } from '../../../ui-kit/hub/refresh-completion.service';
import { ListPlaceholderComponent } from '../../../ui-kit/list/list-placeholder.component';
import { PersonAvatarComponent } from '../../../ui-kit/person-avatar/person-avatar.component';
import { shownTimeOff } from './shown-time-off';
import { TimeProductSelectorComponent } from './time-product-selector.component';

/** Where people see the days that they have, ask for some, and follow what became of it. */
@Component({
  selector: 'pxa-time-off-hub',
  imports: [
    AppBarComponent,
    HubComponent,
    ListPlaceholderComponent,
    NgComponentOutlet,
    PersonAvatarComponent,
    TimeProductSelectorComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      defaultHref="/home"
      [pageTitle]="eeid() ? (employee()?.fullName ?? '') : ('mobile.home.timeOff' | transloco)"
    >
      @if (employee(); as viewed) {
        <pxa-person-avatar size="s" [employee]="viewed" />
      }
      @if (eeid()) {
        <p>{{ 'mobile.home.timeOff' | transloco }}</p>
      }
      <ng-container ngProjectAs="pxa-company-selector">
        @if (!eeid()) {
          <time-product-selector />
        }
        @for (product of shown(); track product.product.id) {
          @if (product.views.companyChoice; as view) {
            <ng-container *ngComponentOutlet="view; environmentInjector: product.injector" />
          }
        }
      </ng-container>
    </pxa-app-bar>
    <pxa-hub (doRefresh)="doRefresh($event)">
      @if (hasNoRight()) {
        <pxa-list-placeholder kind="no right">{{ 'mobile.profile.noPermission' | transloco }}</pxa-list-placeholder>
      }
      <div hubFact>
        @for (product of shown(); track product.product.id) {
          @if (product.views.hubFact; as view) {
            <ng-container *ngComponentOutlet="view; environmentInjector: product.injector" />
          }
        }
      </div>
      @for (product of shown(); track product.product.id) {
        @if (product.views.hubCards; as view) {
          <ng-container *ngComponentOutlet="view; environmentInjector: product.injector" />
        }
      }
    </pxa-hub>
  `,
})
export class TimeOffHubPage {
  private readonly refreshes = inject(RefreshCompletion);
  private readonly view = shownTimeOff();
  protected readonly shown = this.view.shown;
  protected readonly eeid = this.view.eeid;
  protected readonly employee = this.view.employee;
  protected readonly hasNoRight = this.view.hasNoRight;

  /** Each product says itself when it is through; the spinner waits for the last one. */
  protected doRefresh(event: RefresherEvent): void {
    const refreshes = this.shown().flatMap(({ views }) => views.refresh ?? []);
    let running = refreshes.length;
    const target = { complete: async () => void (--running <= 0 && (await event.target.complete())) };
    for (const { start, ...ends } of refreshes) this.refreshes.run({ target } as RefresherEvent, start, ends);
    if (!running) void event.target.complete();
  }
}
