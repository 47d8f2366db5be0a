import { Directive, ElementRef, inject } from '@angular/core';

/** Marks the texts of which a skeleton loader shows the shape. Does nothing by itself. */
@Directive({
  // it stands on ordinary texts, so that pages needn't mark them; PxaSkeletonSpacer is for any other element
  selector: 'span, div, p, pre, blockquote, h1, h2, h3, h4, h5, h6, [PxaSkeletonSpacer]',
})
export class SkeletonTargetDirective {
  readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
}
