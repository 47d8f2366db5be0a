import { Directive, TemplateRef, ViewContainerRef, effect, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';

/** Shows the element while it is enabled, and the other template, if there is one, while it isn't. */
function showWhile(
  isEnabled: () => boolean | undefined,
  otherwise: () => TemplateRef<unknown> | null = () => null,
): void {
  const template = inject<TemplateRef<unknown>>(TemplateRef);
  const place = inject(ViewContainerRef);
  let shown: TemplateRef<unknown> | null = null;
  effect(() => {
    const next = isEnabled() ? template : otherwise();
    if (next === shown) return;
    shown = next;
    place.clear();
    if (next) place.createEmbeddedView(next);
  });
}

/** The element exists only while every given flag is on. */
@Directive({ selector: '[pxaRequiredFlags]' })
export class RequiredFlagsDirective {
  readonly pxaRequiredFlags = input.required<string | readonly string[]>();
  readonly pxaRequiredFlagsElse = input<TemplateRef<unknown> | null>(null);

  constructor() {
    const flags = inject(FeatureFlagsService);
    showWhile(
      toSignal(toObservable(this.pxaRequiredFlags).pipe(switchMap((wanted) => flags.isOn(wanted)))),
      this.pxaRequiredFlagsElse,
    );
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
