import { EnvironmentInjector, Injectable, inject, runInInjectionContext } from '@angular/core';
import { Observable, concat, defer, tap } from 'rxjs';
import { Poller } from '../../core/http/poll';
import { Side, StructureDataService, readStructure } from './structure-data.service';
import { HasStatus, StructureRecord, StructureStatus, isSettled } from './structure-records';

export const hasFailed = (structure: HasStatus): boolean => structure?.status === StructureStatus.GENERATIONFAILED;
const isMade = (structure: HasStatus): boolean =>
  structure?.status === StructureStatus.GENERATIONCOMPLETED || isSettled(structure) || hasFailed(structure);

/** Its tree is being made. */
export const isInMaking = (structure: HasStatus): boolean =>
  !!structure && !isSettled(structure) && !hasFailed(structure);

/** Follows the making of a tree: first its nodes, then the positions on them. */
@Injectable({ providedIn: 'root' })
export class StructureGeneration {
  private readonly poller = inject(Poller);
  private readonly data = inject(StructureDataService);
  private readonly injector = inject(EnvironmentInjector);

  /** Each state until the structure is settled, or its making has failed. Whoever began it. */
  follow(id: string): Observable<StructureRecord> {
    let last: StructureRecord | undefined;
    const side = (which: Side, until: (structure: StructureRecord) => boolean) =>
      this.poller
        .follow({ read: () => runInInjectionContext(this.injector, () => readStructure(which, id)), until })
        .pipe(
          tap((structure) => {
            last = structure;
            this.data.put('structure', [id], structure);
          }),
        );
    return concat(
      side('bs', isMade),
      // it ends as well when the user leaves the page: then nobody is there to follow the other side
      defer(() =>
        isMade(last) && !hasFailed(last) ? side('pa', (structure) => isSettled(structure) || hasFailed(structure)) : [],
      ),
    );
  }
}
