import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { TranslocoPipe } from '@jsverse/transloco';
import { formatDate } from '../../../core/dates/date-format';
import { ChoiceSheet } from '../../../core/overlays/choice-sheet.service';
import { ModalController } from '../../../core/overlays/modal-controller';
import { activeLanguage } from '../../../core/text/active-language';
import { ShownTexts } from '../../../core/text/shown-texts';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { SheetComponent } from '../../../ui-kit/sheet/sheet.component';
import { ValueRow, ValueRowsComponent } from '../../../ui-kit/value-rows/value-rows.component';
import { WfmBalanceAdjustmentType } from './time-off';
import { DeleteWfmManualBalanceTransaction } from './balance-transactions.state';
import { getValue, recordTypeOf } from './manual-amount';
import { ManualTransactionForm } from './manual-transaction-form.service';
import { WfmBalanceTransaction } from './toa.model';
import { formChange } from '../../../core/changes/form-change';

/** What a manager has booked by hand on somebody's balance. */
@Component({
  selector: 'wfm-time-off-view-manual-transaction',
  imports: [IonCard, SheetComponent, TranslocoPipe, ValueRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-sheet
      [sheetTitle]="'wfm.toa.page.timeOff.history.balance.transactionType.manual' | transloco"
      [actions]="actions()"
    >
      <ion-card><pxa-value-rows [rows]="rows()" /></ion-card>
    </pxa-sheet>
  `,
})
export class WfmTimeOffViewManualTransactionComponent {
  private readonly change = formChange();
  private readonly modals = inject(ModalController);
  private readonly form = inject(ManualTransactionForm);
  private readonly sheet = inject(ChoiceSheet);
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();

  readonly balanceTransaction = input.required<WfmBalanceTransaction>();
  readonly isManager = input(false);

  protected readonly actions = computed((): readonly PageAction[] =>
    this.isManager()
      ? [
          {
            label: { translationKey: 'pellix.Edit' },
            isPrimary: true,
            daKey: 'edit-transaction',
            disabled: this.change.isSaving(),
            handler: () => void this.editManualBalanceTransaction(),
          },
          {
            icon: 'ellipsis-vertical',
            description: { translationKey: 'mobile.common.moreActions' },
            isPrimary: true,
            daKey: 'more-transaction-actions',
            disabled: this.change.isSaving(),
            handler: () => void this.showActionOptions(),
          },
        ]
      : [],
  );
  protected readonly rows = computed((): readonly ValueRow[] => {
    const transaction = this.balanceTransaction();
    const { policy, effectiveDate, value, notes } = transaction;
    const rows = [
      ['wfm.toa.page.timeOff.history.edit.labels.timeOffType', policy.name],
      ['wfm.toa.domain.date.entity', formatDate(effectiveDate, this.language(), 'longDate')],
      ['wfm.toa.page.timeOff.history.edit.labels.recordType', this.texts.translate(this.getRecordType(value))],
      [
        'wfm.toa.page.timeOff.history.edit.labels.value',
        getValue(transaction, this.texts.translate('mobile.time.hours')),
      ],
      ['wfm.toa.page.timeOff.history.edit.labels.notes', notes?.trim()],
    ] as const;
    return rows.flatMap(([label, text]) => (text ? [{ label: this.texts.translate(label), value: text }] : []));
  });

  protected getRecordType(value: number): string {
    return recordTypeOf(value) === WfmBalanceAdjustmentType.ADDITION
      ? 'wfm.toa.page.timeOff.history.manualRecord.addition'
      : 'wfm.toa.page.timeOff.history.manualRecord.subtraction';
  }

  /** The form takes the place of the view. */
  protected async editManualBalanceTransaction(): Promise<void> {
    const transaction = this.balanceTransaction();
    await this.modals.dismiss();
    await this.form.open(transaction);
  }

  protected async showActionOptions(): Promise<void> {
    const label = (key: string) => this.texts.translate(key);
    const choices = [
      { value: 'edit', label: label('wfm.toa.page.timeOff.history.edit.editManualTitle'), icon: 'create-outline' },
      {
        value: 'delete',
        label: label('wfm.toa.page.timeOff.history.edit.labels.deleteRecord'),
        icon: 'trash-outline',
        isDestructive: true,
      },
    ];
    const chosen = await this.sheet.choose(choices, 'mobile.common.moreActions');
    if (chosen === 'edit') await this.editManualBalanceTransaction();
    else if (chosen === 'delete') this.deleteManualBalanceTransaction();
  }

  private deleteManualBalanceTransaction(): void {
    const { id, persona } = this.balanceTransaction();
    this.change.dispatch(DeleteWfmManualBalanceTransaction({ payload: { id, personaId: persona.id } }));
  }
}
