import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { OrvoBadge } from '../../../ds/orvo-badge';

/** One table for all that is asked for and decided: time off, timesheets, requests, swaps. */
const LOOKS = {
  approved: { color: 'success', icon: 'checkmark-circle-outline' },
  pending: { color: 'warning', icon: 'time-outline' },
  declined: { color: 'important', icon: 'close-circle-outline' },
  draft: { color: 'info', icon: 'create-outline' },
  cancelled: { color: 'secondary', icon: 'ban-outline' },
} as const;
export type Status = keyof typeof LOOKS;

/** How something stands, in colour, sign and word: `<pxa-status status="pending" [label]="'…' | transloco" />`. */
@Component({
  selector: 'pxa-status',
  imports: [OrvoBadge],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<orvo-badge [color]="look().color" [icon]="look().icon" [value]="label()" />`,
})
export class StatusComponent {
  readonly status = input.required<Status>();
  readonly label = input.required<string>();
  protected readonly look = computed(() => LOOKS[this.status()]);
}
