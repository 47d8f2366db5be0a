import { DestroyRef, Directive, OnInit, OutputEmitterRef, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormGroup } from '@angular/forms';
import { Observable, map, startWith, switchMap } from 'rxjs';
import { ShownTexts } from '../../core/text/shown-texts';
import { toAnswers } from './employee-status-form-mapper';
import { Question, StatusUpdate } from './workforce-continuity.model';

/** What the widgets of all kinds of question share. A question may depend on the answer to another one. */
@Directive({ host: { '[hidden]': '!isAsked()' } })
export abstract class StatusQuestion implements OnInit {
  private readonly destroyRef = inject(DestroyRef);
  private readonly texts = inject(ShownTexts);

  readonly formGroup = input.required<FormGroup>();
  readonly question = input.required<Question>();
  readonly statusUpdate$ = input.required<Observable<StatusUpdate>>();
  readonly isPreviewMode = input(false);
  /** Where other questions may depend on the answer. */
  declare readonly update?: OutputEmitterRef<StatusUpdate>;

  protected readonly isAsked = signal(true);
  protected readonly labelId = `check-in-${crypto.randomUUID()}`;
  /** Once the user has been there, or has tried to go on. */
  protected readonly hasError = toSignal(
    toObservable(computed(() => this.formGroup().controls[this.question().id])).pipe(
      switchMap((control) =>
        control.events.pipe(
          startWith(null),
          map(() => control.touched && control.invalid),
        ),
      ),
    ),
    { initialValue: false },
  );
  protected readonly errorText = computed(() => this.texts.translate('mobile.people.safety.pleaseAnswer'));

  ngOnInit(): void {
    const { id, askedAfter } = this.question();
    if (!askedAfter) return;
    const control = this.formGroup().controls[id];
    this.isAsked.set(control.enabled);
    this.statusUpdate$()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(({ questionId, answers }) => {
        if (questionId !== askedAfter.questionId) return;
        const isAsked = answers.some((answer) => askedAfter.answers.includes(answer));
        if (isAsked === control.enabled) return;
        this.isAsked.set(isAsked);
        if (isAsked) control.enable();
        else control.disable();
        // others may depend on this one
        this.update?.emit(isAsked ? this.currentAnswers() : { questionId: id, answers: [] });
      });
  }

  /** As the questions that depend on it hear of it. */
  protected currentAnswers(): StatusUpdate {
    const { id } = this.question();
    return { questionId: id, answers: toAnswers(this.formGroup().controls[id].value) };
  }
}
