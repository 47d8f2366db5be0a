import { BsPaFeatureFlagsService, MAY_CHANGE_POSITIONS } from '../../shared/rights/bs-pa-feature-flags.service';

/** On the pages to which both lists lead. */
export const mayChangePosition = (rights: BsPaFeatureFlagsService): boolean =>
  rights.canAddEditBSTree() || rights.isOn(...MAY_CHANGE_POSITIONS);
