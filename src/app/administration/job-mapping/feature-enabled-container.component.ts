import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { RightsFrameComponent } from '../shared/rights/rights-frame.component';
import { BssErrorBannerComponent } from './job-banners';
import { SecurityRight } from './job-mapping.model';
import { rights, selectRights } from './job-mapping.state';

/** Around the content of each page: for administrators who may see it, at companies that are ready for job mapping. */
@Component({
  selector: 'bss-feature-enabled-container',
  imports: [BssErrorBannerComponent, RightsFrameComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <bs-rights-frame [rights]="rights()" [isAllowed]="mayOpen()" [retry]="load">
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
  private readonly store = inject(Store);

  readonly needs = input.required<readonly SecurityRight[]>();
  protected readonly rights = this.store.selectSignal(selectRights);
  protected readonly mayOpen = computed(() => this.needs().every((right) => this.rights().value?.includes(right)));
  protected readonly isReady = computed(() => this.rights().value?.includes(SecurityRight.isReadyForMVF) ?? false);
  protected readonly load = () => this.store.dispatch(rights.load());
}
