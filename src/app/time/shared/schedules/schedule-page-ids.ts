// For the products, which the page tables lead to.
export const EMPLOYEE_SCHEDULE_PAGE = 'EmployeeSchedulePage';
export const TEAM_SCHEDULE_PAGE = 'TeamSchedulePage';
