import * as employeeId from './employee-id';
import * as phoneNumber from './phone-number';

/** What is known of employee ids and phone numbers without asking anybody. */
export const EmployeeIdHelpers = { ...employeeId, ...phoneNumber };
