import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { STATUS_KEYS } from '../core/request-names';
import { RequestCard } from '../core/requests.state';

/** The user's open requests and drafts side by side. */
@Component({
  selector: 'hrsd-request-cards',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div role="list" data-automation="hrsd-request-card-slides">
      @for (card of cards(); track card.requestId) {
        <div role="listitem" data-automation="hrsd-request-slide">
          <button type="button" role="link" data-automation="hrsd-request-slide-card" (click)="opened.emit(card)">
            <span class="name" data-automation="hrsd-request-card-name">{{
              card.name || ('hrsd.draft.noSubject' | transloco)
            }}</span>
            <span data-automation="hrsd-request-card-status">
              @if (statusKeys[card.status]; as key) {
                {{ key | transloco }}
              }
            </span>
          </button>
        </div>
      }
    </div>
  `,
  styles: `
    [role='list'] {
      display: flex;
      gap: var(--orvo_sys_space_m);
      max-width: 700px;
      padding: var(--orvo_sys_space_s) var(--orvo_sys_page_side);
      overflow-x: auto;
      scroll-padding-inline: var(--orvo_sys_page_side);
      scroll-snap-type: x proximity;
    }
    [role='listitem'] {
      display: flex;
      flex: 1 0 12.5rem;
      max-width: 14rem;
      scroll-snap-align: start;
    }
    button {
      display: flex;
      flex: 1;
      flex-direction: column;
      justify-content: space-between;
      gap: var(--orvo_sys_space_s);
      min-width: 0;
      min-height: 6rem;
      padding: var(--orvo_sys_space_l);
      border: 0;
      border-radius: var(--orvo_sys_radius_l);
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
      text-align: start;
      cursor: pointer;
    }
    .name {
      display: -webkit-box;
      overflow: hidden;
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
      font: var(--orvo_sys_type_row);
      overflow-wrap: anywhere;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 3;
    }
    @media (forced-colors: active) {
      button {
        border: 1px solid;
      }
    }
  `,
})
export class RequestCardsComponent {
  readonly cards = input.required<readonly RequestCard[]>();
  readonly opened = output<RequestCard>();
  protected readonly statusKeys = STATUS_KEYS;
}
