import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { StructureStatus } from '../shared/structure-records';

const { DRAFT, PUBLISHED, DEACTIVATED, GENERATIONFAILED } = StructureStatus;
const LOOKS = {
  [DRAFT]: { status: 'draft', label: 'vemp.positionStructure.status.draft' },
  [PUBLISHED]: { status: 'approved', label: 'vemp.positionStructure.status.published' },
  [DEACTIVATED]: { status: 'cancelled', label: 'vemp.positionStructure.status.deactivated' },
  [GENERATIONFAILED]: { status: 'declined', label: 'vemp.positionStructure.status.failed' },
} as const;
const AT_WORK = { status: 'pending', label: 'vemp.positionStructure.status.generating' } as const;

/** How a structure stands. */
@Component({
  selector: 'bs-structure-status',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<pxa-status [status]="look().status" [label]="look().label | transloco" />`,
})
export class StructureStatusComponent {
  readonly status = input.required<StructureStatus>();
  protected readonly look = computed(
    () =>
      (LOOKS as Partial<Record<StructureStatus, typeof AT_WORK | (typeof LOOKS)[keyof typeof LOOKS]>>)[this.status()] ??
      AT_WORK,
  );
}
