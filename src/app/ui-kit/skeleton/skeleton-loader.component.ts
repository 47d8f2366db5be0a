import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterRenderEffect,
  booleanAttribute,
  contentChild,
  input,
  viewChild,
} from '@angular/core';
import { SkeletonTargetDirective } from './skeleton-target.directive';

/** 25 % to 74 %: lines of one length would look like a table. */
const randomWidth = (): string => `${(Math.floor(Math.random() * 1000) % 50) + 25}%`;

/** Stands in for a text while its data loads, in the shape of that text. */
@Component({
  selector: 'pxa-skeleton-loader',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[attr.aria-busy]': 'loading()' },
  template: `
    @if (loading()) {
      <div #placeholder class="loading-display" aria-hidden="true" [style.width]="width()"></div>
    } @else {
      <ng-content />
    }
  `,
  styles: `
    .loading-display ::ng-deep > * {
      position: relative;
      display: block;
      overflow: hidden;
      width: 100%;
      border-radius: 4px;
      background: var(--orvo_sys_color_surface_sunken);
    }
    .loading-display ::ng-deep > *::after {
      content: '';
      position: absolute;
      inset: -100% 0;
      background: linear-gradient(60deg, transparent, #fff, #fff, #fff, transparent);
      transform: translateX(-100%);
      animation: pxa-skeleton-sweep 3s ease infinite;
    }
    @keyframes pxa-skeleton-sweep {
      0%,
      40% {
        transform: translateX(-100%);
      }
      60%,
      100% {
        transform: translateX(100%);
      }
    }
    @media (prefers-reduced-motion: reduce) {
      .loading-display ::ng-deep > *::after {
        display: none;
      }
    }
  `,
})
export class SkeletonLoaderComponent {
  readonly loading = input(false, { transform: booleanAttribute });
  readonly width = input(randomWidth());

  private readonly target = contentChild(SkeletonTargetDirective, { descendants: true });
  private readonly placeholder = viewChild<ElementRef<HTMLElement>>('placeholder');

  constructor() {
    // each phase of loading has a placeholder of its own
    afterRenderEffect(() => {
      const target = this.target()?.element;
      const placeholder = this.placeholder()?.nativeElement;
      if (target && placeholder) placeholder.replaceChildren(shapeOf(target));
    });
  }
}

/** Tag, classes and attributes carry the height and type of the text. */
function shapeOf(target: HTMLElement): HTMLElement {
  const shape = target.cloneNode(false) as HTMLElement;
  shape.textContent = '\u00a0';
  return shape;
}
