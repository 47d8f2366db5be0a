import { TableSort } from '../../../ui-kit/table/table.model';
import { JobSortField, JobsQueryInfo } from '../job-mapping.model';

/** What the server is asked for when the user sorts by a column. Mapped jobs come together, and by their names. */
export function jobSort(sort: TableSort | null): Pick<JobsQueryInfo, 'sortField' | 'sortOrder'> {
  if (!sort) return { sortField: JobSortField.DEFAULT, sortOrder: 'ASC' };
  const sortOrder = sort.isDescending ? 'DESC' : 'ASC';
  const { STATUS_CODE, QARN_JOB, DISPLAY_VALUE } = JobSortField;
  if (sort.key === 'hasMappedJobs') return { sortField: STATUS_CODE, sortOrder };
  if (sort.key !== 'jobMappings') return { sortField: DISPLAY_VALUE, sortOrder };
  return { sortField: sort.isDescending ? `${STATUS_CODE},-${QARN_JOB}` : `-${STATUS_CODE},${QARN_JOB}`, sortOrder };
}

/** What the headers show for it. */
export function shownSort({ sortField, sortOrder }: Pick<JobsQueryInfo, 'sortField' | 'sortOrder'>): TableSort | null {
  if (sortField === String(JobSortField.DEFAULT)) return null;
  const isDescending = sortOrder === 'DESC';
  if (sortField.includes(',')) return { key: 'jobMappings', isDescending };
  return { key: sortField === String(JobSortField.STATUS_CODE) ? 'hasMappedJobs' : 'displayValue', isDescending };
}
