import { Injector, computed, inject, runInInjectionContext, signal } from '@angular/core';
import { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { LiveQuery } from './live-query';
import { PageInfo } from './performance.model';

interface Paged {
  readonly page?: PageInfo | null;
}

/** A list that comes page by page. Each page is a question of its own, so that it can be asked for anew by itself. */
export class LivePages<Data, Variables extends OperationVariables, Page extends Paged> {
  private readonly injector = inject(Injector);
  private readonly pages = signal<readonly LiveQuery<Data, Variables, Page>[]>([]);
  private variables?: Omit<Variables, 'page'>;

  readonly answers = computed(() => this.pages().map((page) => page.answer()));
  readonly loading = computed(() => this.answers().some(({ loading }) => loading));
  readonly error = computed(() => this.answers().find(({ error }) => error)?.error ?? null);
  readonly hasMore = computed(() => {
    // also while the next one is on its way, and when that fails
    const page = this.answers()
      .flatMap(({ value }) => value?.page ?? [])
      .at(-1);
    return !!page && page.number < page.totalPages - 1;
  });

  constructor(
    private readonly document: TypedDocumentNode<Data, Variables>,
    private readonly read: (data: Data) => Page,
    /** How the question names a page, where that isn't its number. */
    private readonly nameOf: (page: number) => unknown = (page) => page,
  ) {}

  /** From the first page on. What it showed stays until its answer comes. */
  start(variables: Omit<Variables, 'page'>): void {
    this.variables = variables;
    this.keep(1);
    if (this.pages().length === 0) this.loadMore();
    else this.ask(0);
  }

  clear(): void {
    this.keep(0);
  }

  /** The next page, or the last one again if that has failed. */
  loadMore(): void {
    if (!this.answers().at(-1)?.error) {
      const page = runInInjectionContext(this.injector, () => new LiveQuery(this.document, this.read));
      this.pages.update((pages) => [...pages, page]);
    }
    this.ask(this.pages().length - 1);
  }

  /** Counted from 0. */
  ask(page: number): void {
    this.pages()[page]?.ask({ ...this.variables, page: this.nameOf(page) } as unknown as Variables);
  }

  /** All that are there, when something may have moved from one to another. */
  askAll(): void {
    for (let page = 0; page < this.pages().length; page++) this.ask(page);
  }

  private keep(count: number): void {
    for (const page of this.pages().slice(count)) page.end();
    this.pages.update((pages) => pages.slice(0, count));
  }
}
