import { Injectable, computed, inject } from '@angular/core';
import { StructureDataService } from '../structure-data.service';
import { BsPaFeatureFlag } from './bs-pa-feature-flag';

const { canViewBusinessStructure, canAddBusinessStructure, canEditBusinessStructure, canViewPositions } =
  BsPaFeatureFlag;
export const MAY_VIEW: readonly BsPaFeatureFlag[] = [canViewBusinessStructure, canViewPositions];
export const MAY_CHANGE_STRUCTURES: readonly BsPaFeatureFlag[] = [
  canViewBusinessStructure,
  canAddBusinessStructure,
  canEditBusinessStructure,
];

/** On the list of a whole structure, and for its import. A job's own list asks for the rights to change structures. */
export const MAY_CHANGE_POSITIONS: readonly BsPaFeatureFlag[] = [
  canViewPositions,
  BsPaFeatureFlag.canAddPositions,
  BsPaFeatureFlag.canEditPositions,
];

/** What the user may see and change in the administration of structures and positions. */
@Injectable({ providedIn: 'root' })
export class BsPaFeatureFlagsService {
  private readonly data = inject(StructureDataService);
  readonly rights = this.data.signal('rights');

  /** All of them; false until they are known. Read it in a template or a computed. */
  isOn(...flags: readonly BsPaFeatureFlag[]): boolean {
    const on = this.rights().value;
    return !!on && flags.every((flag) => on.includes(flag));
  }
  readonly canAddEditBSTree = computed(() => this.isOn(...MAY_CHANGE_STRUCTURES));
}
