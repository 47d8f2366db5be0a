/** Where the changes that wait for approval are listed: opened with the employee's complete id and the kind of change behind its address. */
export const PENDING_REQUESTS_PAGE = 'PendingWorkflowRequestsPage';
