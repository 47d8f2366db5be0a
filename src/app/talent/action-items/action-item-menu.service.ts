import { Injectable, inject } from '@angular/core';
import { pageBeneath } from '../../core/navigation/shown-page';
import { ChoiceSheet } from '../../core/overlays/choice-sheet.service';
import { ShownTexts } from '../../core/text/shown-texts';
import { ActionItemsService } from './action-items.service';

/** What can be done with an action item besides ticking it off. */
@Injectable({ providedIn: 'root' })
export class ActionItemMenu {
  private readonly sheet = inject(ChoiceSheet);
  private readonly texts = inject(ShownTexts);
  private readonly items = inject(ActionItemsService);
  private readonly pageBeneath = pageBeneath();

  /** `text` says which one it is. */
  async show(id: string, text: string, editIcon: string, edit: () => Promise<void>): Promise<void> {
    const page = this.pageBeneath();
    const chosen = await this.sheet.choose(
      [
        { value: 'edit', label: this.texts.translate('pellix.Edit'), icon: editIcon },
        { value: 'delete', label: this.texts.translate('pellix.Delete'), icon: 'trash', isDestructive: true },
      ],
      { value: text },
    );
    // the page can be left while the menu still closes
    if (chosen === 'edit' && !page.isLeft()) await edit();
    if (chosen === 'delete') this.items.delete(id);
  }
}
