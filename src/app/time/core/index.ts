import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { TimeProductRecord } from '../shared/products/time-product';

export const coreTime = {
  off: {
    id: 'core',
    flags: [flag.CORE_MYSELF_TIME_OFF_VIEW, flag.CORE_MYSELF_TIME_OFF_ADD],
    load: () => import('./off/core-time-off.product').then((module) => module.coreTimeOff),
  },
} satisfies TimeProductRecord;
