import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { isInMaking } from '../shared/structure-generation.service';
import { StructureStatus } from '../shared/structure-records';

const { DRAFT, PUBLISHED, DEACTIVATED, GENERATIONFAILED } = StructureStatus;
const LOOKS = {
  [DRAFT]: { status: 'draft', label: 'vemp.positionStructure.status.draft' },
  [PUBLISHED]: { status: 'approved', label: 'vemp.positionStructure.status.published' },
  [DEACTIVATED]: { status: 'cancelled', label: 'vemp.positionStructure.status.deactivated' },
  [GENERATIONFAILED]: { status: 'declined', label: 'vemp.positionStructure.status.failed' },
} as const;
const AT_WORK = { status: 'pending', label: 'vemp.positionStructure.status.generating' } as const;

/** How a structure stands; nothing of a status that this version doesn't know. */
@Component({
  selector: 'bs-structure-status',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (look(); as shown) {
      <pxa-status [status]="shown.status" [label]="shown.label | transloco" />
    }
  `,
})
export class StructureStatusComponent {
  readonly status = input.required<StructureStatus>();
  protected readonly look = computed(
    () =>
      (LOOKS as Partial<Record<StructureStatus, typeof AT_WORK | (typeof LOOKS)[keyof typeof LOOKS]>>)[this.status()] ??
      (isInMaking({ status: this.status() }) ? AT_WORK : null),
  );
}
