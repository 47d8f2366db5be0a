import { DestroyRef, ElementRef, Signal, afterNextRender, inject } from '@angular/core';
import { DynamicContentHandler } from './auth.tokens';

/** Lets the handler, if there is one, fill a place of the component's template for as long as the component lives. */
export function fillWithDynamicContent(
  handler: DynamicContentHandler | null,
  place: Signal<ElementRef<HTMLElement>>,
): void {
  const destroyed = inject(DestroyRef);
  afterNextRender(() => {
    const empty = handler?.(place().nativeElement);
    if (empty) destroyed.onDestroy(empty);
  });
}
