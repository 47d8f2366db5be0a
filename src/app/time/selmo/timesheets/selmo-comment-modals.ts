import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { Action } from '@ngrx/store';
import { formChange } from '../../../core/changes/form-change';
import { DayRange } from '../../../core/dates/calendar-day';
import { FieldMessages } from '../../../ui-kit/forms/field-messages';
import { FormMessages } from '../../../ui-kit/forms/nested-form.directive';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { SelmoCommentChanged } from './selmo-comment-changed';
import { SelmoTimesheetActions } from './selmo-timesheets.state';
import { toApiDate } from '../foundation/selmo-day-parameters';

const COMMENT = 'selmo.mob_comment';

/** A few words and the way to send them: what the modals below are made of. */
@Component({
  selector: 'selmo-comment-form',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form
      [title]="titleKey() | transloco"
      [subtitle]="subtitle()"
      [hideSubmitButton]="readOnly()"
      [saving]="saving()"
    >
      @if (readOnly()) {
        <p class="text">{{ text() }}</p>
      }
      @if (changedTo() !== undefined) {
        <p>{{ 'mobile.selmo.timesheets.commentChanged' | transloco }}</p>
        <p class="text">{{ changedTo() || ('mobile.selmo.timesheets.none' | transloco) }}</p>
      }
      <form nestedForm [hidden]="readOnly()" [formGroup]="form" [messages]="messages" (ngSubmit)="send()">
        <pxa-form-item [wrapInItem]="false">
          <orvo-input-container block noBottomMargin>
            <orvo-label>{{ label() | transloco }}</orvo-label>
            <orvo-textarea
              formControlName="comment"
              rows="3"
              autocapitalize="sentences"
              [required]="required()"
              [maxlength]="maxLength() ?? ''"
            />
          </orvo-input-container>
          @if (maxLength(); as max) {
            <p>{{ typed()?.length ?? 0 }} / {{ max }}</p>
          }
        </pxa-form-item>
      </form>
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
    .text {
      margin: 0;
      white-space: pre-wrap;
      overflow-wrap: anywhere;
    }
  `,
})
export class SelmoCommentFormComponent implements OnInit {
  private readonly say = inject(FieldMessages);

  /** Not "title": written into a template, that is a tooltip as well. */
  readonly titleKey = input.required<string>();
  readonly subtitle = input<string>();
  readonly label = input(COMMENT);
  readonly text = input<string | null>();
  readonly readOnly = input(false);
  readonly required = input(false);
  readonly maxLength = input<number>();
  readonly saving = input(false);
  /** What somebody else has written there meanwhile. */
  readonly changedTo = input<string>();
  /** What was typed; undefined where nobody typed anything. */
  readonly sent = output<string | undefined>();

  protected readonly form = new FormGroup({ comment: new FormControl<string | null>(null) });
  protected readonly typed = toSignal(this.form.controls.comment.valueChanges);
  protected readonly messages: FormMessages = { comment: this.say.of(COMMENT) };

  ngOnInit(): void {
    const { comment } = this.form.controls;
    if (this.required()) comment.addValidators(Validators.required);
    comment.setValue(this.text() ?? null);
  }

  protected send(): void {
    if (this.form.valid) this.sent.emit(this.form.controls.comment.value ?? undefined);
  }
}

/** The comment on one day. Who may not change it can still read it. */
@Component({
  selector: 'selmo-work-summary-comment-modal',
  imports: [SelmoCommentFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<selmo-comment-form
    titleKey="selmo.mob_comment"
    [text]="comment()"
    [readOnly]="readOnly()"
    [changedTo]="changedTo()"
    [saving]="change.isSaving()"
    (sent)="save($event)"
  />`,
})
export class SelmoWorkSummaryCommentModal {
  protected readonly change = formChange();
  readonly workSummaryId = input.required<number>();
  readonly comment = input<string | null>();
  readonly readOnly = input(false);

  /** Once the user has seen it, another try replaces it. */
  protected readonly changedTo = computed(() => {
    const refusal = this.change.refusal();
    return refusal instanceof SelmoCommentChanged ? refusal.comment : undefined;
  });

  protected save(comments = ''): void {
    const before = this.changedTo() ?? this.comment() ?? '';
    const payload = { workSummaryId: this.workSummaryId(), before, comments };
    this.change.dispatch(SelmoTimesheetActions.updateSelmoWorkSummaryComments({ payload }));
  }
}

/** Hands in a week, with a word to the manager or without. */
@Component({
  selector: 'pxa-selmo-submit-weekly-timesheet-comment-modal',
  imports: [SelmoCommentFormComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <selmo-comment-form
      titleKey="selmo.timesheets.add_comment"
      label="selmo.timesheets.comments_optional"
      [subtitle]="dateRange() | pxaDateRange"
      [saving]="change.isSaving()"
      (sent)="save($event)"
    />
  `,
})
export class SelmoSubmitWeeklyTimesheetCommentModalComponent {
  protected readonly change = formChange();
  readonly empName = input.required<string>();
  readonly dateRange = input.required<DayRange>();
  readonly workSummaryIds = input.required<readonly number[]>();

  protected save(comment?: string): void {
    const selmoWeeklyTimesheetSubmitDto = {
      ...(comment !== undefined && { comment }),
      empName: this.empName(),
      submitted: true as const,
      weekStartsFrom: toApiDate(this.dateRange().start),
      workSummaryIds: this.workSummaryIds(),
    };
    this.change.dispatch(
      SelmoTimesheetActions.submitSelmoWeeklyTimesheet({ payload: { selmoWeeklyTimesheetSubmitDto } }),
    );
  }
}

/** What an employee has against their hours, or what a manager answers. */
@Component({
  selector: 'selmo-attestation-comment-modal',
  imports: [SelmoCommentFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<selmo-comment-form
    [required]="true"
    [titleKey]="title()"
    [maxLength]="75"
    [saving]="change.isSaving()"
    (sent)="send($event)"
  />`,
})
export class SelmoAttestationCommentModal {
  protected readonly change = formChange();
  readonly title = input.required<string>();
  /** What is sent with the text. */
  readonly toAction = input.required<(text: string) => Action>();

  protected send(text = ''): void {
    this.change.dispatch(this.toAction()(text));
  }
}
