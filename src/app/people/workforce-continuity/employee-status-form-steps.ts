import { ChangeDetectionStrategy, Component, ElementRef, effect, inject, input, output, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { NEVER, Observable, switchMap } from 'rxjs';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CheckInTextPipe } from './question-label.component';
import {
  StatusCheckboxGroupComponent,
  StatusDateComponent,
  StatusFreeTextComponent,
  StatusRadioGroupComponent,
  StatusSelectComponent,
} from './status-question-widgets';
import { Consent, StatusFormStep, StatusUpdate } from './workforce-continuity.model';

/** One page of questions. It is left only when all of them have their answers. */
@Component({
  selector: 'pelx-employee-status-form-step',
  imports: [
    CheckInTextPipe,
    StatusCheckboxGroupComponent,
    StatusDateComponent,
    StatusFreeTextComponent,
    StatusRadioGroupComponent,
    StatusSelectComponent,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2>{{ step().text | pxaCheckInText }}</h2>
    @for (question of step().questionGroups; track question.id) {
      @switch (question.choiceType) {
        @case ('SINGLE') {
          <pelx-employee-status-form-radio-group
            [formGroup]="step().formGroup"
            [question]="question"
            [statusUpdate$]="statusUpdate$()"
            [isPreviewMode]="isPreviewMode()"
            (update)="update.emit($event)"
          />
        }
        @case ('MULTI') {
          <pelx-employee-status-form-checkbox-group
            [formGroup]="step().formGroup"
            [question]="question"
            [statusUpdate$]="statusUpdate$()"
            [isPreviewMode]="isPreviewMode()"
            (update)="update.emit($event)"
          />
        }
        @case ('FREE_TEXT') {
          <pelx-employee-status-form-free-text
            [formGroup]="step().formGroup"
            [question]="question"
            [statusUpdate$]="statusUpdate$()"
            [isPreviewMode]="isPreviewMode()"
          />
        }
        @case ('DATE') {
          <wfc-employee-status-form-date
            [formGroup]="step().formGroup"
            [question]="question"
            [statusUpdate$]="statusUpdate$()"
            [isPreviewMode]="isPreviewMode()"
          />
        }
        @case ('SINGLE_SELECT') {
          <wfc-employee-status-select
            [formGroup]="step().formGroup"
            [question]="question"
            [statusUpdate$]="statusUpdate$()"
            [isPreviewMode]="isPreviewMode()"
            (update)="update.emit($event)"
          />
        }
      }
    }
    <div class="actions">
      @if (!isFirst()) {
        <orvo-button emphasis="low" (click)="setStep.emit(stepNumber() - 1)">{{
          'mobile.people.safety.back' | transloco
        }}</orvo-button>
      }
      @if (isLast()) {
        <orvo-button data-automation="check-in-submit" [disabled]="isPreviewMode() || isSending()" (click)="goOn()">{{
          'mobile.common.submit' | transloco
        }}</orvo-button>
      } @else {
        <orvo-button data-automation="check-in-next" (click)="goOn()">{{
          'mobile.people.safety.next' | transloco
        }}</orvo-button>
      }
    </div>
  `,
  styleUrl: './employee-status-form-steps.css',
})
export class EmployeeStatusFormStepComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly step = input.required<StatusFormStep>();
  readonly isFirst = input(false);
  readonly isLast = input(false);
  readonly stepNumber = input(1);
  readonly isPreviewMode = input(false);
  readonly isSending = input(false);
  readonly statusUpdate$ = input.required<Observable<StatusUpdate>>();
  readonly update = output<StatusUpdate>();
  readonly setStep = output<number>();
  // eslint-disable-next-line @angular-eslint/no-output-native -- the last step submits
  readonly submit = output();

  protected goOn(): void {
    const { formGroup, questionGroups } = this.step();
    if (formGroup.invalid) {
      formGroup.markAllAsTouched();
      const missing = questionGroups.findIndex(({ id }) => formGroup.controls[id]?.invalid);
      this.host.querySelectorAll('h2 ~ :not(.actions)')[missing]?.scrollIntoView({ block: 'center' });
    } else if (this.isLast()) this.submit.emit();
    else this.setStep.emit(this.stepNumber() + 1);
  }
}

/** What the employee has to agree to before they are asked anything. */
@Component({
  selector: 'pelx-employee-status-form-consent-step',
  imports: [CheckInTextPipe, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2>{{ 'mobile.people.safety.permission' | transloco }}</h2>
    @for (consent of consentInfos(); track consent.id) {
      <p>{{ consent.text | pxaCheckInText }}</p>
    }
    <div class="actions">
      <orvo-button data-automation="check-in-consent" [disabled]="isPreviewMode() || isSending()" (click)="agree()">{{
        'mobile.people.safety.agree' | transloco
      }}</orvo-button>
    </div>
  `,
  styleUrl: './employee-status-form-steps.css',
})
export class EmployeeStatusFormConsentStepComponent {
  readonly consentInfos = input.required<readonly Consent[]>();
  readonly consentError$ = input<Observable<boolean>>();
  readonly stepNumber = input(1);
  readonly isPreviewMode = input(false);
  readonly consent = output<readonly string[]>();
  readonly setStep = output<number>();

  protected readonly isSending = signal(false);
  /** A record of its own for each answer: two failures in a row are two. */
  private readonly outcome = toSignal(toObservable(this.consentError$).pipe(switchMap((error$) => error$ ?? NEVER)), {
    equal: () => false,
  });

  constructor() {
    effect(() => {
      const hasFailed = this.outcome();
      if (hasFailed === undefined) return;
      this.isSending.set(false);
      if (!hasFailed) this.setStep.emit(this.stepNumber() + 1);
    });
  }

  protected agree(): void {
    this.isSending.set(true);
    this.consent.emit(this.consentInfos().map(({ id }) => id));
  }
}
