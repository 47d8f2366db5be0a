import { Directive, TemplateRef, ViewContainerRef, effect, inject, input, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { ShowTranslatedToast } from '../../core/errors/toast.actions';
import { RemoteValue } from '../../core/lists/remote-value';
import { NavigationService } from '../../core/navigation/navigation.service';
import { LoadStateComponent } from '../../ui-kit/loaded/load-state.component';

/**
 * Shows its template to whoever has all these rights. They are a server's own, beside the flags that open the page:
 *
 *     <ng-container *pxaNeedsRights="['canViewMapping']; of: rights(); retry: loadRights">…</ng-container>
 *
 * Until they are there: a spinner, or their failure with another try. Who lacks one is led back, as by the page's guard.
 */
@Directive({ selector: '[pxaNeedsRights]' })
export class NeedsRightsDirective {
  readonly pxaNeedsRights = input.required<readonly string[]>();
  /** The names of those that the user has. */
  readonly pxaNeedsRightsOf = input.required<RemoteValue<readonly string[]>>();
  readonly pxaNeedsRightsRetry = input.required<() => void>();

  constructor() {
    const [template, place] = [inject<TemplateRef<unknown>>(TemplateRef), inject(ViewContainerRef)];
    const [navigation, store] = [inject(NavigationService), inject(Store)];
    let shown: 'content' | 'state' | 'nothing' | undefined;
    effect(() => {
      const { value: rights, error } = this.pxaNeedsRightsOf();
      const [needs, retry] = [this.pxaNeedsRights(), this.pxaNeedsRightsRetry()];
      untracked(() => {
        const next = !rights ? 'state' : needs.every((right) => rights.includes(right)) ? 'content' : 'nothing';
        if (next !== shown || next === 'state') place.clear();
        if (next === 'state') {
          const state = place.createComponent(LoadStateComponent);
          state.setInput('error', error);
          state.setInput('retry', retry);
        } else if (next !== shown && next === 'content') place.createEmbeddedView(template);
        else if (next !== shown) {
          navigation.back();
          const translationKey = 'mobile.http.noPermission';
          store.dispatch(ShowTranslatedToast({ payload: { id: translationKey, translationKey } }));
        }
        shown = next;
      });
    });
  }
}
