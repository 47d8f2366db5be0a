import { Injectable, inject } from '@angular/core';
import { Changes } from '../../core/changes/changes.service';
import { undoDelete } from './action-item.actions';
import { ActionItemsService } from './action-items.service';

@Injectable()
export class ActionItemEffects {
  private readonly items = inject(ActionItemsService);

  readonly undoDelete$ = inject(Changes).on(undoDelete, ({ payload }) => this.items.undoDeletion(payload.id));
}
