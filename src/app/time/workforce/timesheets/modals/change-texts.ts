import { Injectable, inject } from '@angular/core';
import { addDays } from '../../../../core/dates/calendar-day';
import { formatDate, formatTime } from '../../../../core/dates/date-format';
import { formatKeepingOffset } from '../../../../core/dates/date-pattern';
import { parseInstant, toOffsetText, today } from '../../../../core/dates/instant';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { activeLanguage } from '../../../../core/text/active-language';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { EmployeeTimesheetConfigGroup, TimesheetChange } from '../core/timesheet.records';
import { changedFieldLabel } from '../domain/changed-field';
import { ordinalDate, timeOfDay } from '../domain/day-texts';
import { LaborMetric } from '../../shared/domain/labor-metrics';
import { WfmDurationDisplayOption } from '../../shared/domain/timesheets';
import { TimesheetsApiService } from '../timesheets-api.service';
import { ChangeDetailRow } from './wfm-view-change-detail.modal';

type ChangedField = TimesheetChange['changes'][number];

/** What the texts of a change depend on beside the change. */
export interface ChangeContext {
  readonly timesheetConfig?: Pick<EmployeeTimesheetConfigGroup, 'payTypeDisplayType'> | null;
  readonly durationTimeFormatDisplayOption?: WfmDurationDisplayOption;
  readonly allLaborMetrics: readonly LaborMetric[];
}

const CHANGE_TYPES: Readonly<Record<string, string>> = {
  ADDED: 'wfm.ta.page.employee.timesheet.editHistory.type.added',
  UPDATED: 'wfm.ta.page.employee.timesheet.editHistory.type.updated',
  DELETED: 'wfm.ta.page.employee.timesheet.editHistory.type.deleted',
};
const SHIFT_TIMES = ['domain.shift.startTime', 'domain.shift.endTime'];
const DURATION = 'domain.time.duration';

/** What changes of a timesheet are called. Whoever shows them provides it. */
@Injectable()
export class TimesheetChangeTexts {
  private readonly api = inject(TimesheetsApiService);
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();

  /** "Today", "Yesterday", "Mar 7th" */
  getHeaderDate(date: CalendarDay): string {
    if (date === today()) return this.texts.translate('wfm.ta.page.employee.timesheet.editHistory.today');
    if (date === addDays(today(), -1)) {
      return this.texts.translate('wfm.ta.page.employee.timesheet.editHistory.yesterday');
    }
    return this.getDay(date);
  }
  getDay(date: CalendarDay): string {
    return ordinalDate(date, this.language());
  }
  getFieldName({ fieldName }: ChangedField, { allLaborMetrics }: ChangeContext): string {
    const titleOf = (code: string) => this.api.getTaLaborMetricTitle(code);
    return this.texts.translate(changedFieldLabel(fieldName, allLaborMetrics, titleOf));
  }
  getEditChangeType(type: string): string {
    const key = CHANGE_TYPES[type];
    return key ? this.texts.translate(key) : type;
  }

  /** Which entry or punch it was: nothing of one that says neither when nor how long. */
  getTimeEntryDetail({ currentEdit, timeZone }: TimesheetChange, context: ChangeContext): string {
    const { punch, timestamp, startTime, endTime, timeCode, duration } = currentEdit;
    const clock = (time?: string | null) => (time ? timeOfDay(time, this.language(), timeZone) : '');
    if (punch) {
      return timestamp ? `${clock(timestamp)}, ${this.texts.translate(this.api.getPunchType(punch.type) ?? '')}` : '';
    }
    const { timesheetConfig: config, durationTimeFormatDisplayOption: option } = context;
    const code = timeCode && config ? this.api.laborMetricDisplayFilter(timeCode, config.payTypeDisplayType) : '';
    if (startTime || endTime) return `${clock(startTime)} - ${clock(endTime)}, ${code}`;
    return duration ? `${this.api.getHourMinutesForTotalMinutes(duration, option)}, ${code}` : '';
  }

  getDisplayValue(value: unknown, { fieldName }: ChangedField, { timeZone }: TimesheetChange, context: ChangeContext) {
    if (fieldName === DURATION) {
      const option = context.durationTimeFormatDisplayOption;
      return value ? this.api.getHourMinutesForTotalMinutes(Number(value), option) : null;
    }
    if (SHIFT_TIMES.includes(fieldName) || this.api.isValidPunch(fieldName)) {
      return typeof value === 'string' && value ? timeOfDay(value, this.language(), timeZone) : null;
    }
    const metric = context.allLaborMetrics.find(({ nameKey }) => nameKey === fieldName);
    const hasSeveral = metric?.valueTypeNameKey === this.api.getLaborMetricValueType('MULTI_CHOICE');
    return labelCode(value, hasSeveral ? 'code' : 'description');
  }

  getDetails(change: ChangedField, entry: TimesheetChange, context: ChangeContext): readonly ChangeDetailRow[] {
    const { date, type, currentEdit } = entry;
    const timeEntry = this.getTimeEntryDetail(entry, context);
    const valueOf = (value: unknown) => dashIfEmpty(this.getDisplayValue(value, change, entry, context));
    return [
      { fieldName: 'wfm.ta.domain.date.day', value: formatDate(date, this.language(), 'MMM dd') },
      {
        fieldName: 'wfm.ta.page.employee.timesheet.editHistory.columns.changeType',
        value: this.getEditChangeType(type),
      },
      ...(timeEntry ? [{ fieldName: 'wfm.ta.page.employee.timesheet.day.timeEntry', value: timeEntry }] : []),
      {
        fieldName: 'wfm.ta.page.employee.timesheet.editHistory.columns.fieldName',
        value: this.getFieldName(change, context),
      },
      {
        fieldName: 'wfm.ta.page.employee.timesheet.editHistory.columns.originalValue',
        value: valueOf(change.previous),
      },
      { fieldName: 'wfm.ta.page.employee.timesheet.editHistory.columns.newValue', value: valueOf(change.current) },
      { fieldName: 'wfm.ta.page.employee.timesheet.editHistory.columns.updatedBy', value: currentEdit.createdBy },
      {
        fieldName: 'wfm.ta.page.employee.timesheet.editHistory.columns.updatedOn',
        value: this.getMoment(currentEdit.createdTimestamp),
      },
    ];
  }

  /** "03/07/2024, 09:05:07pm"; other languages have an order of their own. */
  private getMoment(time: string): string {
    const [moment, language] = [parseInstant(time), this.language()];
    if (!moment) return '';
    if (language.startsWith('en')) return formatKeepingOffset(toOffsetText(moment), 'MM/DD/YYYY, hh:mm:ssa');
    return `${formatDate(moment, language)}, ${formatTime(moment, language)}`;
  }
}

interface Labelled {
  readonly displayText?: string;
  readonly description?: string | null;
  readonly code?: string;
  readonly name?: string;
}
/** A choice by its own text, or by its two names in the wanted order. */
function labelCode(value: unknown, first: 'code' | 'description'): unknown {
  if (Array.isArray(value)) return value.map((one) => labelCode(one, first)).join(', ');
  if (typeof value !== 'object' || value === null) return value;
  const { displayText, description, code, name } = value as Labelled;
  if (displayText) return displayText;
  const names = first === 'code' ? [code, description] : [description, code];
  return names.every(Boolean) ? names.join(' - ') : (name ?? names.find(Boolean));
}

/** Zero is a value. */
const dashIfEmpty = (value: unknown): string =>
  typeof value === 'number' || (typeof value === 'string' && value) || value === true ? String(value) : '--';
