/*
 * Shows the full list of one kind of team request, with a search field that slides away on
 * scrolling and a button that opens the approvals modal. The address is the source of truth: type
 * and name are read from the route, joined into one list key, and that key both selects the rows
 * and goes along with each action that loads them. Searching therefore only changes the address,
 * and an effect reacts to the navigation. Scroll position and visibility of the search field are
 * kept in a signal, so that they are still there when the user comes back from a request.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { ModalController } from '../../../core/overlays/modal-controller';
import { OverlayOpener } from '../../../core/overlays/overlay-opener.service';
import { Keyboard } from '../../../platform';
import { AppBarComponent } from '../../../ui-kit/app-bar/app-bar.component';
import { InfiniteListComponent } from '../../../ui-kit/list/infinite-list.component';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { RowsComponent } from '../../../ui-kit/rows/rows.component';
import { SearchBarComponent } from '../../../ui-kit/search-bar/search-bar.component';
import { TavroRequestFilter } from '../off/tavro-time-off.model';
import { TavroTeamTimeOffListItemComponent } from './tavro-team-list-item';
import * as team from './tavro-team.state';
import { VanishingToolbar, afterScroll } from './vanishing-toolbar';

/**
 * The view of a single team member has no entry, and falls back to the general title.
 */
const TITLES: Readonly<Record<string, string>> = {
  [TavroRequestFilter.NEW]: 'mobile.time.teamTimeOff.new',
  [TavroRequestFilter.MODIFIED_PENDING]: 'mobile.time.teamTimeOff.modifyPending',
  [TavroRequestFilter.CANCEL_PENDING]: 'mobile.time.teamTimeOff.cancelPending',
  [TavroRequestFilter.HISTORY]: 'mobile.time.teamTimeOff.history',
};

