import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, FormRecord, ReactiveFormsModule, ValidatorFn, Validators } from '@angular/forms';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { distinctUntilChanged } from 'rxjs';
import { OrvoInputContainer } from '../../../../ds/orvo-input-container';
import { OrvoLabel } from '../../../../ds/orvo-label';
import { OrvoTextarea } from '../../../../ds/orvo-textarea';
import { formChange } from '../../../core/changes/form-change';
import { addDays } from '../../../core/dates/calendar-day';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { ShownTexts } from '../../../core/text/shown-texts';
import { TextValueAccessor } from '../../../elements/text-value-accessor';
import { DateInputComponent } from '../../../ui-kit/date-input/date-input.component';
import { FieldMessages } from '../../../ui-kit/forms/field-messages';
import { FormItemComponent } from '../../../ui-kit/forms/form-item.component';
import { FormRowComponent } from '../../../ui-kit/forms/form-layout';
import { FormComponent } from '../../../ui-kit/forms/form.component';
import { FormMessages, NestedFormDirective } from '../../../ui-kit/forms/nested-form.directive';
import { SwitchFieldComponent } from '../../../ui-kit/forms/switch-field.component';
import { ListSpinnerComponent } from '../../../ui-kit/list/list-spinner.component';
import { DecimalInputComponent } from '../../../ui-kit/number-inputs/number-inputs';
import { DatePipe } from '../../../ui-kit/pipes/date.pipes';
import { NumberPipe } from '../../../ui-kit/pipes/number.pipes';
import { oneOf } from '../../../ui-kit/selector/fixed-options';
import { SelectComponent } from '../../../ui-kit/selector/select.component';
import { TavroTimeOffValidators } from '../../shared/off/time-off.validators';
import { TavroTimeOffLoads } from './tavro-time-off-lists';
import { TavroRequest, balanceDayHours, hoursToDays, sumHours, toTavroDate } from './tavro-time-off.model';
import * as timeOff from './tavro-time-off.state';
import {
  MOST_DAYS,
  WorkDay,
  isPartial,
  requestedOn,
  toRequestDetails,
  withStoredKinds,
  workDaysOf,
} from './tavro-work-days';

const MOST_LETTERS = 250;
const USUAL_DAY_HOURS = 8;
const MOST_HOURS = 24;
type Amounts = FormRecord<FormControl<number | null>>;

