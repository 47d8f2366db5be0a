/*
 * Shows the item named by the page's address and offers its actions in the app bar. All that it
 * shows comes from the store under the key selfHref; loading is left to the effects, except when
 * the user asks for it anew. An action goes out as a store action together with the item, and the
 * effects decide whether it opens a link or calls the server. Without an address, the page shows a
 * placeholder in a detail pane and nothing elsewhere.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { Changes } from '../../core/changes/changes.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { IS_IN_DETAIL_PANE } from '../../ui-kit/split-view/split-view.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { itemOfPage, nameByRequest } from '../item-of-page';
import { decidesOn } from '../item-slices';
import { InboxNothingChosenComponent } from '../nothing-chosen.component';
import { UnifiedInboxDetailComponent } from './unified-inbox-detail.component';
import * as unified from './unified.state';

/** An item of another product, which tells by itself what it shows and what can be done. */
@Component({
  selector: 'pxa-unified-inbox-details',
  imports: [InboxNothingChosenComponent, IonContent, UiKitSharedModule, UnifiedInboxDetailComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/inbox" [pageTitle]="'mobile.inbox.request' | transloco" [actions]="appBarActions()" />
    <ion-content class="lum-list">
      @if (selfHref()) {
        <pxa-unified-inbox-detail
          [itemDetails]="item()"
          [isLoading]="loading()"
          [isError]="error()"
          (reload)="reload()"
        />
      } @else if (isInDetailPane) {
        <pxa-inbox-nothing-chosen />
      }
    </ion-content>
  `,
})
export class UnifiedInboxDetailsPage {
  private readonly store = inject(Store);
  /**
   * The token is optional: where nobody provides it, the page counts as standing alone.
   */
  protected readonly isInDetailPane = inject(IS_IN_DETAIL_PANE, { optional: true }) ?? false;

  protected readonly selfHref = itemOfPage();
  /**
   * An absent address becomes an empty string, so the selectors below can be built at any time.
   */
  private readonly key = computed(() => ({ selfHref: this.selfHref() ?? '' }));
  /**
   * As with the three below, the selector is chosen by key inside the computed, so the page moves
   * to another item's entry when its address changes.
   */
  protected readonly item = computed(() =>
    this.store.selectSignal(unified.selectUnifiedInboxItemDetails(this.key()))(),
  );
  protected readonly loading = computed(() =>
    this.store.selectSignal(unified.selectUnifiedInboxItemDetailsLoading(this.key()))(),
  );
  protected readonly error = computed(() =>
    this.store.selectSignal(unified.selectUnifiedInboxItemDetailsError(this.key()))(),
  );
  private readonly actions = computed(() =>
    this.store.selectSignal(unified.selectUnifiedInboxItemActions(this.key()))(),
  );
  private readonly changes = inject(Changes);
  /** Undefined until it is known: nothing is offered before that. */
  private readonly canDecide = toSignal(inject(FeatureFlagsService).isOn(flag.UNIFIED_INBOX_API_ACTIONS));

  /**
   * Built from three sources: the item's own actions, the feature flag and the running changes.
   * With the flag off, an item that offers Approve, Reject and Navigate keeps only Navigate; with
   * it on, all three stay in the order of the item.
   */
  protected readonly appBarActions = computed((): readonly PageAction[] => {
    const [item, canDecide] = [this.item(), this.canDecide()];
    if (!item || canDecide === undefined) return [];
    // The same decidesOn key is given to the change in the effects as inTurnWith. While a decision
    // on this item runs, all its buttons are disabled, Navigate too.
    const disabled = this.changes.isRunning(decidesOn(item))();
    return this.actions()
      .filter(({ code }) => canDecide || code === unified.NAVIGATE)
      .map((action) => ({
        label: { value: action.label },
        isPrimary: action.isPrimary,
        disabled,
        // The item goes along as it was when the buttons were built, so the effect needn't look it
        // up.
        handler: () =>
          this.store.dispatch(unified.PerformUnifiedInboxAction({ payload: { action, inboxDetailItem: item } })),
      }));
  });

  constructor() {
    // Field initialisers run before the constructor body, so selfHref already stands here.
    nameByRequest(this.selfHref);
  }

  /**
   * Can only come from the detail component, which is rendered just when there is an address; the
   * key is not empty then.
   */
  protected reload(): void {
    this.store.dispatch(unified.LoadUnifiedInboxItemDetails({ payload: this.key() }));
  }
}
