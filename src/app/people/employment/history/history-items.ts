/*
 * Turns raw history records into timeline events, in two steps that the service calls in turn:
 * first recordsOfType picks by content and type, then toHistoryItems applies rights and the status
 * feature. Each event gets one summary type, and from that follow its subtitle or pay and whether
 * it is restricted.
 */
import { HistoryRights, transformHistoryItemDetails } from './history-details';
import { EmploymentHistoryItem, EmploymentHistoryType, JobHistoryRecord } from './job-history.model';

const Type = EmploymentHistoryType;

/** Records without a reason say nothing to anybody; a change of status explains itself. */
const isTold = ({ historyId, reasonCode, isStatusChange, statusHistoryDetailDto }: JobHistoryRecord): boolean =>
  (!!historyId && !!reasonCode?.description) || (!!isStatusChange && !!statusHistoryDetailDto);

/**
 * A record without types is found under All only.
 */
export const recordsOfType = (records: readonly JobHistoryRecord[], type: EmploymentHistoryType): JobHistoryRecord[] =>
  records.filter((record) => isTold(record) && (type === Type.All || !!record.historyTypes?.includes(type)));

/** The events as the viewer may see them, in the order of the records. Changes of status are a feature of their own. */
export const toHistoryItems = (
  records: readonly JobHistoryRecord[],
  rights: HistoryRights,
  showsStatusChanges: boolean,
): EmploymentHistoryItem[] =>
  records
    .filter(({ isStatusChange }) => !isStatusChange || (rights.status && showsStatusChanges))
    .map((record) => toHistoryItem(record, rights));

/**
 * The first match wins: status, termination, hire, rehire, compensation, then job. A hire with pay
 * is thus a hire, and a raise seen without the salary right falls back to a job event.
 */
function summaryTypeOf({ historyTypes }: JobHistoryRecord, rights: HistoryRights): EmploymentHistoryType {
  const has = (type: EmploymentHistoryType): boolean => !!historyTypes?.includes(type);
  if (has(Type.Status) && rights.status) return Type.Status;
  const plain = [Type.Termination, Type.Hire, Type.Rehire].find(has);
  return plain ?? (has(Type.Compensation) && rights.salary ? Type.Compensation : Type.Job);
}

function toHistoryItem(record: JobHistoryRecord, rights: HistoryRights): EmploymentHistoryItem {
  const { historyId, effectiveDate, isStatusChange, reasonCode } = record;
  const summaryType = summaryTypeOf(record, rights);
  // Built ahead of the rest, because the details take their id, date and summary type from it.
  const item = {
    id: historyId ?? '',
    title: isStatusChange ? 'pellix.Status' : (reasonCode?.description ?? ''),
    effectiveDate,
    summaryType,
  };
  // Status and compensation are chosen only with their own right, so the job right decides for the
  // remaining types.
  return {
    ...item,
    isRestrictedItem: summaryType !== Type.Status && summaryType !== Type.Compensation && !rights.job,
    ...summaryOf(record, summaryType, rights),
    details: transformHistoryItemDetails(record, item, rights),
  };
}

function summaryOf(
  { statusHistoryDetailDto, salaryHistoryDetail, jobHistoryDetail }: JobHistoryRecord,
  summaryType: EmploymentHistoryType,
  rights: HistoryRights,
): Partial<EmploymentHistoryItem> {
  switch (summaryType) {
    case Type.Status:
      return { subtitle: statusHistoryDetailDto?.employeeStatusCode?.newValue?.description };
    case Type.Termination:
      return {};
    case Type.Compensation: {
      const { payRates, currencyCode, percentChange } = salaryHistoryDetail ?? {};
      const newSalaryCurrency = currencyCode?.newValue?.code;
      // Pay, currency and percentage come together or not at all; otherwise the event keeps just
      // its title and date.
      if (!payRates?.annualSalaryRate || !newSalaryCurrency || !percentChange) return {};
      return {
        newSalary: payRates.annualSalaryRate.newValue,
        newSalaryCurrency,
        deltaSalary: percentChange.newValue,
      };
    }
    default:
      return rights.job ? { subtitle: jobHistoryDetail?.jobCode?.newValue?.description } : {};
  }
}
