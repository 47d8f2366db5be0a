import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { TranslocoPipe } from '@jsverse/transloco';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { SheetComponent } from '../../../../ui-kit/sheet/sheet.component';
import { ValueRowsComponent } from '../../../../ui-kit/value-rows/value-rows.component';

export interface ChangeDetailRow {
  /** The key of its label. */
  readonly fieldName: string;
  readonly value: string;
}

/** All that is known of one change. */
@Component({
  selector: 'wfm-view-change-detail',
  imports: [IonCard, SheetComponent, TranslocoPipe, ValueRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-sheet [sheetTitle]="'wfm.ta.page.employee.timesheet.editHistory.viewChanges.details' | transloco">
      <ion-card><pxa-value-rows [rows]="rows()" /></ion-card>
    </pxa-sheet>
  `,
})
export class WfmViewChangeDetailModal {
  private readonly texts = inject(ShownTexts);

  readonly details = input<readonly ChangeDetailRow[]>([]);
  protected readonly rows = computed(() =>
    this.details().map(({ fieldName, value }) => ({ label: this.texts.translate(fieldName), value })),
  );
}
