import {
  DestroyRef,
  Directive,
  ElementRef,
  afterNextRender,
  inject,
  input,
  numberAttribute,
  output,
} from '@angular/core';

/** Cuts a text to this many lines, and tells whether something is hidden. */
@Directive({
  selector: '[pxaTruncateLines]',
  host: {
    '[style.display]': "'-webkit-box'",
    '[style.-webkit-box-orient]': "'vertical'",
    '[style.-webkit-line-clamp]': 'pxaTruncateLines()',
    '[style.overflow]': "'hidden'",
  },
})
export class TruncateLinesDirective {
  readonly pxaTruncateLines = input.required({ transform: numberAttribute });
  readonly hasTruncated = output<boolean>();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      let before: boolean | undefined;
      const measure = () => {
        // half a pixel more than the box isn't a hidden line
        const isCut = element.scrollHeight > element.clientHeight + 1;
        if (isCut !== before) this.hasTruncated.emit(isCut);
        before = isCut;
      };
      measure();
      const sizes = typeof ResizeObserver === 'undefined' ? null : new ResizeObserver(measure);
      sizes?.observe(element);
      // a longer text in a box that is full already changes no size
      const texts = new MutationObserver(measure);
      texts.observe(element, { childList: true, characterData: true, subtree: true });
      destroyRef.onDestroy(() => {
        sizes?.disconnect();
        texts.disconnect();
      });
    });
  }
}
