import {
  ChangeDetectionStrategy,
  Component,
  Directive,
  ElementRef,
  contentChild,
  effect,
  inject,
  input,
  viewChild,
} from '@angular/core';

/** Lets a skeleton loader find the text that it stands in for. */
@Directive({
  // every text element of a page, so that pages needn't mark their texts

  selector: 'span, div, p, pre, blockquote, h1, h2, h3, h4, h5, h6, [PxaSkeletonSpacer]',
})
export class SkeletonTargetDirective {
  readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
}

/** A shimmering bar in the shape of the text that is still loading. */
@Component({
  selector: 'pxa-skeleton-loader',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (loading()) {
      <div #display class="loading-display" aria-hidden="true" [style.width]="width()"></div>
    }
    <!-- the content is kept, since the bar takes its shape from it -->
    <div class="content" [hidden]="loading()"><ng-content /></div>
  `,
  styleUrl: './skeleton-loader.component.scss',
})
export class SkeletonLoaderComponent {
  readonly loading = input(false);
  /** Each bar has a width of its own, so that a page of them looks like text. */
  readonly width = input(`${(Math.floor(1000 * Math.random()) % 50) + 25}%`);

  private readonly target = contentChild(SkeletonTargetDirective, { descendants: true });
  private readonly display = viewChild<ElementRef<HTMLElement>>('display');

  constructor() {
    effect(() => {
      const [display, target] = [this.display()?.nativeElement, this.target()?.element];
      if (!display || !target) return;
      const bar = document.createElement(target.localName);
      for (const { name, value } of target.attributes) if (name !== 'id') bar.setAttribute(name, value);
      bar.textContent = '\u00a0';
      display.replaceChildren(bar);
    });
  }
}
