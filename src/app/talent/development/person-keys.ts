import { Injectable, Signal, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { Observable, map, of, take } from 'rxjs';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { MYSELF, splitEmployeeId } from '../../core/ids/employee-id';
import { NavigationEvent } from '../../core/navigation/navigation.model';

/**
 * Addresses name people as "myself", by number, or by number and company; the talent server knows them by number alone.
 * Its records are kept by number, and one's own as "myself", however an address names the user.
 */
@Injectable({ providedIn: 'root' })
export class PersonKeys {
  private readonly myself = inject(MyselfDataService);

  /** Once it is known who the user is. */
  of(employeeId: string | null | undefined): Observable<string> {
    if (!employeeId || employeeId === MYSELF) return of(MYSELF);
    return this.myself.isMyself(employeeId).pipe(
      take(1),
      map((isMyself) => (isMyself ? MYSELF : splitEmployeeId(employeeId).eeid)),
    );
  }

  /** Whom a page was opened for, with the other parameters of its address that are named. */
  ofVisit<Name extends string = never>(
    { params }: Pick<NavigationEvent, 'params'>,
    ...names: readonly Name[]
  ): Observable<{ readonly employeeId: string } & Readonly<Record<Name, string>>> {
    const others = Object.fromEntries(names.map((name) => [name, String(params[name] ?? '')])) as Record<Name, string>;
    return this.of(params['employeeId'] as string | undefined).pipe(map((employeeId) => ({ ...others, employeeId })));
  }
}

/** Whom a page is about. */
export interface ViewedPerson {
  /** As the address has it. */
  readonly id: string;
  /** As the store has it; null until it is known who the user is. */
  readonly key: Signal<string | null>;
}

/** For a field of a page with `employeeId` in its address; without one it is about the user. */
export function viewedPerson(): ViewedPerson {
  const id = inject(ActivatedRoute).snapshot.paramMap.get('employeeId') ?? MYSELF;
  return { id, key: toSignal(inject(PersonKeys).of(id), { initialValue: null }) };
}
