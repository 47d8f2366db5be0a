import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { formatPercent } from '../../../core/numbers/number-formatter';
import { activeLanguage } from '../../../core/text/active-language';
import { OrvoIcon } from '../../../../ds/orvo-icon';

/** By how much a pay has grown or shrunk. */
@Component({
  selector: 'pxa-percent-change',
  imports: [OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.positive]': 'isGrowth()' },
  template: `
    <orvo-icon
      size="s"
      [name]="isGrowth() ? 'caret-up' : 'caret-down'"
      [iconAriaLabel]="(isGrowth() ? 'mobile.common.increase' : 'mobile.common.decrease') | transloco"
    />{{ text() }}
  `,
  styles: `
    :host {
      --orvo_sys_color_icon: currentColor;
      display: inline-flex;
      align-items: center;
      /* darker than the state's own colour: it is read on a chosen row as well */
      color: color-mix(in srgb, var(--orvo_sys_color_important) 80%, #000);
      font-variant-numeric: tabular-nums;
      white-space: nowrap;
    }
    :host(.positive) {
      color: color-mix(in srgb, var(--orvo_sys_color_success) 80%, #000);
    }
  `,
})
export class PercentChangeComponent {
  private readonly language = activeLanguage();
  /** 10 is ten percent. */
  readonly value = input.required<number>();
  protected readonly isGrowth = computed(() => this.value() > 0);
  protected readonly text = computed(() => formatPercent(this.value() / 100, this.language()));
}
