import { Injectable, Injector, inject } from '@angular/core';
import { PageAction } from '../page-action/page-action';
import type { MoreActionsPresenter } from './more-actions-presenter';

/** What stands behind a more button. It is fetched with the first such button, since most pages have none. */
@Injectable({ providedIn: 'root' })
export class MoreActions {
  private readonly injector = inject(Injector);
  private presenter?: Promise<MoreActionsPresenter>;

  prepare(): void {
    // without a connection the tap asks again
    this.load().catch(() => (this.presenter = undefined));
  }

  async present(event: Event, secondary: readonly PageAction[], primary?: PageAction): Promise<void> {
    await (await this.load()).present(event, secondary, primary);
  }

  private load(): Promise<MoreActionsPresenter> {
    this.presenter ??= import('./more-actions-presenter').then((module) =>
      this.injector.get(module.MoreActionsPresenter),
    );
    return this.presenter;
  }
}
