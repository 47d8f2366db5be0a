import { computed, effect, inject, untracked } from '@angular/core';
import { ImportPositionsApiService } from './import-positions-api.service';
import { StructureDataService } from './structure-data.service';
import { IMPORT_IN_PROGRESS } from './structure-records';

/**
 * For the constructor of a page: while positions are imported into one of its structures, the page hears when that ends.
 * Nothing is followed beneath another page.
 */
export function followImports(isShown: () => boolean, structures: () => readonly string[]): void {
  const [data, imports] = [inject(StructureDataService), inject(ImportPositionsApiService)];
  const isImporting = (id: string) => data.of('importStatus', id).value?.status === IMPORT_IN_PROGRESS;
  const followed = computed(() => (isShown() ? structures().filter(isImporting) : []), {
    equal: (before, now) => before.join() === now.join(),
  });
  effect((onCleanup) => {
    const running = followed().map((id) => untracked(() => imports.follow(id).subscribe()));
    onCleanup(() => running.forEach((one) => one.unsubscribe()));
  });
}
