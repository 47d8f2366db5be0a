import { PageAccess, performanceAccess } from './performance-access';
import { checkInPermissionsConfig } from './performance-permission.service';

/** For a page of the check-ins: see `performanceAccess`. */
export const checkInAccess = (features: string, start: (me: string) => void): PageAccess =>
  performanceAccess(checkInPermissionsConfig, features, start);
