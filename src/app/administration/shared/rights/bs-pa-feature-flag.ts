/** Rights and switches of the two services, by the names that these give them. */
export enum BsPaFeatureFlag {
  canViewPaPositionEmployee = 'ACCESSIBLE_FOR_PA_POSITION_EMPLOYEE_VIEW',
  canEditPaPositionEmployee = 'ACCESSIBLE_FOR_PA_POSITION_EMPLOYEE_EDIT',
  canViewPaBusinessStructure = 'ACCESSIBLE_FOR_PA_BUSINESS_STRUCTURE_VIEW',
  canEditPaBusinessStructure = 'ACCESSIBLE_FOR_PA_BUSINESS_STRUCTURE_EDIT',
  canViewStructureDetails = 'ACCESSIBLE_FOR_STRUCTURE_DETAILS_VIEW',
  canViewPaPositions = 'ACCESSIBLE_FOR_PA_POSITIONS_VIEW',
  canEditPaPositions = 'ACCESSIBLE_FOR_PA_POSITIONS_EDIT',
  /** On: a new position gets a job node first. The service's name for it says the opposite. */
  canCreateJobNode = 'DISABLE_JOB_STRUCTURE_NODE_CREATION',
  canAddBusinessStructure = 'PA_BUSINESS_STRUCTURES_WEB_ACCESS_ADD',
  canViewBusinessStructure = 'PA_BUSINESS_STRUCTURES_WEB_ACCESS_VIEW',
  canEditBusinessStructure = 'PA_BUSINESS_STRUCTURES_WEB_ACCESS_EDIT',
  canAddPositions = 'PA_POSITIONS_WEB_ACCESS_ADD',
  canViewPositions = 'PA_POSITIONS_WEB_ACCESS_VIEW',
  canEditPositions = 'PA_POSITIONS_WEB_ACCESS_EDIT',
  canEnableJobTypeColumn = 'ENABLE_SECONDARY_JOB_FEATURE',
  canDisableArchiveForComponentCompany = 'DISABLE_COMPONENT_COMPANY_ARCHIVE_FEATURE',
  canEnableEffectiveDatingFeature = 'ENABLE_EFFECTIVE_DATING_FEATURE',
}
