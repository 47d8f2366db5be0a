import {
  ChangeDetectionStrategy,
  Component,
  TemplateRef,
  contentChild,
  effect,
  inject,
  input,
  untracked,
} from '@angular/core';
import { NgTemplateOutlet } from '@angular/common';
import { Store } from '@ngrx/store';
import { ShowTranslatedToast } from '../../../core/errors/toast.actions';
import { RemoteValue } from '../../../core/lists/remote-value';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { PageLoad } from '../../../ui-kit/banner/failures';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

/**
 * Shows its `ng-template` to those who have the page's rights; whoever lacks them is led back, as from a page that is
 * closed by flags.
 */
@Component({
  selector: 'bs-rights-frame',
  imports: [NgTemplateOutlet, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isAllowed()) {
      <ng-container [ngTemplateOutlet]="content()" />
    } @else if (rights().error) {
      <pxa-list-placeholder showRetry [error]="rights().error" (retry)="repeat()" />
    } @else {
      <pxa-list-spinner rows="6" wrapInCard />
    }
  `,
})
export class RightsFrameComponent {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);

  readonly rights = input.required<RemoteValue<unknown>>();
  readonly isAllowed = input.required<boolean>();
  readonly retry = input.required<() => void>();
  /** Of the content, which shows no failure before the rights are there: the same tap serves them. */
  readonly loads = input<readonly PageLoad[]>([]);
  protected readonly content = contentChild.required<TemplateRef<unknown>>(TemplateRef);

  constructor() {
    effect(() => {
      const { value, loading } = this.rights();
      if (value !== null && !loading && !this.isAllowed()) untracked(() => this.refuse());
    });
  }

  protected repeat(): void {
    this.retry()();
    for (const { state, load } of this.loads()) if (state.error) load();
  }

  private refuse(): void {
    // a page that was opened by its address is itself the root
    this.navigation.back();
    const payload = { id: crypto.randomUUID(), translationKey: 'mobile.http.noPermission' };
    this.store.dispatch(ShowTranslatedToast({ payload }));
  }
}
