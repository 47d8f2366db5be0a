import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { ValueRowsComponent } from '../../../../ui-kit/value-rows/value-rows.component';
import { LaborMetricChoice, isChoice } from '../../shared/domain/labor-metrics';
import { WfmComponentsHelper } from './wfm-components-helper';

/** By code of the labor metric. */
export type ShownLaborMetrics = Readonly<
  Record<string, { readonly nameKey?: string; readonly value: LaborMetricChoice | string | number }>
>;

/** What time is booked to. */
@Component({
  selector: 'wfm-display-labor-metrics',
  imports: [IonCard, ValueRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (rows().length) {
      <ion-card><pxa-value-rows [rows]="rows()" /></ion-card>
    }
  `,
})
export class WfmDisplayLaborMetricsComponent {
  private readonly helper = inject(WfmComponentsHelper);

  readonly lmMap = input.required<ShownLaborMetrics>();
  readonly laborMetricDisplayType = input<string | null>();

  protected readonly rows = computed(() =>
    Object.entries(this.lmMap()).map(([code, { nameKey, value }]) => ({
      label: this.helper.getTaLaborMetricTitle(code, nameKey),
      value: isChoice(value)
        ? this.helper.laborMetricDisplayFilter(value, this.laborMetricDisplayType())
        : String(value),
    })),
  );
}
