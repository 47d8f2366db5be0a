import {
  ChangeDetectionStrategy,
  Component,
  InjectionToken,
  computed,
  effect,
  inject,
  input,
  output,
} from '@angular/core';
import { ResponsiveService } from '../responsive/responsive.service';

/** Provided to a page that stands beside the one that it belongs to: it needs no way back, and has no room for a third. */
export const IS_IN_DETAIL_PANE = new InjectionToken<boolean>('IS_IN_DETAIL_PANE');

/**
 * A list and what was chosen in it, side by side where there is room. An element with `notSplitView` is hidden while the
 * view is split, one with `inSplitView` is shown only then.
 */
@Component({
  selector: 'pxa-split-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.is-split]': 'isSplit()' },
  template: `
    <div class="primary"><ng-content /></div>
    <div class="secondary" [attr.inert]="isSplit() ? null : ''">
      <ng-content select="[splitView]" />
    </div>
  `,
  styles: `
    :host {
      position: relative;
      display: flex;
      flex: 1;
      width: 100%;
      height: 100%;
      min-height: 0;
    }
    div {
      position: relative;
      display: flex;
      flex-direction: column;
      min-width: 0;
      overflow: hidden;
      transition: flex-grow 0.4s cubic-bezier(0.36, 0.66, 0.04, 1);
    }
    .primary {
      flex: 1 1 0;
    }
    .secondary {
      flex: 0.00001 1 0;
    }
    /* as narrow as a phone */
    :host(.is-split) > .primary {
      --orvo_sys_page_side: 16px;
      min-width: min(20rem, 50%);
      border-inline-end: 1px solid rgba(0, 0, 0, 0.15);
    }
    :host(.is-split) > .secondary {
      flex-grow: 1.5;
    }
    @media (min-width: 1024px) {
      :host(.is-split) > .secondary {
        flex-grow: 2;
      }
    }
    @media (prefers-reduced-motion: reduce) {
      div {
        transition: none;
      }
    }
  `,
})
export class SplitViewComponent {
  private readonly responsive = inject(ResponsiveService);
  private readonly isInDetailPane = inject(IS_IN_DETAIL_PANE, { optional: true }) ?? false;

  /** Exactly false allows the split, as leaving it out does. */
  readonly disabled = input<unknown>(false);
  readonly splitChanged = output<boolean>();

  readonly isSplit = computed(
    () => this.disabled() === false && !this.isInDetailPane && this.responsive.hasRoomForDetail(),
  );

  constructor() {
    effect(() => {
      this.responsive.current(); // told also when the state stays the same
      this.splitChanged.emit(this.isSplit());
    });
  }
}
