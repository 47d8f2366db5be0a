import { computed, effect, inject, untracked } from '@angular/core';
import { Unsubscribable } from 'rxjs';
import { ImportPositionsApiService } from './import-positions-api.service';
import { StructureDataService } from './structure-data.service';
import { IMPORT_IN_PROGRESS } from './structure-records';

/** For the constructor of a page: follows what the server does to each of these structures, as long as it is among them. */
export function followEach(structures: () => readonly string[], follow: (id: string) => Unsubscribable): void {
  const followed = computed(structures, { equal: (before, now) => before.join() === now.join() });
  effect((onCleanup) => {
    const running = followed().map((id) => untracked(() => follow(id)));
    onCleanup(() => running.forEach((one) => one.unsubscribe()));
  });
}

/**
 * While positions are imported into one of its structures, the page hears when that ends. Nothing is followed beneath
 * another page.
 */
export function followImports(isShown: () => boolean, structures: () => readonly string[]): void {
  const [data, imports] = [inject(StructureDataService), inject(ImportPositionsApiService)];
  const isImporting = (id: string) => data.of('importStatus', id).value?.status === IMPORT_IN_PROGRESS;
  followEach(
    () => (isShown() ? structures().filter(isImporting) : []),
    (id) => imports.follow(id).subscribe(),
  );
}
