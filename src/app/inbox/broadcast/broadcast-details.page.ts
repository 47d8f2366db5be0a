/*
 * Connects the broadcast view to the store for the message the page stands on. The address of the
 * item becomes a key, the key picks item, loading flag and error from the store, and these go down
 * to the detail component. The message's own actions become buttons in the app bar, and pressing
 * one dispatches a submit. The page itself dispatches reloads but no first load.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { Changes } from '../../core/changes/changes.service';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { itemOfPage } from '../item-of-page';
import { CommunityBroadcastInboxDetailComponent } from './broadcast-detail.component';
import {
  ReloadCommunityBroadcastDetails,
  SubmitCommunityBroadcastAction,
  selectCommunityBroadcast,
  selectCommunityBroadcastErrors,
  selectCommunityBroadcastLoading,
} from './broadcast.state';

@Component({
  selector: 'pxa-community-broadcast-inbox-details-page',
  imports: [CommunityBroadcastInboxDetailComponent, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/inbox" [pageTitle]="'mobile.broadcast.title' | transloco" [actions]="appBarActions()" />
    <ion-content class="lum-list">
      @if (selfHref()) {
        <pxa-community-broadcast-inbox-detail
          [itemDetails]="item()"
          [isLoading]="loading()"
          [isError]="error()"
          (reload)="reload()"
        />
      }
    </ion-content>
  `,
})
export class CommunityBroadcastInboxDetailsPage {
  private readonly store = inject(Store);
  protected readonly selfHref = itemOfPage();
  /**
   * The fallback keeps the key a string for the selectors. The detail component isn't rendered
   * without an address, so no reload can come from it then.
   */
  private readonly key = computed(() => ({ selfHref: this.selfHref() ?? '' }));
  /**
   * The selector depends on the key, so it is picked inside the computed; when the page moves to
   * another item, all three signals switch with it.
   */
  protected readonly item = computed(() => this.store.selectSignal(selectCommunityBroadcast(this.key()))());
  protected readonly loading = computed(() => this.store.selectSignal(selectCommunityBroadcastLoading(this.key()))());
  protected readonly error = computed(() => this.store.selectSignal(selectCommunityBroadcastErrors(this.key()))());
  /**
   * Goes by action type, not by item: a submit still running for another broadcast disables the
   * buttons here as well.
   */
  private readonly isSubmitting = inject(Changes).isRunning(SubmitCommunityBroadcastAction.type);

  /**
   * Without an item or without actions the bar gets an empty list. With two actions it gets two
   * primary buttons, and both are disabled while either one is being sent.
   */
  protected readonly appBarActions = computed((): readonly PageAction[] => {
    const item = this.item();
    return (item?.actions ?? []).map((action) => ({
      label: { value: action.name },
      isPrimary: true,
      disabled: this.isSubmitting(),
      // The assertion holds because a handler exists only when `item.actions` had an entry, hence
      // an item.
      handler: () => this.store.dispatch(SubmitCommunityBroadcastAction({ payload: { item: item!, action } })),
    }));
  });

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.broadcast.title');
  }

  protected reload(): void {
    this.store.dispatch(ReloadCommunityBroadcastDetails({ payload: this.key() }));
  }
}
