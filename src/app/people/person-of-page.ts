import { inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { EmployeeDataService } from '../core/employee-data/people/employee-data.service';
import { PersonRights } from '../core/employee-data/people/person-rights.service';

/** The person whom a page's address names; call it where `inject` works. */
export function personOfPage(parameter = 'id') {
  const id = inject(ActivatedRoute).snapshot.paramMap.get(parameter) ?? '';
  inject(EmployeeDataService).loadUnknownEmployee(id);
  return {
    /** As the address has it: "myself", a number, or number and company. */
    id,
    /** Number and company, as the store keeps things by; undefined until both are known. */
    wholeId: toSignal(inject(PersonRights).wholeId(id)),
  };
}
