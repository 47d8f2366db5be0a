import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { DOCUMENT } from '@angular/common';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoIcon } from '../../../ds/orvo-icon';

const WIDE = 768;

/** Long text, cut to a few lines until somebody wants all of it. */
@Component({
  selector: 'pxa-read-more-panel',
  imports: [OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div [class]="isCollapsed() ? 'read-more' : 'read-less'">
      <div #content class="content"><ng-content /></div>
    </div>
    @if (showsToggle()) {
      <button type="button" data-automation="read-more" [attr.aria-expanded]="isExpanded()" (click)="toggle()">
        <span>{{ (isExpanded() ? 'mobile.app.readLess' : 'mobile.app.readMore') | transloco }}</span>
        <orvo-icon name="caret-down" aria-hidden="true" [class.open]="isExpanded()" />
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .content {
      display: flow-root;
    }
    .read-more {
      height: 5.875rem;
      margin-bottom: 16px;
      overflow: hidden;
      /* rather than half a line at the end */
      mask-image: linear-gradient(#000 calc(100% - 2rem), transparent);
    }
    @media (min-width: 768px) {
      .read-more {
        height: 15.375rem;
      }
    }
    button {
      display: inline-flex;
      align-items: center;
      gap: var(--orvo_sys_space_xs);
      min-height: var(--orvo_sys_touch_target);
      padding: 0;
      border: 0;
      background: none;
      color: var(--orvo_sys_color_action_enabled);
      font: var(--orvo_sys_type_label);
      text-transform: lowercase;
    }
    button span::first-letter {
      text-transform: uppercase;
    }
    button span {
      display: inline-block;
    }
    orvo-icon {
      --orvo_sys_color_icon: currentColor;
      transition: transform var(--orvo_sys_motion_quick);
    }
    .open {
      transform: rotate(180deg);
    }
  `,
})
export class ReadMorePanelComponent {
  private readonly window = inject(DOCUMENT).defaultView!;
  private readonly content = viewChild.required<ElementRef<HTMLElement>>('content');
  private readonly windowWidth = signal(this.window.innerWidth);
  private readonly contentHeight = signal(0);

  protected readonly isExpanded = signal(false);
  protected readonly showsToggle = computed(() => this.contentHeight() >= (this.windowWidth() >= WIDE ? 246 : 95));
  protected readonly isCollapsed = computed(() => this.showsToggle() && !this.isExpanded());

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      // a panel that is hidden for a while keeps what it knew
      const measure = () => {
        this.windowWidth.update((before) => this.window.innerWidth || before);
        this.contentHeight.update((before) => this.content().nativeElement.offsetHeight || before);
      };
      measure();
      // the content's own box follows the window as well as what is added to it
      const observer = typeof ResizeObserver === 'undefined' ? null : new ResizeObserver(measure);
      observer?.observe(this.content().nativeElement);
      this.window.addEventListener('resize', measure);
      destroyRef.onDestroy(() => {
        observer?.disconnect();
        this.window.removeEventListener('resize', measure);
      });
    });
  }

  protected toggle(): void {
    this.isExpanded.update((isExpanded) => !isExpanded);
  }
}
