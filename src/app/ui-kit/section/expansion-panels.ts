import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  inject,
  input,
  model,
  signal,
} from '@angular/core';
import { DeviceInformation } from '../../platform';
import { OrvoButton } from '../../../ds/orvo-button';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { animationsAreOff } from '../animations';

/** A row whose content unfolds below it. */
@Component({
  selector: 'pxa-expansion-panel-item',
  imports: [OrvoIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.noop-animation]': 'isStill', '[class.lined]': "lines() !== 'none'" },
  template: `
    <div role="heading" [attr.aria-level]="largeTitle() ? 1 : 2">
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
    </div>
    <div class="body" [class.open]="isExpanded()" [attr.inert]="isExpanded() ? null : ''">
      <div><ng-content /></div>
    </div>
  `,
  styleUrl: './expansion-panels.css',
})
export class ExpansionPanelItemComponent {
  readonly title = input<string | null>();
  readonly largeTitle = input(false, { transform: booleanAttribute });
  readonly caption = input<string | null>();
  readonly iconName = input('');
  readonly showIcon = input(true);
  /** Separates the row from what follows. */
  readonly lines = input<'full' | 'inset' | 'none'>('none');
  readonly isExpanded = model(false);
  protected readonly isStill = animationsAreOff();
}

/** A bordered panel, stacked with others in a `pxa-accordion`. */
@Component({
  selector: 'pxa-expansion-panel',
  imports: [OrvoButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'pxa-expansion-panel pxa-display-lines', '[class.noop-animation]': 'isStill' },
  template: `
    <!-- eslint-disable-next-line @angular-eslint/template/click-events-have-key-events, @angular-eslint/template/interactive-supports-focus -- the button in it is for the keyboard -->
    <div class="head" (click)="isExpanded.set(!isExpanded())">
      <h3 class="texts title" tabindex="-1" [attr.aria-label]="title()">{{ title() }}</h3>
      <orvo-button
        iconOnly
        smallHover
        emphasis="low"
        parentIcon="expand-more"
        class="arrow"
        [class.open]="isExpanded()"
        [id]="'expansion-trigger-' + idTitle()"
        [attr.aria-expanded]="isExpanded()"
        [attr.aria-controls]="'expansion-content-' + idTitle()"
        [attr.aria-label]="buttonName()"
      />
    </div>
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
  styleUrl: './expansion-panels.css',
  styles: `
    :host {
      border: 1px solid var(--orvo_sys_color_divider);
    }
    :host(:not(:first-child)) {
      border-top: 0;
    }
    :host(:first-child) {
      border-start-start-radius: var(--orvo_sys_radius_m);
      border-start-end-radius: var(--orvo_sys_radius_m);
    }
    :host(:last-child) {
      border-end-start-radius: var(--orvo_sys_radius_m);
      border-end-end-radius: var(--orvo_sys_radius_m);
    }
  `,
})
export class ExpansionPanelComponent {
  readonly title = input<string | null>();
  /** Tells the ids of one panel from those of the others. */
  readonly idTitle = input('');
  readonly isExpanded = model(false);
  protected readonly isStill = animationsAreOff();

  /** Its screen reader doesn't say whether the panel is open. */
  private readonly saysState = signal(false);
  protected readonly buttonName = computed(() => {
    const name = `arrow, ${this.title()}`;
    return this.saysState() ? `${name}, ${this.isExpanded() ? 'expanded' : 'collapsed'}` : name;
  });

  constructor() {
    void inject(DeviceInformation)
      .details()
      .then(({ platform }) => this.saysState.set(platform === 'ios'));
  }
}
