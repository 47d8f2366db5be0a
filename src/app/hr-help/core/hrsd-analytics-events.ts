/** What is told to the analytics service about request forms. */
export enum HrsdAnalyticsEvents {
  RequestFormSubmitErrorEvent = 'Mobile HRSD - Request Form Submit Error',
  RequestFormSaveDraftEvent = 'Mobile HRSD - Request Form Save Draft',
  RequestFormUpdateDraftEvent = 'Mobile HRSD - Request Form Update Draft',
  RequestFormDeleteDraftEvent = 'Mobile HRSD - Request Form Delete Draft',
  FileTooLargeEvent = 'Mobile HRSD - File Too Large',
}
