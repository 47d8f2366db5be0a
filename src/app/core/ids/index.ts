import * as codeObject from './code-object';
import * as employeeId from './employee-id';
import * as phoneNumber from './phone-number';

/** What is known of employee ids, phone numbers and codes without asking anybody. */
export const EmployeeIdHelpers = { ...employeeId, ...phoneNumber, ...codeObject };
