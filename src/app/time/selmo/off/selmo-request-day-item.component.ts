import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { formatDate } from '../../../core/dates/date-format';
import { activeLanguage } from '../../../core/text/active-language';
import { ShownTexts } from '../../../core/text/shown-texts';
import { ValueRow } from '../../../ui-kit/value-rows/value-rows.component';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { localizationName } from '../shared/selmo-texts';
import { SelmoTimeOffRequestUtils, statusLook } from './selmo-request-summary';
import { SelmoDayStatus, SelmoRequestDay } from './selmo-time-off.model';

/** "0930" → "09:30" */
const withColon = (time: string): string => `${time.slice(0, -2)}:${time.slice(-2)}`;

/** Until somebody has decided, what the employee says counts. */
const getComment = ({ status, empComment, conclusionComment }: SelmoRequestDay) =>
  status === 'PENDING' ? empComment : conclusionComment;

/** One day of a request: what was asked, what became of it, and the box by which it is chosen. */
@Component({
  selector: 'selmo-time-off-request-day-item',
  imports: [IonCheckbox, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (!readOnly()) {
      <ion-checkbox
        [attr.aria-label]="date()"
        [checked]="selected()"
        [disabled]="!isSelectable()"
        (ionChange)="isChecked.emit($event.detail.checked)"
      />
    }
    <!-- a bigger place for a finger; a keyboard has the box -->
    <!-- eslint-disable-next-line @angular-eslint/template/click-events-have-key-events, @angular-eslint/template/interactive-supports-focus -->
    <div class="texts" (click)="turn()">
      <div pxaRow>
        {{ date() }}
        <pxa-status rowValue [status]="look()" [label]="label() | transloco" />
        <span rowLine>{{ kind() }}</span>
        @if (day().payInAdv) {
          <span rowLine>{{ 'selmo.form.mob_time_off_calendar.field_timeoff_details_pay_in_advance' | transloco }}</span>
        }
      </div>
      @if (rows().length > 0) {
        <pxa-value-rows [rows]="rows()" />
      }
    </div>
  `,
  styles: `
    :host {
      display: flex;
    }
    ion-checkbox {
      align-self: flex-start;
      margin-block-start: var(--orvo_sys_space_m);
      margin-inline-start: var(--orvo_sys_space_l);
    }
    .texts {
      flex: 1;
      min-width: 0;
    }
  `,
})
export class SelmoTimeOffRequestDayItemComponent {
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();

  readonly day = input.required<SelmoRequestDay>();
  readonly readOnly = input(false);
  readonly selected = input(false);
  /** Only days that stand so can be chosen. */
  readonly selectableStatus = input<readonly SelmoDayStatus[]>([]);
  readonly showConclusionInfo = input(false);
  readonly isChecked = output<boolean>();

  protected readonly isSelectable = computed(() => this.selectableStatus().includes(this.day().status));
  protected readonly date = computed(() => formatDate(this.day().date, this.language(), 'EEEE, MMM d, y'));
  protected readonly label = computed(() => SelmoTimeOffRequestUtils.STATUS_LABELS[this.day().status]);
  protected readonly look = computed(() => statusLook(this.label()));
  protected readonly kind = computed(() => {
    const { from, to } = this.day();
    const times = from && to ? `${withColon(from)} - ${withColon(to)}` : '';
    return [localizationName(this.day(), 'type'), localizationName(this.day(), 'reason'), times]
      .filter(Boolean)
      .join(' · ');
  });

  protected turn(): void {
    if (!this.readOnly() && this.isSelectable()) this.isChecked.emit(!this.selected());
  }

  protected readonly rows = computed((): readonly ValueRow[] => {
    const day = this.day();
    const row = (label: string, value: string | null | undefined) =>
      value ? [{ label: this.texts.translate(label), value }] : [];
    if (!this.showConclusionInfo() || !day.conclusionDate) return row('selmo.mob_comment', getComment(day));
    return [
      ...row('selmo.mob_comment', day.empComment),
      ...row('selmo.pto.approver', day.conclusionEmployeeApprover?.fullname),
      ...row('selmo.pto.approver_comment', day.conclusionComment),
      ...row('selmo.pto.approval_date', formatDate(day.conclusionDate, this.language(), 'EEEE, MMM d, y')),
    ];
  });
}
