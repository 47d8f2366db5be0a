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
