import { Directive, TemplateRef, ViewContainerRef, effect, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';

/** Shows the element while it is enabled, creates and removes it otherwise. */
function showWhile(isEnabled: () => boolean | undefined): void {
  const template = inject<TemplateRef<unknown>>(TemplateRef);
  const place = inject(ViewContainerRef);
  effect(() => {
    const isShown = place.length > 0;
    if (isEnabled() && !isShown) place.createEmbeddedView(template);
    else if (!isEnabled() && isShown) place.clear();
  });
}

/** The element exists only while every given flag is on. */
@Directive({ selector: '[pxaRequiredFlags]' })
export class RequiredFlagsDirective {
  readonly pxaRequiredFlags = input.required<string | readonly string[]>();

  constructor() {
    const flags = inject(FeatureFlagsService);
    showWhile(toSignal(toObservable(this.pxaRequiredFlags).pipe(switchMap((wanted) => flags.isOn(wanted)))));
  }
}

/** The element exists while at least one of the given flags is on. */
@Directive({ selector: '[pxaHasAnyFlags]' })
export class HasAnyFlagsDirective {
  readonly pxaHasAnyFlags = input.required<readonly string[]>();

  constructor() {
    const flags = inject(FeatureFlagsService);
    showWhile(toSignal(toObservable(this.pxaHasAnyFlags).pipe(switchMap((wanted) => flags.hasAny(wanted)))));
  }
}
