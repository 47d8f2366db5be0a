/*
 * Shows the requests part of the time-off view, with the actions that the shown products offer,
 * and opens the detail page beside it where there is room. An effect watches the page on top, the
 * room, the person and the products, and navigates once all conditions hold.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { HAS_ROOM_FOR_DETAIL } from '../../../core/navigation/detail-pane';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { RouterService } from '../../../core/navigation/router.service';
import { isLeavingPage } from '../../../core/navigation/shown-page';
import { shownTimeOff } from './shown-time-off';
import { TimeOffPartComponent } from './time-off-part.component';
import { REQUESTS_DETAIL_PAGE, REQUESTS_LIST_PAGE } from './time-off.pages';

/** Everything that the user has asked for. */
@Component({
  selector: 'pxa-requests-list-page',
  imports: [TimeOffPartComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `<pxa-time-off-part titleKey="pellix.Requests" part="requests" [view]="view" [actions]="actions()" />`,
})
export class RequestsListPageComponent {
  protected readonly view = shownTimeOff();
  /**
   * A product without requestActions adds nothing; the others follow each other in the order in
   * which they are shown.
   */
  protected readonly actions = computed(() =>
    this.view.shown().flatMap(({ views, injector }) => views.requestActions?.(injector) ?? []),
  );

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.Requests');
    // Taken here because the effect's callback runs outside the injection context.
    const navigation = inject(NavigationService);
    const hasRoomForDetail = inject(HAS_ROOM_FOR_DETAIL);
    // The last component of the tree is the page on top; an empty tree gives undefined, which
    // keeps the effect still.
    const shownPage = toSignal(inject(RouterService).componentTree.pipe(map((pages) => pages.at(-1)?.component)));
    const isLeaving = isLeavingPage();
    // the place for a request stands open beside the list
    effect(() => {
      // a team member's requests open on pages of their own
      if (shownPage() !== REQUESTS_LIST_PAGE || isLeaving() || !hasRoomForDetail() || this.view.personId()) return;
      // One product with a request page is enough; the effect runs again when the shown products
      // change.
      if (!this.view.shown().some(({ views }) => views.hasRequestPage)) return;
      // Signals read during the navigation must not become triggers of this effect, or it could
      // navigate again on their account.
      untracked(() => navigation.forward(REQUESTS_DETAIL_PAGE, { inSplit: true }));
    });
  }
}
