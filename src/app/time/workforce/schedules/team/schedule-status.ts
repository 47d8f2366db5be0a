import { WfmScheduleStatus } from '../schedules';

const KEYS: Readonly<Record<string, string>> = {
  DRAFT: 'wfm.sched.domain.schedule.status.draft',
  POSTED: 'wfm.sched.domain.schedule.status.published',
  INREVISION: 'wfm.sched.domain.schedule.status.inRevision',
};
export const scheduleStatusKey = (status: string | null): string =>
  KEYS[status ?? ''] ?? 'wfm.sched.domain.schedule.status.notPosted';

/** A posted schedule is taken back into revision first. */
export const isEditable = (status: string | null): boolean =>
  status === WfmScheduleStatus.DRAFT || status === WfmScheduleStatus.INREVISION;
