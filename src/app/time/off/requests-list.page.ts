/*
 * Shows the requests of each shown product below one another, and gathers their header actions and
 * company choices in one app bar. Every component is created with the injector of its product, so
 * it works on that product's state. If there is an employee, the header also names whose requests
 * they are.
 */
import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { PageTitleService } from '../../core/browser/page-title.service';
import { AppBarComponent } from '../../ui-kit/app-bar/app-bar.component';
import { PersonAvatarComponent } from '../../ui-kit/person-avatar/person-avatar.component';
import { shownTimeOff } from './shown-time-off';

/** Everything that the user has asked for. */
@Component({
  selector: 'pxa-requests-list-page',
  imports: [AppBarComponent, IonContent, NgComponentOutlet, PersonAvatarComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/time-off" [pageTitle]="'pellix.Requests' | transloco" [actions]="actions()">
      @if (employee(); as viewed) {
        <pxa-person-avatar size="s" [employee]="viewed" />
      }
      @if (employee(); as viewed) {
        <p>{{ viewed.fullName }}</p>
      }
      <ng-container ngProjectAs="pxa-company-selector">
        @for (product of shown(); track product.product.id) {
          @if (product.views.companyChoice; as view) {
            <ng-container *ngComponentOutlet="view; environmentInjector: product.injector" />
          }
        }
      </ng-container>
    </pxa-app-bar>
    <ion-content>
      @for (product of shown(); track product.product.id) {
        @if (product.views.requests; as view) {
          <ng-container *ngComponentOutlet="view; environmentInjector: product.injector" />
        }
      }
    </ion-content>
  `,
})
export class RequestsListPageComponent {
  /**
   * Called once and kept, so that products and employee come from the same view.
   */
  private readonly view = shownTimeOff();
  protected readonly shown = this.view.shown;
  protected readonly employee = this.view.employee;
  /**
   * Actions stand in the order of the products. If the first offers two and the second has no
   * requestActions, the result is those two. Each product gets its own injector, through which its
   * actions can reach its services.
   */
  protected readonly actions = computed(() =>
    this.shown().flatMap(({ views, injector }) => views.requestActions?.(injector) ?? []),
  );

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.Requests');
  }
}
