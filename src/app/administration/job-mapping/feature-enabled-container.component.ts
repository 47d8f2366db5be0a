import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { PageLoad } from '../../ui-kit/banner/failures';
import { RightsFrameComponent } from '../shared/rights/rights-frame.component';
import { BssErrorBannerComponent } from './job-banners';
import { JobMappingData } from './job-mapping-data.service';
import { SecurityRight } from './job-mapping.model';

/** Around the content of each page: for administrators who may see it, at companies that are ready for job mapping. */
@Component({
  selector: 'bss-feature-enabled-container',
  imports: [BssErrorBannerComponent, RightsFrameComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <bs-rights-frame [rights]="rights()" [isAllowed]="mayOpen()" [retry]="load" [loads]="loads()">
      <ng-template>
        @if (isReady()) {
          <ng-content />
        } @else {
          <bss-error-banner message="vemp.job.thisFeatureIsCurrentlyDisabled" />
        }
      </ng-template>
    </bs-rights-frame>
  `,
})
export class FeatureEnabledContainerComponent {
  private readonly data = inject(JobMappingData);

  readonly needs = input.required<readonly SecurityRight[]>();
  readonly loads = input<readonly PageLoad[]>([]);
  protected readonly rights = this.data.signal('rights');
  protected readonly mayOpen = computed(() => this.needs().every((right) => this.rights().value?.includes(right)));
  protected readonly isReady = computed(() => this.rights().value?.includes(SecurityRight.isReadyForMVF) ?? false);
  protected readonly load = () => this.data.load('rights');
}
