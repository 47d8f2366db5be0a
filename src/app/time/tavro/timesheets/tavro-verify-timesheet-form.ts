import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { formChange } from '../../../core/changes/form-change';
import { ShownTexts } from '../../../core/text/shown-texts';
import { FieldMessages } from '../../../ui-kit/forms/field-messages';
import { FormMessages } from '../../../ui-kit/forms/nested-form.directive';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { ValueRow } from '../../../ui-kit/value-rows/value-rows.component';
import { ShownTimesheet } from './shown-timesheet.service';
import { TavroHoursText } from './tavro-hours.pipe';
import { TavroTimesheetApiService } from './tavro-timesheet-api.service';
import { getTotalBuckets } from './tavro-timesheet.model';
import { TavroTimesheetActions } from './tavro-timesheet.state';

export const VERIFY_TIMESHEET = 'tavro-verify-timesheet';
const MOST_LETTERS = 250;
const MESSAGE_LINES = 3;
/** Blanks explain nothing. */
const saysSomething = ({ value }: AbstractControl<string>) => (value.trim() ? null : { required: true });

/** The employee says whether the hours are right, which hands the timesheet in; or sees what was said. */
@Component({
  selector: 'tavro-verify-timesheet-form',
  imports: [IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form
      [title]="'mobile.time.verifyTimesheet.title' | transloco"
      [disableSubmit]="viewOnly() || !shown.canAttest()"
      [saving]="change.isSaving()"
      [hideSubmitButton]="viewOnly()"
    >
      @if (timesheet(); as period) {
        @if (message(); as text) {
          @if (expandAttestationMessage()) {
            <p class="message">{{ text }}</p>
            <ion-button fill="clear" size="small" (click)="showLess()">{{ 'pellix.less' | transloco }}</ion-button>
          } @else {
            <p class="message" [pxaTruncateLines]="messageLines" (hasTruncated)="isCut.set($event)">{{ text }}</p>
            @if (isCut()) {
              <ion-button fill="clear" size="small" (click)="showMore()">{{
                'mobile.common.more' | transloco
              }}</ion-button>
            }
          }
        }
        <pxa-value-rows [rows]="hourLines()" />
        <form nestedForm [formGroup]="form" [messages]="messages()" (ngSubmit)="attest()">
          @if (viewOnly()) {
            <p class="answer">
              <orvo-icon
                aria-hidden="true"
                [name]="attestation()?.attested ? 'checkmark-circle-outline' : 'close-circle-outline'"
              />
              {{ (attestation()?.attested ? 'mobile.time.agree' : 'mobile.time.disagree') | transloco }}
            </p>
            @if (!attestation()?.attested) {
              <h2>{{ 'mobile.time.comment' | transloco }}</h2>
              <p class="message">{{ attestation()?.comment }}</p>
            }
          } @else {
            <pxa-form-item [wrapInItem]="false" [showMessage]="false">
              <orvo-radio-group
                formControlName="answer"
                [errorText]="'mobile.tavro.timesheet.answerRequired' | transloco"
                [attr.aria-label]="'mobile.time.verifyTimesheet.title' | transloco"
              >
                <orvo-radio-button value="agree">{{ 'mobile.time.agree' | transloco }}</orvo-radio-button>
                @if (displayDisagree()) {
                  <orvo-radio-button value="disagree">{{ 'mobile.time.disagree' | transloco }}</orvo-radio-button>
                }
              </orvo-radio-group>
            </pxa-form-item>
            @if (showComments()) {
              @if (configuration()?.disagreementMessage; as explanation) {
                <p class="message">{{ explanation }}</p>
              }
              <pxa-form-item [wrapInItem]="false">
                <orvo-input-container block noBottomMargin>
                  <orvo-label>{{ 'mobile.time.comment' | transloco }} *</orvo-label>
                  <orvo-textarea
                    formControlName="comment"
                    rows="3"
                    autocapitalize="sentences"
                    [maxlength]="mostLetters"
                  />
                </orvo-input-container>
                <p class="counter">{{ values().comment?.length ?? 0 }}/{{ mostLetters }}</p>
              </pxa-form-item>
            }
          }
        </form>
      } @else {
        <pxa-list-spinner />
      }
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
    form {
      display: grid;
      gap: 20px;
    }
    .message {
      margin: 0;
      white-space: pre-line;
    }
    h2 {
      margin: 0;
      font: var(--orvo_sys_type_heading);
    }
    .answer {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_s);
      margin: 0;
      font: var(--orvo_sys_type_row);
    }
    .counter {
      margin: 0;
      text-align: end;
    }
  `,
})
export class TavroVerifyTimesheetFormComponent {
  private readonly store = inject(Store);
  private readonly say = inject(FieldMessages);
  private readonly texts = inject(ShownTexts);
  private readonly text = inject(TavroHoursText);
  private readonly api = inject(TavroTimesheetApiService);
  protected readonly shown = inject(ShownTimesheet);

  readonly viewOnly = input(false);

  protected readonly mostLetters = MOST_LETTERS;
  protected readonly messageLines = MESSAGE_LINES;
  protected readonly expandAttestationMessage = signal(false);
  protected readonly isCut = signal(false);

  protected readonly timesheet = computed(() => this.shown.timesheet().value);
  protected readonly attestation = computed(() => this.timesheet()?.attestationDetail);
  protected readonly configuration = computed(() => this.shown.settings().value?.attestationConfiguration);
  protected readonly message = computed(() =>
    this.api.removeTavroSpecialChars(this.configuration()?.attestationMessage),
  );
  protected readonly displayDisagree = computed(() => this.configuration()?.allowDisagree !== false);

  protected readonly form = new FormGroup({
    answer: new FormControl<'agree' | 'disagree' | null>(null, Validators.required),
    comment: new FormControl('', { nonNullable: true }),
  });
  protected readonly values = toSignal(this.form.valueChanges, { initialValue: this.form.value });
  protected readonly showComments = computed(() => this.values().answer === 'disagree');
  protected readonly messages = computed((): FormMessages => ({
    comment: { required: this.say.required('mobile.time.comment') },
  }));
  protected readonly hourLines = computed((): readonly ValueRow[] => {
    const timesheet = this.timesheet();
    if (!timesheet) return [];
    const { mealPremiumSummary = 0, breakPremiumSummary = 0 } = timesheet.attestationDetail ?? {};
    return [
      ...getTotalBuckets(timesheet),
      { label: 'mobile.time.mealPremium', hours: mealPremiumSummary },
      { label: 'mobile.time.breakPremium', hours: breakPremiumSummary },
    ].map(({ label, hours }) => ({ label: this.texts.translate(label), value: this.text.hours(hours) }));
  });
  protected readonly change = formChange({ loadingAnew: computed(() => this.shown.timesheet().loading) });

  constructor() {
    const { answer, comment } = this.form.controls;
    answer.valueChanges.subscribe((chosen) => {
      comment.setValidators(chosen === 'disagree' ? saysSomething : null);
      comment.updateValueAndValidity();
    });
  }

  protected showMore(): void {
    this.expandAttestationMessage.set(true);
  }
  protected showLess(): void {
    this.expandAttestationMessage.set(false);
  }
  protected attest(): void {
    const timesheet = this.timesheet();
    const { answer, comment } = this.form.getRawValue();
    if (!timesheet || this.form.invalid || this.viewOnly()) return;
    const { startDate, endDate } = timesheet;
    const attested = answer === 'agree';
    const payload = { startDate, endDate, attested, employeeComment: attested ? '' : comment.trim() };
    this.change.dispatch(TavroTimesheetActions.attestTimesheet({ payload }));
  }
}