/** Asks for days off, or changes what was asked for and hasn't been decided. */
@Component({
  selector: 'tavro-time-off-request-form',
  imports: [
    DateInputComponent,
    DatePipe,
    DecimalInputComponent,
    FormComponent,
    FormItemComponent,
    FormRowComponent,
    ListSpinnerComponent,
    NestedFormDirective,
    NumberPipe,
    OrvoInputContainer,
    OrvoLabel,
    OrvoTextarea,
    ReactiveFormsModule,
    SelectComponent,
    SwitchFieldComponent,
    TextValueAccessor,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form [title]="'pellix.RequestTimeOff' | transloco" [saving]="change.isSaving()" [disableSubmit]="isWaiting()">
      @if (isWaiting()) {
        <pxa-list-spinner />
      }
      <form nestedForm [formGroup]="form" [messages]="messages()" [hidden]="isWaiting()" (ngSubmit)="submitRequest()">
        <pxa-form-item [wrapInItem]="false">
          <pxa-select
            formControlName="payCode"
            required
            [label]="'mobile.time.timeoff.payCode' | transloco"
            [config]="payCodes()"
          />
        </pxa-form-item>
        <pxa-form-item [wrapInItem]="false">
          <orvo-input-container block noBottomMargin>
            <orvo-label>{{ 'mobile.time.timeoff.description' | transloco }}</orvo-label>
            <orvo-textarea
              formControlName="description"
              rows="1"
              autocapitalize="sentences"
              [maxlength]="mostLetters"
            />
          </orvo-input-container>
        </pxa-form-item>
        <pxa-form-row class="date-range-input-form-row">
          <pxa-form-item [wrapInItem]="false">
            <pxa-date-input
              formControlName="start"
              [required]="true"
              [label]="'mobile.time.teamTimeOff.from' | transloco"
              [canBackwardsSelected]="true"
            />
          </pxa-form-item>
          <pxa-form-item [wrapInItem]="false">
            <pxa-date-input
              formControlName="end"
              [required]="true"
              [label]="'mobile.time.teamTimeOff.to' | transloco"
              [canBackwardsSelected]="true"
              [pickableStartDate]="form.value.start"
              [defaultToPickableStartDate]="true"
            />
          </pxa-form-item>
        </pxa-form-row>
        <pxa-switch-field
          class="partial-day-label"
          [control]="form.controls.partialDay"
          [label]="'mobile.time.timeoff.partialDay' | transloco"
        />
        @if (workDays(); as days) {
          @if (onlyDay(); as day) {
            @if (day.isReadonly) {
              <p class="fixed total">
                {{ totalLabel() | transloco }} <span>{{ total() | pxaNumber }}</span>
              </p>
            } @else {
              <pxa-form-item formGroupName="amounts" [wrapInItem]="false">
                <pxa-decimal-input
                  digitsInfo="1.0-2"
                  [formControlName]="day.id"
                  [hours]="!dayHours()"
                  [label]="totalLabel() | transloco"
                />
              </pxa-form-item>
            }
          } @else if (days.length > 0) {
            <fieldset formGroupName="amounts">
              <legend>{{ (dayHours() ? 'mobile.time.days' : 'mobile.time.hours') | transloco }}</legend>
              @for (day of days; track day.id) {
                @if (day.isReadonly) {
                  <p class="fixed" [class.weekend]="day.isWeekend">
                    {{ day.date | pxaDate: 'MMM d, y' }} <span>{{ amounts.value[day.id] | pxaNumber }}</span>
                  </p>
                } @else {
                  <pxa-form-item [wrapInItem]="false">
                    <pxa-decimal-input
                      digitsInfo="1.0-2"
                      [formControlName]="day.id"
                      [hours]="!dayHours()"
                      [label]="day.date | pxaDate: 'MMM d, y'"
                    />
                  </pxa-form-item>
                }
              }
              <p class="fixed total">
                {{ totalLabel() | transloco }}
                <span>{{ total() | pxaNumber }}</span>
              </p>
            </fieldset>
          }
        }
        <pxa-form-item [wrapInItem]="false">
          <orvo-input-container block noBottomMargin>
            <orvo-label>{{ 'mobile.time.timeoff.comments' | transloco }}</orvo-label>
            <orvo-textarea formControlName="comments" rows="2" autocapitalize="sentences" [maxlength]="mostLetters" />
          </orvo-input-container>
          <p class="character-counter">{{ form.value.comments?.length ?? 0 }} / {{ mostLetters }}</p>
        </pxa-form-item>
      </form>
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
    form:not([hidden]),
    fieldset {
      display: grid;
      gap: 20px;
    }
    pxa-form-row {
      margin: 0;
    }
    fieldset {
      margin: 0;
      padding: 0;
      border: 0;
    }
    legend {
      margin-bottom: var(--orvo_sys_space_m);
      font: var(--orvo_sys_type_heading);
    }
    legend::first-letter {
      text-transform: uppercase;
    }
    .fixed {
      display: flex;
      justify-content: space-between;
      margin: 0;
      font-variant-numeric: tabular-nums;
    }
    .weekend {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
    .total {
      font: var(--orvo_sys_type_row);
    }
    .character-counter {
      margin: 0;
      text-align: end;
    }
  `,
})
export class TavroTimeOffRequestFormComponent {
  private readonly store = inject(Store);
  private readonly say = inject(FieldMessages);
  private readonly texts = inject(ShownTexts);

  readonly requestId = input<string>();
  readonly payCodeId = input<string>();

  protected readonly mostLetters = MOST_LETTERS;
  protected readonly change = formChange();
  private readonly codes = this.store.selectSignal(timeOff.selectTavroPayCodes);
  private readonly balances = this.store.selectSignal(timeOff.selectTavroBalanceEntities);
  private readonly balancesLoading = this.store.selectSignal(timeOff.selectTavroBalancesLoading);
  private readonly settings = this.store.selectSignal(timeOff.selectTavroCompanyScheduleSettings);
  private readonly detail = this.store.selectSignal(timeOff.selectTavroRequestDetail);
  private readonly request = computed(() => {
    const { owner, value } = this.detail();
    return this.requestId() && owner === this.requestId() ? value : null;
  });
  /** A request to change is shown as it stands, or not at all. */
  protected readonly isWaiting = computed(
    () => !!this.requestId() && (!this.request() || (this.balancesLoading() && this.codes().length === 0)),
  );

  protected readonly amounts: Amounts = new FormRecord({});
  protected readonly form = new FormGroup({
    payCode: new FormControl<string | null>(null, Validators.required),
    description: new FormControl(''),
    start: new FormControl<CalendarDay | null>(null, Validators.required),
    end: new FormControl<CalendarDay | null>(null, Validators.required),
    partialDay: new FormControl(false),
    comments: new FormControl(''),
    amounts: this.amounts,
  });
  private readonly values = toSignal(this.form.valueChanges, { initialValue: this.form.value });
  protected readonly payCodes = computed(() =>
    oneOf(
      'mobile.time.timeoff.payCode',
      this.codes().map(({ id, description }) => ({ value: id, label: { value: description } })),
    ),
  );
  /** The length of a day where the balance counts in days; else the form asks for hours. */
  protected readonly dayHours = computed(() =>
    balanceDayHours(this.balances()[this.values().payCode ?? '']?.ptoBalancePreference),
  );
  private readonly hoursInDay = computed(() => {
    const { ptoBalanceWorkDayHours = 0, scheduleRequestHours = 0 } = this.settings() ?? {};
    return this.dayHours() ?? (ptoBalanceWorkDayHours || scheduleRequestHours || USUAL_DAY_HOURS);
  });
  private readonly range = computed(() => `${this.values().start ?? ''} ${this.values().end ?? ''}`);
  private readonly isPartialDay = computed(() => !!this.values().partialDay);
  protected readonly workDays = computed((): readonly WorkDay[] => {
    const [start, end] = this.range().split(' ') as [CalendarDay | '', CalendarDay | ''];
    return start && end && start <= end ? workDaysOf(start, end, this.isPartialDay()) : [];
  });
  /** Its amount is the total. */
  protected readonly onlyDay = computed(() => (this.workDays().length === 1 ? this.workDays()[0] : null));
  protected readonly totalLabel = computed(() =>
    this.dayHours() ? 'mobile.tavro.timeOff.totalDays' : 'mobile.tavro.timeOff.totalHours',
  );
  protected readonly total = computed(() => {
    const amounts = this.values().amounts ?? {};
    return sumHours(this.workDays().map(({ id }) => ({ hours: amounts[id] ?? 0 })));
  });
  protected readonly messages = computed((): FormMessages => ({
    payCode: { required: this.say.required('mobile.time.timeoff.payCode') },
    start: { required: this.say.required('mobile.time.teamTimeOff.from') },
    end: {
      required: this.say.required('mobile.time.teamTimeOff.to'),
      isBeforeStart: this.say.invalid('mobile.time.teamTimeOff.to'),
      isTooLong: this.say.invalid('mobile.time.teamTimeOff.to'),
      isEmpty: this.texts.translate('mobile.tavro.timeOff.noTime'),
    },
    ...Object.fromEntries(
      this.workDays().map(({ id }) => {
        const invalid = this.say.invalid(this.dayHours() ? 'mobile.time.days' : 'mobile.time.hours');
        const max = this.dayHours() ? this.texts.translate('mobile.tavro.timeOff.oneDayAtMost') : invalid;
        return [`amounts.${id}`, { isNegative: invalid, isZero: invalid, max }];
      }),
    ),
  }));

  /** Days and hours don't mix: what was entered in the one says nothing in the other. */
  private amountsUnit: number | undefined;
  private readonly typed = new Map<string, Pick<FormControl<number | null>, 'value' | 'validator'>>();
  /** For which days the fields hold amounts. */
  private filledDays: readonly WorkDay[] = [];

  constructor() {
    // the page of a request can be opened by itself
    inject(TavroTimeOffLoads).ensureBalances();
    const { start, end, payCode } = this.form.controls;
    end.addValidators(({ value }) => {
      const [from, to] = [start.value, value as CalendarDay | null];
      if (!from || !to) return null;
      if (to < from) return { isBeforeStart: true };
      // the days after the last field would be left out of the request
      return to >= addDays(from, MOST_DAYS) ? { isTooLong: true } : null;
    });
    // one day is the usual request, and stays one when it is corrected; who only tried a later start keeps the end
    let ownEnd: CalendarDay | null = null;
    end.valueChanges.pipe(distinctUntilChanged()).subscribe((day) => (ownEnd = day === start.value ? null : day));
    start.valueChanges.subscribe((day) => {
      const own = ownEnd;
      if (day) end.setValue(own && own >= day ? own : day);
      else end.updateValueAndValidity();
      ownEnd = own;
    });
    this.form.valueChanges.subscribe(() => {
      if (end.hasError('isEmpty')) end.updateValueAndValidity();
    });
    effect(() => {
      const id = this.requestId();
      if (id && untracked(this.detail).owner !== id)
        this.store.dispatch(timeOff.LoadTavroTimeOffRequest({ payload: { id } }));
    });
    effect(() => {
      const [request, given] = [this.isWaiting() ? null : this.request(), this.payCodeId()];
      // what comes later doesn't undo what was typed
      untracked(() => {
        if (!this.form.pristine) return;
        if (request) this.show(request);
        else if (given) payCode.setValue(given);
      });
    });
    effect(() => {
      const [days, usual] = [this.workDays(), this.dayHours() ? 1 : this.hoursInDay()];
      untracked(() => this.fitAmounts(days, usual));
    });
  }

  protected submitRequest(): void {
    const { payCode, start, end, description, comments } = this.form.getRawValue();
    const days = toRequestDetails(this.workDays(), this.amounts.getRawValue(), this.dayHours());
    const request = this.request();
    const requestDetails = request && String(request.payCodeId) === payCode ? withStoredKinds(days, request) : days;
    if (this.form.invalid || !payCode || !start || !end) return;
    // a weekend, or days of which every amount was taken away
    if (!requestDetails.length) return this.form.controls.end.setErrors({ isEmpty: true });
    const body = {
      payCodeId: payCode,
      description: description ?? '',
      fromDate: toTavroDate(start),
      toDate: toTavroDate(end),
      requestDetails,
      comments: comments ?? '',
    };
    this.change.dispatch(timeOff.SubmitTavroTimeOffRequest({ payload: { id: this.requestId(), body } }));
  }

  private show(request: TavroRequest): void {
    const { payCodeId, description = '', comments = '', fromDate: start, toDate: end } = request;
    // the balance may have a day of another length than the company
    this.form.controls.payCode.setValue(String(payCodeId ?? ''));
    const partialDay = isPartial(request, this.hoursInDay());
    this.form.patchValue({ description, comments, start, end, partialDay });
    this.amountsUnit = this.dayHours();
    this.filledDays = this.workDays();
    for (const { id, date } of this.filledDays) {
      const amount = this.storedAmount(date);
      this.setAmount(id, amount || null, this.checksOf(amount));
    }
    this.amounts.updateValueAndValidity();
  }

  /** What the request to change holds for one of its dates. */
  private storedAmount(date: CalendarDay): number | undefined {
    const request = this.request();
    if (!request || date < request.fromDate || date > request.toDate) return undefined;
    const [hours, dayHours] = [requestedOn(request, date), this.dayHours()];
    return dayHours ? hoursToDays(hours, dayHours) : hours;
  }

  /** A field for each day; what was entered for a day stays with it, also while it is out of the range for a moment. */
  private fitAmounts(days: readonly WorkDay[], usual: number): void {
    for (const { id, date, isReadonly } of this.filledDays) {
      const { value, validator } = this.amounts.controls[id];
      if (!isReadonly) this.typed.set(`${this.amountsUnit} ${date}`, { value, validator });
    }
    this.amountsUnit = this.dayHours();
    // a single day that is corrected takes its amount along
    const moved = days.length === 1 && this.filledDays.length === 1 ? this.filledDays[0].date : null;
    this.filledDays = days;
    for (const id of Object.keys(this.amounts.controls)) {
      if (!days.some((day) => day.id === id)) this.amounts.removeControl(id, { emitEvent: false });
    }
    for (const { id, date, isWeekend, isReadonly } of days) {
      // some work at weekends, and have asked for it elsewhere
      const stored = isWeekend || !isReadonly ? this.storedAmount(date) : undefined;
      const typed = isReadonly ? null : this.typed.get(`${this.amountsUnit} ${moved ?? date}`);
      const { value, validator } = typed ?? {
        value: isWeekend ? (stored ?? 0) : stored === undefined ? usual : stored || null,
        // only what the user can change is checked
        validator: isReadonly ? null : this.checksOf(stored),
      };
      this.setAmount(id, value, validator);
    }
    this.amounts.updateValueAndValidity();
  }

  /** A field on the screen would stay with the control that it was drawn with: that one takes the new amount. */
  private setAmount(id: string, value: number | null, validator: ValidatorFn | null): void {
    const control = this.amounts.controls[id];
    if (!control) return this.amounts.addControl(id, new FormControl(value, validator), { emitEvent: false });
    control.setValidators(validator);
    if (control.value !== value) control.setValue(value, { emitEvent: false });
  }

  /** No date holds more than a day. What was asked for elsewhere may, and can be left as it is. */
  private checksOf(asked = 0): ValidatorFn | null {
    const most = Math.max(this.dayHours() ? 1 : MOST_HOURS, asked);
    return Validators.compose([TavroTimeOffValidators.isNegative, TavroTimeOffValidators.isZero, Validators.max(most)]);
  }
}
