import { WrittenNote } from '../core/timesheet.records';

export const authorOf = ({ firstName, lastName }: WrittenNote): string => `${firstName} ${lastName}`.trim();
