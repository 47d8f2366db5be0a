/*
 * Shows one broadcast with its subject, dates and sanitised body inside an infinite list that
 * supplies the loading, error and empty views. It holds no data of its own: the parent passes item
 * and flags in and answers `reload`, which a retry and a pull to refresh both emit. Beside the
 * sent date stands at most one further date, with the acknowledgement taking precedence over the
 * archiving.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { formatDate } from '../../core/dates/date-format';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CommunityBroadcastItem } from './broadcast.state';

/** A message of the company. Its links lead out of the app. */
@Component({
  selector: 'pxa-community-broadcast-inbox-detail',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      lblEmptyToken="mobile.core.error"
      lblErrorToken="mobile.core.error"
      [items]="!!itemDetails()"
      [loading]="isLoading()"
      [error]="isError()"
      (reload)="reload.emit()"
      (refreshData)="reload.emit()"
    >
      @if (itemDetails(); as item) {
        <article>
          <h2 data-automation="cb-subject">{{ item.subject }}</h2>
          <p class="about">
            <span data-automation="cb-message-title">{{ 'pellix.CommunityBroadcast' | transloco }}</span>
            <span data-automation="cb-sent-date">{{ sentDate() }}</span>
            @if (acknowledgedDate(); as text) {
              <span data-automation="cb-acknowledged-date">{{ text }}</span>
            } @else if (archivedDate(); as text) {
              <span data-automation="cb-archived-date">{{ text }}</span>
            }
          </p>
          <div class="cb-body" data-automation="cb-body" pxaOuterLinks [innerHTML]="item.body | pxaSanitizeHtml"></div>
        </article>
      }
    </pxa-infinite-list>
  `,
  styles: `
    article {
      margin: var(--orvo_sys_space_s) var(--orvo_sys_page_side) 0;
      padding: var(--orvo_sys_space_l);
      border-radius: var(--orvo_sys_radius_l);
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
    }
    h2 {
      margin: 0;
      font: var(--orvo_sys_type_heading);
    }
    .about {
      display: flex;
      flex-wrap: wrap;
      column-gap: var(--orvo_sys_space_l);
      margin: var(--orvo_sys_space_s) 0 var(--orvo_sys_space_l);
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
    .cb-body {
      overflow-wrap: anywhere;
    }
  `,
})
export class CommunityBroadcastInboxDetailComponent {
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();

  /**
   * Null or undefined makes `[items]` false, so the list shows one of its own states and the
   * article isn't rendered.
   */
  readonly itemDetails = input<CommunityBroadcastItem | null>();
  readonly isLoading = input(false);
  readonly isError = input<unknown>();
  readonly reload = output();

  /**
   * Read in the template just inside the block that has an item. A computed is lazy, so no text is
   * built for a missing one.
   */
  protected readonly sentDate = computed(() =>
    this.texts.translate('mobile.broadcast.sentDate', { sentDate: this.formatDate(this.itemDetails()?.submittedAt) }),
  );
  /**
   * `acknowledged` counts only where an acknowledgement was requested as well; either flag alone
   * gives false.
   */
  private readonly isAcknowledged = computed(() => {
    const item = this.itemDetails();
    return !!item?.acknowledgementRequested && !!item.acknowledged;
  });
  protected readonly acknowledgedDate = computed(() =>
    this.isAcknowledged()
      ? this.texts.translate('mobile.broadcast.acknowledgedDate', {
          acknowledgedDate: this.formatDate(this.itemDetails()?.updatedAt),
        })
      : '',
  );
  /**
   * Compares the two stamps as strings. Equal ones, or two missing ones, give '' and no line; an
   * `updatedAt` one second after `submittedAt` gives the archived text. An acknowledged message
   * can have a text here too, but the template doesn't reach it.
   */
  protected readonly archivedDate = computed(() => {
    const { submittedAt, updatedAt } = this.itemDetails() ?? {};
    return submittedAt === updatedAt
      ? ''
      : this.texts.translate('mobile.broadcast.archivedDate', { archivedDate: this.formatDate(updatedAt) });
  });

  /**
   * Formatting in UTC gives readers in every time zone the same day: 23:30 UTC stays on that day
   * for someone two hours ahead. Reading `language()` here makes the computed texts that call this
   * follow a change of language.
   */
  private formatDate(date: string | undefined): string {
    return formatDate(date, this.language(), 'materialDate', 'UTC');
  }
}
