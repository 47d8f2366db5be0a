import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { AppBarComponent } from '../../../ui-kit/app-bar/app-bar.component';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { WfmCompanySelectHeaderComponent } from '../shared/company-select-headers';
import { WfmPunchType, punchDefinition } from '../shared/domain/punches';
import { currentWfmPunch } from './current-punch';
import { NewPunch } from './new-punch.service';
import { WfmTimeClockApiService } from './wfm-time-clock-api.service';
import { getWfmTimesheetConfigGroupData } from './wfm-time-clock.state';

/** What the page is called, whose clock it is, and the transfer, for somebody who is at work. */
@Component({
  selector: 'wfm-time-clock-title',
  imports: [AppBarComponent, TranslocoPipe, WfmCompanySelectHeaderComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-app-bar defaultHref="/home" [pageTitle]="'mobile.home.timeClock' | transloco" [actions]="actions()">
      <wfm-company-select-header ngProjectAs="pxa-company-selector" product="ta" key="company-select" />
    </pxa-app-bar>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class WfmTimeClockTitleComponent {
  private readonly store = inject(Store);
  private readonly clock = inject(WfmTimeClockApiService);

  readonly disableTransfer = input(false);

  private readonly canPunch = toSignal(inject(FeatureFlagsService).isOn(flag.WFM_MYSELF_MOBILE_CLOCK_EDIT));
  private readonly punch = this.store.selectSignal(currentWfmPunch);
  private readonly configGroup = this.store.selectSignal(getWfmTimesheetConfigGroupData);
  private readonly newPunch = inject(NewPunch);

  protected readonly actions = computed((): readonly PageAction[] => {
    const mayFollow = punchDefinition(this.punch()?.type)?.nextStatus.includes(WfmPunchType.TRANSFER);
    const isOffered = this.configGroup()?.punchTypes?.some(({ punchType }) => punchType === WfmPunchType.TRANSFER);
    if (!this.canPunch() || !mayFollow || !isOffered) return [];
    return [
      {
        label: { translationKey: 'wfm.ta.domain.punch.type.transfer' },
        isPrimary: true,
        daKey: 'transfer',
        disabled: this.disableTransfer() || !this.newPunch.isAllowed(),
        handler: () => this.clock.actions.next('TransferClicked'),
      },
    ];
  });
}
