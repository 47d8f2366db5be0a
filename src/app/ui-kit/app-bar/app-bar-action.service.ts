import { Injectable, inject } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { localizedText } from '../../core/text/localized-string';
import { PageAction } from '../page-action/page-action';

/** What the headers of pages and cards do with the actions that they are given. */
@Injectable({ providedIn: 'root' })
export class AppBarActionService {
  private readonly texts = inject(TranslocoService);

  actionClicked(action: PageAction): void {
    action.handler?.();
  }

  actionAutomationKey({ daKey, label, icon }: PageAction): string | null {
    return daKey ?? label?.translationKey ?? icon ?? null;
  }

  /** Lists are built anew while a page is open; an action that says the same keeps its button. */
  trackByAction(index: number, action: PageAction): string {
    return action.daKey ?? action.label?.translationKey ?? action.label?.value ?? action.icon ?? String(index);
  }

  textOf(action: PageAction): string {
    return localizedText(action.label, (key) => this.texts.translate(key));
  }

  /** What an icon alone doesn't say. */
  nameOf(action: PageAction): string {
    return this.textOf(action) || localizedText(action.description, (key) => this.texts.translate(key));
  }
}
