import { ChangeDetectionStrategy, Component, Directive, inject, input } from '@angular/core';
import { formChange } from '../../core/changes/form-change';
import { PerformancePerson } from '../performance/performance.model';
import { ActionItemEditFormComponent } from './action-item-edit-form.component';
import { ActionItem, ActionItemChange } from './action-item.model';
import { ActionItemsService } from './action-items.service';

@Directive()
abstract class ActionItemDialog {
  protected readonly items = inject(ActionItemsService);
  protected readonly change = formChange();

  readonly currentPersonId = input.required<string>();
  readonly participant = input.required<PerformancePerson>();
}

@Component({
  selector: 'pxa-action-item-add-dialog',
  imports: [ActionItemEditFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-action-item-edit-form
      [currentPersonId]="currentPersonId()"
      [participant]="participant()"
      [submitting]="change.isSaving()"
      (submitted)="save($event)"
    />
  `,
  host: { style: 'display: contents' },
})
export class ActionItemAddDialog extends ActionItemDialog {
  protected save(item: ActionItemChange): void {
    this.change.run('Action item: add', item, this.items.creation(item));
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
      [submitting]="change.isSaving()"
      (submitted)="save($event)"
    />
  `,
  host: { style: 'display: contents' },
})
export class ActionItemEditDialog extends ActionItemDialog {
  readonly actionItem = input.required<ActionItem>();

  protected save(change: ActionItemChange): void {
    const item = this.actionItem();
    this.change.run('Action item: change', { ...item, ...change }, this.items.update(item, change));
  }
}
