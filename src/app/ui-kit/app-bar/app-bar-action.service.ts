import { Injectable, inject } from '@angular/core';
import { ShownTexts } from '../../core/text/shown-texts';
import { PageAction } from '../page-action/page-action';

/** What the headers of pages and cards do with the actions that they are given. */
@Injectable({ providedIn: 'root' })
export class AppBarActionService {
  private readonly texts = inject(ShownTexts);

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
    return this.texts.of(action.label);
  }

  /** What the icon, or a short text, doesn't say. */
  nameOf(action: PageAction): string {
    return this.texts.of(action.description) || this.textOf(action);
  }
}
