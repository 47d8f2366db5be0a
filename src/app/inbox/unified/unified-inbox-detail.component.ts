/*
 * Draws a unified inbox item from its inputs alone: the title, then one card for each section that
 * shownSections lets through. The outer component leaves loading, error and retry to the infinite
 * list and passes each section to the inner one. Neither touches the store; a wish to load again
 * leaves through an output.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { UnifiedInboxItemDetails, UnifiedInboxSection, shownSections } from './unified.state';

/** One part of what an item tells. Kinds that this app doesn't know yet say so: the user can decide all the same. */
@Component({
  selector: 'pxa-unified-inbox-detail-section',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let shown = section();
    <pxa-section-heading [label]="shown.title" />
    <div class="card">
      @if (shown.rows?.length) {
        <pxa-value-rows [rows]="shown.rows!" />
      } @else {
        <p [class.unknown]="!shown.text">{{ shown.text || ('mobile.inbox.sectionNotShown' | transloco) }}</p>
      }
    </div>
  `,
  styles: `
    .card {
      margin: var(--orvo_sys_space_s) var(--orvo_sys_page_side) 0;
      border-radius: var(--orvo_sys_radius_l);
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
    }
    p {
      margin: 0;
      padding: var(--orvo_sys_space_l);
      white-space: pre-line;
    }
    .unknown {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
  `,
})
export class UnifiedInboxDetailSectionComponent {
  /**
   * Rows win over text, and an empty array of rows counts as none. A section with rows [] and text
   * "Two days" shows the text; one with neither shows the translated hint in the weaker colour.
   */
  readonly section = input.required<UnifiedInboxSection>();
}

/**
 * The list gets a boolean for its items, as there is either one item or none. An item that is
 * missing without an error therefore reads the same as a failed one. Sections are tracked by title
 * and index together, because two of them may bear the same title.
 */
@Component({
  selector: 'pxa-unified-inbox-detail',
  imports: [UiKitSharedModule, UnifiedInboxDetailSectionComponent],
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
        <h2>{{ item.title }}</h2>
        @for (section of sections(); track section.title + $index) {
          <pxa-unified-inbox-detail-section [section]="section" />
        }
      }
    </pxa-infinite-list>
  `,
  styles: `
    h2 {
      margin: var(--orvo_sys_space_l) var(--orvo_sys_page_side) 0;
      font: var(--orvo_sys_type_title);
    }
  `,
})
export class UnifiedInboxDetailComponent {
  readonly itemDetails = input<UnifiedInboxItemDetails | null>();
  readonly isLoading = input(false);
  readonly isError = input<unknown>();
  /**
   * Serves both the retry after an error and the pull to refresh; the parent decides what to load.
   */
  readonly reload = output();

  /**
   * Empty until the item is there, so the template needs no check of its own.
   */
  protected readonly sections = computed(() => {
    const item = this.itemDetails();
    return item ? shownSections(item) : [];
  });
}
