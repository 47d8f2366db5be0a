import { BsPaFeatureFlag } from '../../shared/rights/bs-pa-feature-flag';
import { BsPaFeatureFlagsService } from '../../shared/rights/bs-pa-feature-flags.service';

/** On the list of a whole structure. A job's own list asks for the rights to change structures. */
export const MAY_CHANGE_POSITIONS: readonly BsPaFeatureFlag[] = [
  BsPaFeatureFlag.canViewPositions,
  BsPaFeatureFlag.canAddPositions,
  BsPaFeatureFlag.canEditPositions,
];

/** On the pages to which both lists lead. */
export const mayChangePosition = (rights: BsPaFeatureFlagsService): boolean =>
  rights.canAddEditBSTree() || rights.isOn(...MAY_CHANGE_POSITIONS);
