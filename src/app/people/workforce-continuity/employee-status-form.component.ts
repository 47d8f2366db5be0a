/*
 * Draws a check-in as a stepper and passes on what its steps report. Question steps write each
 * changed answer into one shared stream and also listen to it, which is how a question on one page
 * can react to an answer given on another. Consent and submission are only emitted, so the parent
 * does the sending and feeds the outcome back through the inputs. Step numbers shift by one when a
 * consent step comes first.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  OnDestroy,
  computed,
  input,
  output,
  viewChild,
} from '@angular/core';
import { Observable, ReplaySubject } from 'rxjs';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { EmployeeStatusFormConsentStepComponent, EmployeeStatusFormStepComponent } from './employee-status-form-steps';
import { CheckInTextPipe } from './question-label.component';
import { Consent, StatusFormStep, StatusUpdate } from './workforce-continuity.model';

/** A question that comes late has to know what was answered before. */
const REMEMBERED = 100;

/** The check-in as steps: the consent, where one is needed, then a step for each page of questions. */
@Component({
  selector: 'pelx-employee-status-form',
  imports: [
    CheckInTextPipe,
    EmployeeStatusFormConsentStepComponent,
    EmployeeStatusFormStepComponent,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-stepper #stepper id="employee-status-form-stepper">
      @if (consentOffset()) {
        <pelx-employee-status-form-consent-step
          role="group"
          [attr.aria-label]="'mobile.people.safety.permission' | transloco"
          [consentInfos]="requiredConsents()"
          [consentError$]="consentError$()"
          [isPreviewMode]="isPreviewMode()"
          [stepNumber]="1"
          (consent)="consent.emit($event)"
          (setStep)="setStep($event)"
        />
      }
      @for (step of formData(); track $index) {
        <pelx-employee-status-form-step
          role="group"
          [attr.aria-label]="step.text | pxaCheckInText"
          [step]="step"
          [isFirst]="$first && !consentOffset()"
          [isLast]="$last"
          [stepNumber]="$index + 1 + consentOffset()"
          [isPreviewMode]="isPreviewMode()"
          [isSending]="isSending()"
          [statusUpdate$]="updates"
          (update)="updates.next($event)"
          (submit)="submit.emit()"
          (setStep)="setStep($event)"
        />
      }
    </orvo-stepper>
  `,
})
export class EmployeeStatusFormComponent implements OnDestroy {
  /**
   * Read as an ElementRef because setStep is called on the stepper element itself. A required
   * query throws when read before the view exists, so read it from event handlers, not from the
   * constructor.
   */
  private readonly stepper = viewChild.required<unknown, ElementRef<HTMLOrvoStepperElement>>('stepper', {
    read: ElementRef,
  });

  readonly formData = input.required<readonly StatusFormStep[]>();
  readonly consentInfos = input<readonly Consent[] | null>(null);
  readonly consentError$ = input<Observable<boolean>>();
  readonly isPreviewMode = input(false);
  readonly isSending = input(false);
  readonly consent = output<readonly string[]>();
  // eslint-disable-next-line @angular-eslint/no-output-native -- what the form does
  readonly submit = output();

  /**
   * Replays the latest updates, up to the limit, to each new subscriber, in the order they were
   * emitted.
   */
  protected readonly updates = new ReplaySubject<StatusUpdate>(REMEMBERED);
  /**
   * Null counts as no consents. Where all of them are optional the list is empty too, and no
   * consent step appears.
   */
  protected readonly requiredConsents = computed(() => (this.consentInfos() ?? []).filter(({ required }) => required));
  /**
   * A number rather than a flag, because the template adds it: the first page of questions is step
   * 0 + 1 + 1 = 2 after a consent step, and 0 + 1 + 0 = 1 without one.
   */
  protected readonly consentOffset = computed(() => (this.requiredConsents().length > 0 ? 1 : 0));

  ngOnDestroy(): void {
    // Ends the stream for the steps that still listen; a later next() has no effect.
    this.updates.complete();
  }

  protected setStep(step: number): void {
    void this.stepper().nativeElement.setStep(step);
  }
}
