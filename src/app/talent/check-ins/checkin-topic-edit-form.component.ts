/*
 * Edits the title and notes of one topic in a form group that the parent owns. What the user types
 * goes straight into that group, so there is no event for changes. Removing is only announced, and
 * position, count and length limits come in from outside.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/**
 * The template binds the notes by the name of their control and hands the title over as a control,
 * so renaming either one has to be done there too.
 */
export type TopicForm = FormGroup<{ title: FormControl<string>; notes: FormControl<string> }>;

/** One thing to talk about, and what came of it. */
@Component({
  selector: 'pxa-performance-checkin-topic-edit-form',
  imports: [IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div role="group" [formGroup]="topicFormGroup()">
      <header>
        <h3 tabindex="-1">{{ 'mobile.perf.checkins.edit.topic' | transloco: { number: topicIndex() + 1 } }}</h3>
        @if (topicCount() > 1) {
          <ion-button
            type="button"
            fill="clear"
            shape="round"
            [attr.aria-label]="'mobile.perf.checkins.edit.removeTopic' | transloco: { number: topicIndex() + 1 }"
            (click)="removed.emit()"
            ><orvo-icon name="trash" aria-hidden="true"
          /></ion-button>
        }
      </header>
      <pxa-text-field
        autocapitalize="sentences"
        [control]="topicFormGroup().controls.title"
        [label]="'mobile.perf.checkins.edit.topicTitle' | transloco"
        [maxlength]="titleMaxLength()"
      />
      <pxa-form-item>
        <orvo-input-container block noBottomMargin>
          <orvo-label>{{ 'mobile.perf.checkins.edit.topicNotes' | transloco }}</orvo-label>
          <orvo-textarea formControlName="notes" rows="4" [maxlength]="notesMaxLength()" />
        </orvo-input-container>
      </pxa-form-item>
    </div>
  `,
  styles: `
    div {
      display: grid;
      gap: var(--orvo_sys_space_m);
    }
    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-height: var(--orvo_sys_touch_target);
    }
    h3 {
      margin: 0;
      font: var(--orvo_sys_type_row);
    }
  `,
})
export class CheckinTopicEditFormComponent {
  /**
   * Shared with the parent, not a copy: values and validity are read from the same group there.
   */
  readonly topicFormGroup = input.required<TopicForm>();
  /** From 0. */
  readonly topicIndex = input.required<number>();
  /**
   * The button for removing shows from two topics on, so the last one can't be removed here.
   */
  readonly topicCount = input.required<number>();
  readonly titleMaxLength = input.required<number>();
  readonly notesMaxLength = input.required<number>();
  /**
   * Carries no index; the parent has to know which topic it listens to, and takes it out of its
   * own form.
   */
  readonly removed = output();
}
