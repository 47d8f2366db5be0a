import { Injectable, computed, signal } from '@angular/core';
import { Observable, defer, finalize } from 'rxjs';

/** What the user waits for beyond one place of a page: while there is any, the frame shows that something is under way. */
@Injectable({ providedIn: 'root' })
export class AppLoadingService {
  private readonly awaited = signal<readonly string[]>([]);
  readonly isLoading = computed(() => this.awaited().length > 0);

  /** The source as it is; the frame follows it under the tag for as long as somebody listens. */
  watchObservable<T>(source: Observable<T>, tag: string): Observable<T> {
    return defer(() => {
      this.awaited.update((tags) => [...tags, tag]);
      return source.pipe(finalize(() => this.end(tag)));
    });
  }

  private end(tag: string): void {
    this.awaited.update((tags) => tags.filter((_, index) => index !== tags.indexOf(tag)));
  }
}
