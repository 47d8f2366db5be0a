/** What the workforce product's pages share, wherever they stand. */
export * from './components/labor-metric-entries';
export * from './components/wfm-components-helper';
export * from './components/wfm-labor-metric-group.component';
export * from './components/wfm-labor-metric.component';
export * from './components/wfm-person-avatar.component';
export * from './components/wfm-team-schedule-date-bar.component';
export * from './core/timesheet.selectors';
export * from './domain/day-items';
export * from './domain/labor-metrics';
export * from './domain/named';
export * from './domain/pay-rules';
export * from './domain/period-status';
export * from './domain/punch';
export * from './domain/punches';
export * from './domain/reserved-labor-metrics';
export * from './domain/schedules';
export * from './domain/time-off';
export * from './domain/timesheets';
export * from './domain/weekdays';
export * from './punches/wfm-view-punch.modal';
export * from './timesheets-api.service';

/** It has no pages of its own: its texts come with those of the areas that show its parts. */
export const WFM_TIMESHEETS = { texts: 'wfm-timesheets' } as const;
