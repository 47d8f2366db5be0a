import { type Company, findCompany } from '../companies';
import { problem } from '../frame/answer';
import type { SignedInRequest } from '../frame/area';
import type { World } from '../frame/world';
import { waitingChanges } from '../people/changes';
import { type Employee, findEmployee } from '../workforce';

export const homeOf = ({ coids }: Employee): Company => findCompany(coids[0])!;
export const nameOf = ({ firstName, lastName, eeid }: Employee): string => `${firstName} ${lastName}, employee ${eeid}`;

export function asking({ user }: SignedInRequest): Employee {
  const employee = findEmployee(user.eeid);
  if (!employee) throw problem(403, 'No employee');
  return employee;
}

/** Each country has its forms at an address of its own. */
export function inCountry(request: SignedInRequest, isCanadian: boolean): Employee {
  const employee = asking(request);
  if ((homeOf(employee).country === 'CAN') !== isCanadian) throw problem(404, 'No forms of this country');
  return employee;
}

/** How many changes of a kind wait for somebody’s approval. */
export const waitingOf = (world: World, { eeid }: Employee, job: string): number =>
  waitingChanges(world).filter((change) => change.eeid === eeid && change.jobCode === job).length;
