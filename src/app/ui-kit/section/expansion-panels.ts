import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { OrvoIcon } from '../../../ds/orvo-icon';

const styles = `
  :host { display: block; }
  button.head {
    display: flex; align-items: center; gap: var(--orvo_sys_space_m); width: 100%; min-height: 3.5rem;
    padding: var(--orvo_sys_space_s) var(--orvo_sys_space_l); border: 0; background: none; color: inherit;
    font: inherit; text-align: start;
  }
  .texts { flex: 1; min-width: 0; }
  .title { display: block; font: var(--orvo_sys_type_heading); }
  .large { font: var(--orvo_sys_type_title); white-space: normal; }
  .caption { display: block; color: var(--orvo_sys_color_text_midEmphasis_onLight); font: var(--orvo_sys_type_small); }
  .arrow { transition: transform var(--orvo_sys_motion_quick); }
  .arrow.open { transform: rotate(180deg); }
  .body { display: grid; grid-template-rows: 0fr; transition: grid-template-rows var(--orvo_sys_motion_calm); }
  .body.open { grid-template-rows: 1fr; }
  .body > div { overflow: hidden; }
`;

/** A row whose content unfolds below it. */
@Component({
  selector: 'pxa-expansion-panel-item',
  imports: [OrvoIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button type="button" class="head" [attr.aria-expanded]="isExpanded()" (click)="isExpanded.set(!isExpanded())">
      @if (showIcon()) {
        <orvo-icon aria-hidden="true" [name]="iconName()" />
      }
      <span class="texts">
        <span class="title" [class.large]="largeTitle()">{{ title() }}</span>
        @if (caption(); as line) {
          <span class="caption lum-caption" [attr.aria-hidden]="largeTitle() ? null : true">{{ line }}</span>
        }
      </span>
      <orvo-icon class="arrow" name="chevron-down" aria-hidden="true" [class.open]="isExpanded()" />
    </button>
    <div class="body" [class.open]="isExpanded()" [attr.inert]="isExpanded() ? null : ''">
      <div><ng-content /></div>
    </div>
  `,
  styles,
})
export class ExpansionPanelItemComponent {
  readonly title = input<string | null>();
  readonly largeTitle = input(false);
  readonly caption = input<string | null>();
  readonly iconName = input('');
  readonly showIcon = input(true);
  readonly lines = input('none');
  readonly isExpanded = model(false);
}

/** A bordered panel, stacked with others in an accordion. */
@Component({
  selector: 'pxa-expansion-panel',
  imports: [OrvoIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'pxa-expansion-panel pxa-display-lines' },
  template: `
    <button
      type="button"
      class="head"
      [id]="'expansion-trigger-' + idTitle()"
      [attr.aria-expanded]="isExpanded()"
      [attr.aria-controls]="'expansion-content-' + idTitle()"
      (click)="isExpanded.set(!isExpanded())"
    >
      <span class="texts title">{{ title() }}</span>
      <orvo-icon class="arrow" name="chevron-down" aria-hidden="true" [class.open]="isExpanded()" />
    </button>
    <div
      role="region"
      class="body"
      [id]="'expansion-content-' + idTitle()"
      [class.open]="isExpanded()"
      [attr.aria-labelledby]="'expansion-trigger-' + idTitle()"
      [attr.inert]="isExpanded() ? null : ''"
    >
      <div><ng-content /></div>
    </div>
  `,
  styles: [
    styles,
    `
      :host {
        border: 1px solid var(--orvo_sys_color_divider);
      }
      :host(:not(:first-child)) {
        border-top: 0;
      }
      :host(:first-child) {
        border-radius: var(--orvo_sys_radius_m) var(--orvo_sys_radius_m) 0 0;
      }
      :host(:last-child) {
        border-radius: 0 0 var(--orvo_sys_radius_m) var(--orvo_sys_radius_m);
      }
    `,
  ],
})
export class ExpansionPanelComponent {
  readonly title = input<string | null>();
  readonly idTitle = input('');
  readonly isExpanded = model(false);
}
