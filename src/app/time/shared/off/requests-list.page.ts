import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { map } from 'rxjs';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { HAS_ROOM_FOR_DETAIL } from '../../../core/navigation/detail-pane';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { RouterService } from '../../../core/navigation/router.service';
import { AppBarComponent } from '../../../ui-kit/app-bar/app-bar.component';
import { ListPlaceholderComponent } from '../../../ui-kit/list/list-placeholder.component';
import { PersonAvatarComponent } from '../../../ui-kit/person-avatar/person-avatar.component';
import { shownTimeOff } from './shown-time-off';
import { REQUESTS_DETAIL_PAGE, REQUESTS_LIST_PAGE } from './time-off.pages';
import { TimeProductSelectorComponent } from './time-product-selector.component';

/** Everything that the user has asked for. */
@Component({
  selector: 'pxa-requests-list-page',
  imports: [
    AppBarComponent,
    IonContent,
    ListPlaceholderComponent,
    NgComponentOutlet,
    PersonAvatarComponent,
    TimeProductSelectorComponent,
    TranslocoPipe,
  ],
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
        @if (mustChoose()) {
          <time-product-selector />
        }
        @for (product of shown(); track product.product.id) {
          @if (product.views.companyChoice; as view) {
            <ng-container *ngComponentOutlet="view; environmentInjector: product.injector" />
          }
        }
      </ng-container>
    </pxa-app-bar>
    <ion-content>
      @if (hasNoRight()) {
        <pxa-list-placeholder kind="no right">{{ 'mobile.profile.noPermission' | transloco }}</pxa-list-placeholder>
      }
      @for (product of shown(); track product.product.id) {
        @if (product.views.requests; as view) {
          <ng-container *ngComponentOutlet="view; environmentInjector: product.injector" />
        }
      }
    </ion-content>
  `,
})
export class RequestsListPageComponent {
  private readonly view = shownTimeOff();
  protected readonly shown = this.view.shown;
  protected readonly employee = this.view.employee;
  protected readonly mustChoose = this.view.mustChoose;
  protected readonly hasNoRight = this.view.hasNoRight;
  protected readonly actions = computed(() =>
    this.shown().flatMap(({ views, injector }) => views.requestActions?.(injector) ?? []),
  );

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.Requests');
    const navigation = inject(NavigationService);
    const hasRoomForDetail = inject(HAS_ROOM_FOR_DETAIL);
    const shownPage = toSignal(inject(RouterService).componentTree.pipe(map((pages) => pages.at(-1)?.component)));
    // the place for a request stands open beside the list
    effect(() => {
      // a team member's requests open on pages of their own
      if (shownPage() !== REQUESTS_LIST_PAGE || !hasRoomForDetail() || this.view.personId()) return;
      if (!this.shown().some(({ views }) => views.hasRequestPage)) return;
      untracked(() => navigation.forward(REQUESTS_DETAIL_PAGE, { inSplit: true }));
    });
  }
}
