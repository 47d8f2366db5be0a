import { ChangeDetectionStrategy, Component, Directive, inject, input, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable } from 'rxjs';
import { showFailure } from '../../core/errors/toast.actions';
import { ModalController } from '../../core/overlays/modal-controller';
import { PerformancePerson } from '../performance/performance.model';
import { ACTION_ITEM_ADD_MODAL, ACTION_ITEM_EDIT_MODAL } from './action-item.model';
import { ActionItemEditFormComponent } from './action-item-edit-form.component';
import { ActionItem, ActionItemChange } from './action-item.model';
import { ActionItemsService } from './action-items.service';

/** The form stays open, with what was typed, until the service has taken it. */
@Directive()
abstract class ActionItemDialog {
  private readonly modals = inject(ModalController);
  private readonly store = inject(Store);
  protected readonly items = inject(ActionItemsService);

  readonly currentPersonId = input.required<string>();
  readonly participant = input.required<PerformancePerson>();
  protected readonly submitting = signal(false);

  protected send(sent$: Observable<unknown>, change: ActionItemChange, modalId: string): void {
    this.submitting.set(true);
    sent$.subscribe({
      next: () => void this.modals.dismiss(change, undefined, modalId).catch(() => false),
      error: () => {
        this.submitting.set(false);
        this.store.dispatch(showFailure('mobile.core.error'));
      },
    });
  }
}

@Component({
  selector: 'pxa-action-item-add-dialog',
  imports: [ActionItemEditFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-action-item-edit-form
      [currentPersonId]="currentPersonId()"
      [participant]="participant()"
      [submitting]="submitting()"
      (submitted)="save($event)"
    />
  `,
  host: { style: 'display: contents' },
})
export class ActionItemAddDialog extends ActionItemDialog {
  protected save(change: ActionItemChange): void {
    this.send(this.items.create(change), change, ACTION_ITEM_ADD_MODAL);
  }
}

@Component({
  selector: 'pxa-action-item-edit-dialog',
  imports: [ActionItemEditFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-action-item-edit-form
      [actionItem]="actionItem()"
      [currentPersonId]="currentPersonId()"
      [participant]="participant()"
      [submitting]="submitting()"
      (submitted)="save($event)"
    />
  `,
  host: { style: 'display: contents' },
})
export class ActionItemEditDialog extends ActionItemDialog {
  readonly actionItem = input.required<ActionItem>();

  protected save(change: ActionItemChange): void {
    this.send(this.items.update({ ...this.actionItem(), ...change }), change, ACTION_ITEM_EDIT_MODAL);
  }
}
