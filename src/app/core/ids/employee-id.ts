/** Stands for the signed-in employee in routes and gateway paths. */
export const MYSELF = 'myself';

export interface EmployeeIdParts {
  readonly eeid: string;
  readonly coid: string | null;
}

/** An employee id is the employee number and the company id, joined by "|"; the company may be missing. */
export function splitEmployeeId(id: string | null | undefined): EmployeeIdParts {
  const [eeid = '', coid = ''] = (id ?? '').split('|');
  return { eeid: eeid.trim(), coid: coid.trim() || null };
}

export const joinEmployeeId = (eeid: string, coid: string): string => `${eeid}|${coid}`;

export function isValidEmployeeId(id: string | null | undefined): id is string {
  const { eeid, coid } = splitEmployeeId(id);
  return eeid !== '' && coid !== null;
}

/** Two ids without a company denote the same employee when their numbers are equal. */
export function isSameEmployeeId(a: string | null | undefined, b: string | null | undefined): boolean {
  const [first, second] = [splitEmployeeId(a), splitEmployeeId(b)];
  if (first.eeid === '' || first.eeid !== second.eeid) return false;
  return first.coid === null || second.coid === null || first.coid === second.coid;
}
