import { Directive, computed, inject, input } from '@angular/core';
import { SwipeTrackDirective } from '../swipe/swipe-track.directive';

/** One of the panels below `pxa-segment-tabs`. Those out of view can be neither read out nor reached by keyboard. */
@Directive({
  selector: '[pxaTabPanel]',
  host: {
    role: 'tabpanel',
    '[id]': "pxaTabPanel() + '-panel' + index()",
    '[attr.aria-labelledby]': "pxaTabPanel() + '-tab' + index()",
    '[attr.aria-hidden]': '!isShown()',
    '[attr.inert]': "isShown() ? null : ''",
    '[attr.tabindex]': 'isShown() ? 0 : -1',
  },
})
export class TabPanelDirective {
  private readonly track = inject(SwipeTrackDirective);

  /** The name that tabs and panels share. */
  readonly pxaTabPanel = input.required<string>();
  readonly index = input.required<number>();

  readonly isShown = computed(() => this.track.pxaSwipeTrack() === this.index());
}
