import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { BsPaErrorBannerComponent } from './bs-pa-error-banner.component';
import { StructureDataService } from './structure-data.service';
import { hasFailed } from './structure-generation.service';
import { StructureRecord, isStructureDeactivated, isStructureDraft } from './structure-records';

/** Says that a structure has changes which aren't in force yet. */
@Component({
  selector: 'bs-pa-structure-notice',
  imports: [BsPaErrorBannerComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isShown()) {
      <bs-pa-error-banner
        isNotificationBanner
        [message]="
          isDraft()
            ? 'vemp.positionStructure.notificationStatus.errorTextMessage'
            : 'vemp.positionStructure.notificationStatus.errorTextMessageForPublished'
        "
      />
    }
  `,
  styles: `
    bs-pa-error-banner {
      margin-block-end: var(--orvo_sys_space_m);
    }
  `,
})
export class StructureNoticeComponent {
  private readonly data = inject(StructureDataService);

  readonly structure = input.required<StructureRecord | null>();
  private readonly id = computed(() => this.structure()?.id);
  protected readonly isDraft = computed(() => isStructureDraft(this.structure()) || hasFailed(this.structure()));
  protected readonly isShown = computed(() => {
    const structure = this.structure();
    return (
      !!structure &&
      !isStructureDeactivated(structure) &&
      !!this.data.of('notification', structure.id).value?.showNotification
    );
  });

  constructor() {
    effect(() => {
      const id = this.id();
      if (id) untracked(() => this.data.load('notification', id));
    });
  }
}
