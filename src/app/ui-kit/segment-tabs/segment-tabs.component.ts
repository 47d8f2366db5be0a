import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

/** A tab's name, as a translation key. */
export interface SegmentTab {
  readonly header: string;
  /** What the name says besides: a count. */
  readonly values?: Readonly<Record<string, unknown>>;
}

/** How far a key goes; the first and the last tab are neighbours. */
const STEPS: Readonly<Record<string, number>> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

/**
 * The tabs above a few panels of one page. The panels stand in a `pxaSwipeTrack` that shares the index, each with the
 * same name in its `pxaTabPanel`:
 *
 *     <pxa-segment-tabs name="statement" [tabs]="views" [(selected)]="index" />
 *     <div fitsPanel [(pxaSwipeTrack)]="index">
 *       @for (view of views; track view; let i = $index) { <section pxaTabPanel="statement" [index]="i">…</section> }
 *     </div>
 */
@Component({
  selector: 'pxa-segment-tabs',
  imports: [TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div role="tablist" [style.--tabs]="tabs().length">
      @for (tab of tabs(); track tab.header; let index = $index) {
        <button
          type="button"
          role="tab"
          [id]="name() + '-tab' + index"
          [attr.data-automation]="name() + '-button-' + index"
          [tabindex]="index === selected() ? 0 : -1"
          [attr.aria-selected]="index === selected()"
          [attr.aria-controls]="name() + '-panel' + index"
          (click)="selected.set(index)"
          (keydown)="move($event)"
        >
          {{ tab.header | transloco: tab.values }}
        </button>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      flex: 1;
      min-width: 0;
    }
    :host-context(ion-toolbar) {
      margin: 0 var(--orvo_sys_space_m) var(--orvo_sys_space_m);
    }
    div {
      display: flex;
      flex-wrap: wrap;
      padding: 0.1875rem;
      border-radius: var(--orvo_sys_radius_m);
      background: var(--orvo_sys_color_surface_sunken);
    }
    button {
      /* all side by side; all below each other where large letters leave no room for a word */
      flex: 1 1 calc((var(--tabs) * 5.25rem - 100%) * 999);
      min-width: 0;
      min-height: var(--orvo_sys_touch_target);
      padding: var(--orvo_sys_space_xs) var(--orvo_sys_space_s);
      border: 2px solid transparent;
      border-radius: 0.5625rem;
      background: none;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_label);
      font-size: min(0.9375rem, 6.5vw);
      overflow-wrap: anywhere;
      hyphens: auto;
      cursor: pointer;
    }
    [aria-selected='true'] {
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
      color: var(--orvo_sys_color_brand_onLight);
    }
    button:focus-visible {
      outline-color: var(--orvo_sys_color_focus);
      outline-offset: -3px;
    }
    @media (forced-colors: active) {
      [aria-selected='true'] {
        border-color: Highlight;
      }
    }
  `,
})
export class SegmentTabsComponent {
  readonly name = input.required<string>();
  readonly tabs = input.required<readonly SegmentTab[]>();
  readonly selected = model(0);

  protected move(event: KeyboardEvent): void {
    const step = STEPS[event.key];
    if (!step) return;
    event.preventDefault();
    const count = this.tabs().length;
    this.selected.update((index) => (index + step + count) % count);
    const tabs = (event.currentTarget as HTMLElement).parentElement?.children;
    (tabs?.[this.selected()] as HTMLElement | undefined)?.focus();
  }
}