/** All requests of one kind, searched by name; several can be decided at once. */
@Component({
  selector: 'pxa-team-time-off-requests-list',
  imports: [
    AppBarComponent,
    InfiniteListComponent,
    IonContent,
    RowsComponent,
    SearchBarComponent,
    TavroTeamTimeOffListItemComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/team/time-off" [pageTitle]="title() | transloco" [actions]="actions()" />
    <ion-content class="lum-list" [scrollEvents]="true" (ionScroll)="scrollHandler($event)">
      @if (!isMemberView()) {
        <pxa-search-bar
          slot="fixed"
          [class.away]="!toolbar().isVisible"
          [query]="name() ?? ''"
          [filterEnabled]="false"
          (inputChanged)="onSearchInput($event)"
          (keydown.enter)="hideKeyboard()"
          (focus)="mayVanish.set(false)"
          (blur)="mayVanish.set(true)"
        />
      }
      <div [class.below-search]="!isMemberView()">
        <pxa-infinite-list
          lines="inset"
          lblEmptyToken="mobile.time.timeoff.noRequests"
          lblErrorToken="mobile.core.error"
          [items]="shown().rows"
          [loading]="shown().loading"
          [error]="shown().error"
          [hasMore]="shown().hasMore"
          (loadMore)="loadMore()"
          (reload)="refresh()"
          (refreshData)="refresh()"
        >
          <ul pxaRows>
            @for (request of shown().rows; track trackByFn(request)) {
              <li><tavro-team-time-off-list-item [listItemInfo]="request" /></li>
            }
          </ul>
        </pxa-infinite-list>
      </div>
    </ion-content>
  `,
  styles: `
    pxa-search-bar {
      inset-inline: 0;
      top: 0;
      padding-inline: var(--page-margin);
      background: var(--orvo_sys_color_background);
      transition: transform 0.3s;
    }
    .away {
      transform: translateY(-100%);
    }
    .below-search {
      /* as high as the field is, also with large letters */
      padding-top: 3.5625rem;
    }
    @media (prefers-reduced-motion: reduce) {
      pxa-search-bar {
        transition: none;
      }
    }
  `,
})
export class TeamTimeOffRequestsListPage {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);
  private readonly keyboard = inject(Keyboard);
  private readonly route = inject(ActivatedRoute);
  /**
   * A required query throws when it is read before the view exists. It is read in ionViewDidEnter,
   * when the content has been rendered.
   */
  private readonly content = viewChild.required(IonContent);

  private readonly params = toSignal(this.route.paramMap);
  private readonly query = toSignal(this.route.queryParamMap);
  /**
   * The cast checks nothing: an unknown type in the address passes through and gets the general
   * title.
   */
  private readonly type = computed(() => this.params()?.get('type') as TavroRequestFilter);
  protected readonly name = computed(() => this.query()?.get('name'));
  /**
   * This view has no search field, so scrolling isn't recorded for it either.
   */
  protected readonly isMemberView = computed(() => this.type() === TavroRequestFilter.TEAM_MEMBER_PENDING);
  protected readonly title = computed(() => TITLES[this.type()] ?? 'mobile.time.teamTimeOff.title');

  private readonly list = computed((): team.TavroTeamList => ({ type: this.type(), name: this.name() }));
  /**
   * The selector depends on the list, so it is made anew when type or name changes. The outer
   * computed reads the inner signal at once and thus follows both the address and the store.
   */
  protected readonly shown = computed(() => this.store.selectSignal(team.selectTeamRequestsOf(this.list()))());
  protected readonly toolbar = signal<VanishingToolbar>({ isVisible: true, lastScrollPosition: 0 });
  /**
   * False while the search field has the focus, so that it doesn't slide away under the user's
   * typing.
   */
  protected readonly mayVanish = signal(true);
  /**
   * History is already decided and an empty list has nothing to decide, so neither offers the
   * approvals.
   */
  protected readonly actions = computed((): readonly PageAction[] =>
    this.type() === TavroRequestFilter.HISTORY || this.shown().rows.length === 0
      ? []
      : [
          {
            label: { translationKey: 'mobile.time.teamTimeOff.approval.title' },
            isPrimary: true,
            handler: () => void this.openApprovals(),
          },
        ],
  );

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.time.teamTimeOff.title');
  }

  /**
   * Ionic calls this whenever the page has become the active one, also on return from a request.
   * The list then goes back to the last recorded position, and the view of a team member to the
   * top.
   */
  ionViewDidEnter(): void {
    void this.content().scrollToPoint(0, this.isMemberView() ? 0 : this.toolbar().lastScrollPosition);
  }

  /**
   * The number of alerts is part of the key: when R1 gets two alerts, "R1|0" becomes "R1|2" and
   * Angular builds the row anew instead of keeping the old one.
   */
  protected trackByFn({ requestId, alerts }: team.TavroTeamRequestRow): string {
    return `${requestId}|${alerts?.length ?? 0}`;
  }
  /**
   * Each new state is worked out from the one before, because the direction of scrolling matters.
   * From the top, a scroll to 57 hides the search field and one to 56 leaves it, unless it has the
   * focus.
   */
  protected scrollHandler(event: Event): void {
    const { scrollTop } = (event as CustomEvent<{ scrollTop: number }>).detail;
    if (!this.isMemberView()) this.toolbar.update((before) => afterScroll(before, scrollTop, this.mayVanish()));
  }
  /** The address holds what was searched for, and its change loads the list. */
  protected onSearchInput(event: Event): void {
    // An emptied field gives an empty text or null. Both become undefined, so that no empty name
    // is searched for.
    const text = (event as CustomEvent<{ value?: string | null }>).detail.value;
    this.navigation.replaceQueryParams({ name: text || undefined });
  }
  protected hideKeyboard(): void {
    void this.keyboard.hide();
  }
  /**
   * No page number is given here, because the effect takes the next one from the store.
   */
  protected loadMore(): void {
    this.store.dispatch(team.LoadMoreTeamRequests({ payload: this.list() }));
  }
  /**
   * Starts again at page 1 with the same type and name. Both the retry after an error and the
   * list's own refresh end here.
   */
  protected refresh(): void {
    this.store.dispatch(team.RefreshTeamRequests({ payload: this.list() }));
  }

  /**
   * The import is dynamic, so the code of the modal is fetched when it is first opened. The list
   * is read after that, which hands the modal the type and name that are current at the moment it
   * is created.
   */
  private openApprovals(): Promise<void> {
    return this.overlays.open(async () => {
      const { TavroTeamTimeOffRequestsApprovalsComponent } = await import('./tavro-team-approvals');
      return this.modals.create({
        component: TavroTeamTimeOffRequestsApprovalsComponent,
        componentProps: { list: this.list() },
        cssClass: 'lum-form',
      });
    });
  }
}
