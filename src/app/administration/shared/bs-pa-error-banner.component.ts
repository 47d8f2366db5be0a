import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoBanner, OrvoBannerProps } from '../../../ds/orvo-banner';
import { OrvoButton } from '../../../ds/orvo-button';

/** Errors, notices and results of the administration's pages. What stands inside follows the message. */
@Component({
  selector: 'bs-pa-error-banner',
  imports: [OrvoBanner, OrvoButton, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-banner inline [type]="typeOfBanner()" [surfaceLight]="surfaceColor()">
      @if (message(); as key) {
        {{ key | transloco }}
      }
      <ng-content />
      @if (hasRefresh()) {
        <orvo-button
          slot="right"
          emphasis="low"
          data-automation="banner-action-1"
          (click)="refreshClickEvent.emit('Refresh button clicked')"
          >{{ 'vemp.positionStructure.structuresDataError.refershButton' | transloco }}</orvo-button
        >
      }
    </orvo-banner>
  `,
  styles: `
    :host {
      display: block;
      margin-block-end: var(--orvo_sys_space_l);
    }
  `,
})
export class BsPaErrorBannerComponent {
  readonly typeOfBanner = input<OrvoBannerProps['type']>('important');
  /** The key of a text. */
  readonly message = input<string>();
  readonly hideRefreshBtn = input(false, { transform: booleanAttribute });
  /** A notice: there is nothing to repeat. */
  readonly isNotificationBanner = input(false, { transform: booleanAttribute });
  readonly surfaceColor = input(true, { transform: booleanAttribute });
  readonly isImportComplete = input(false, { transform: booleanAttribute });
  readonly refreshClickEvent = output<string>();

  protected readonly hasRefresh = computed(() => !this.isNotificationBanner() && !this.hideRefreshBtn());
}
