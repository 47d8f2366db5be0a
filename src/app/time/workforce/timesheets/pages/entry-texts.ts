import { Injectable, inject } from '@angular/core';
import { parseDay, weekdayOf } from '../../../../core/dates/calendar-day';
import { formatTime } from '../../../../core/dates/date-format';
import { numberFormatter } from '../../../../core/numbers/number-formatter';
import { activeLanguage } from '../../../../core/text/active-language';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { WfmComponentsHelper } from '../components/wfm-components-helper';
import { CustomLaborMetricValue, EmployeeTimesheetConfigGroup, TimeAmount } from '../core/timesheet.records';
import { DAY_ITSELF, NotePart } from '../domain/day-items';
import { ordinalNumber } from '../domain/day-texts';
import { LaborMetricChoice, LaborMetricSetting, isChoice } from '../../shared/domain/labor-metrics';
import { getReservedLaborMetricTypes } from '../domain/reserved-labor-metrics';
import { WfmDurationDisplayOption } from '../../shared/domain/timesheets';
import { WEEKDAY_KEYS } from '../../shared/domain/weekdays';
import { TimesheetsApiService } from '../timesheets-api.service';

type DisplayTypes = Pick<EmployeeTimesheetConfigGroup, 'timeCodeDisplayType' | 'laborMetricDisplayType'>;
type Amounts = Pick<TimeAmount, 'startTime' | 'endTime' | 'duration' | 'currency' | 'numeric'> & {
  readonly timeCode?: { readonly currencyFormat?: string | null; readonly numericUnit?: string | null } | null;
};

/** The day that is on show, and how it writes time. */
export interface DayContext {
  readonly currentDayDate?: string | null;
  readonly timeZone?: string | null;
  readonly durationTimeFormatDisplayOption?: WfmDurationDisplayOption;
}

const isThere = <T>(value: T | null | undefined): value is T => value !== null && value !== undefined;

/** What entries, notes and punches of a timesheet's day are called. Whoever shows them provides it. */
@Injectable()
export class TimesheetEntryTexts {
  private readonly wfmTimeHelperService = inject(TimesheetsApiService);
  private readonly components = inject(WfmComponentsHelper);
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();

  /** The time code, and the first thing worth knowing of what the time was booked to. */
  getEntrySubLabel(
    edit: TimeAmount,
    orderedLaborMetrics: readonly LaborMetricSetting[] | null | undefined,
    timesheetConfigGroup: DisplayTypes | null | undefined,
  ): string {
    const { timeCodeDisplayType, laborMetricDisplayType } = timesheetConfigGroup ?? {};
    if (!timeCodeDisplayType || !edit.timeCode) return '';
    const timeCode = this.wfmTimeHelperService.laborMetricDisplayFilter(edit.timeCode, timeCodeDisplayType);
    const metrics = orderedLaborMetrics ?? [];
    const custom = this.customChoice(edit.customLmValues ?? [], metrics);
    const choice = custom ?? reservedChoice(edit, metrics);
    if (!choice) return timeCode;
    const shown =
      custom || laborMetricDisplayType
        ? this.wfmTimeHelperService.laborMetricDisplayFilter(choice, laborMetricDisplayType)
        : choice.code;
    return `${timeCode}, ${shown}`;
  }

  /** What a note is attached to. */
  getNotePart(note: { readonly detail: { readonly part: NotePart } }, context: DayContext): string {
    const { part } = note.detail;
    const timeZone = context.timeZone ?? undefined;
    if (Object.values(part).filter(isThere).length <= 1) {
      const isDay = part.timeCode === DAY_ITSELF;
      const name = isDay ? this.texts.translate('wfm.ta.page.employee.timesheet.notes.day') : part.timeCode;
      return behind(this.ordinalDay(context.currentDayDate), name);
    }
    if (part.punchType && part.time) {
      const type = this.texts.translate(this.wfmTimeHelperService.getPunchType(part.punchType) ?? '');
      return behind(type, formatTime(part.time, this.language(), null, timeZone));
    }
    const { startTime, endTime, duration } = part;
    const isTime = startTime ? !!endTime : !endTime && isThere(duration);
    return behind(
      this.getAmount(isTime ? { startTime, endTime, duration } : { ...part, timeCode: part }, context),
      part.timeCode,
    );
  }

  /** From when to when, how long or how much. */
  getAmount({ startTime, endTime, duration, currency, numeric, timeCode }: Amounts, context: DayContext): string {
    if (isThere(currency)) {
      const amount = this.wfmTimeHelperService.currencyFormat(currency, timeCode?.currencyFormat ?? '');
      return amount ?? this.number(currency, 2);
    }
    if (isThere(numeric)) return [this.number(numeric), timeCode?.numericUnit].filter(Boolean).join(' ');
    if (startTime && endTime) {
      return this.wfmTimeHelperService.formatTime(startTime, endTime, context.timeZone ?? undefined);
    }
    if (!isThere(duration) || startTime || endTime) return '';
    return this.wfmTimeHelperService.getHourMinutesForTotalMinutes(duration, context.durationTimeFormatDisplayOption);
  }

  /** The company's own labor metrics say more than those that everybody has. */
  private customChoice(
    values: readonly CustomLaborMetricValue[],
    metrics: readonly LaborMetricSetting[],
  ): Pick<LaborMetricChoice, 'code' | 'description'> | null {
    const settingOf = ({ laborMetric: { id } }: CustomLaborMetricValue) =>
      metrics.find(
        ({ display, laborMetric }) =>
          display && !getReservedLaborMetricTypes(laborMetric.code) && String(laborMetric.id) === String(id),
      );
    const shown = values.find(settingOf);
    const setting = shown && settingOf(shown);
    if (!setting || !isThere(shown.value)) return null;
    const { value, laborMetric } = shown;
    return {
      code: this.components.getTaLaborMetricTitle(setting.laborMetric.code, laborMetric.nameKey),
      description: isChoice(value) ? value.description : String(value),
    };
  }

  private number(value: number, digits = 0): string {
    const format = { minimumFractionDigits: digits, maximumFractionDigits: Math.max(digits, 5) };
    return numberFormatter(this.language(), format).format(value);
  }

  /** "Monday 5th" */
  private ordinalDay(date: string | null | undefined): string {
    const day = parseDay(date);
    if (!day) return '';
    const weekday = this.texts.translate(WEEKDAY_KEYS[weekdayOf(day) % 7] ?? '');
    return `${weekday} ${ordinalNumber(Number(day.slice(8)), this.language())}`;
  }
}

const behind = (text: string, detail: string | undefined): string => (text && detail ? `${text} (${detail})` : text);

/** The time code is told already. */
function reservedChoice(edit: TimeAmount, metrics: readonly LaborMetricSetting[]): LaborMetricChoice | null {
  for (const { laborMetric } of metrics) {
    const field = getReservedLaborMetricTypes(laborMetric.code)?.fieldName;
    const choice = field && field !== 'timeCode' ? edit[field] : null;
    if (choice) return choice;
  }
  return null;
}
