import { today } from '../../../core/dates/instant';
import { JobDetail } from '../job-mapping.model';

/** The one that holds today; the days are those of UTC. */
export const currentMapping = ({ jobMappings }: JobDetail, day = today('UTC')) =>
  jobMappings.find(
    ({ mappingEffectiveStartDate: start, mappingEffectiveEndDate: end }) => start <= day && day <= end,
  ) ?? null;
