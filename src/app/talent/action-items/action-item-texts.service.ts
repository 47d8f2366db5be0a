import { Injectable, inject } from '@angular/core';
import { ShownTexts } from '../../core/text/shown-texts';
import { ListedPerson, firstNameOf } from '../performance/performance.model';
import { ActionItem } from './action-item.model';

const nameOf = (id: string, people: readonly ListedPerson[]): string =>
  firstNameOf(people.find(({ uuid }) => uuid === id));

/** The line that names an action item. */
@Injectable({ providedIn: 'root' })
export class ActionItemTexts {
  private readonly texts = inject(ShownTexts);

  /** Among the user's own: with whom it was agreed. */
  withSubject({ title, subject }: ActionItem, people: readonly ListedPerson[]): string {
    const name = nameOf(subject, people);
    // who has left may not be among them any more
    return name ? this.texts.translate('mobile.perf.actionItems.assignee', { title, name }) : title;
  }

  /** Among those of two people: who does it. */
  withOwner({ title, assignee }: ActionItem, people: readonly ListedPerson[], me: string | null): string {
    const owner = assignee === me ? this.texts.translate('mobile.perf.actionItems.edit.me') : nameOf(assignee, people);
    return [owner, title].filter(Boolean).join(' — ');
  }
}
