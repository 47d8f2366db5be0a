/*
 * Shows a form for feedback text, with a switch that reveals name and address for those who may be
 * contacted. The user's profile fills in both once it arrives, as long as they are untouched. The
 * template follows the form through the `value` signal, and the validators tie the address to the
 * switch, so changing one has to recheck the other. Submitting a valid form dispatches
 * `SubmitFeedback` through `change`, which also tells the template whether saving is under way.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { catchError, of } from 'rxjs';
import { formChange } from '../../core/changes/form-change';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { MYSELF } from '../../core/ids/employee-id';
import { FieldMessages } from '../../ui-kit/forms/field-messages';
import { FormMessages } from '../../ui-kit/forms/nested-form.directive';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { SubmitFeedback } from './feedback.actions';

/**
 * One limit for three places: the text area's `maxlength`, the counter below it and the validator.
 * 1500 characters pass, 1501 don't.
 */
export const CONTENT_MAX_LENGTH = 1500;

/** While nobody may write there the field is hidden, and couldn't be mended. */
const isAddressIfUsed: ValidatorFn = (email) =>
  (email.parent?.value as { contactMe?: boolean } | undefined)?.contactMe ? Validators.email(email) : null;
/** Who may be contacted has to say where. */
const emailValidator = (group: AbstractControl<{ contactMe?: boolean; email?: string }>) =>
  group.value.contactMe && !group.value.email ? { empty: true } : null;

/** Tells the makers how the app could be better. */
@Component({
  selector: 'pxa-feedback-modal',
  imports: [IonToggle, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form [title]="'pellix.Feedback' | transloco" [saving]="change.isSaving()">
      <form nestedForm [formGroup]="form" [messages]="messages()" (ngSubmit)="onSubmit()">
        <pxa-form-item>
          <orvo-input-container block noBottomMargin>
            <orvo-label>{{ 'mobile.feedback.howToImprove' | transloco }}</orvo-label>
            <orvo-textarea formControlName="feedback" required autocapitalize="sentences" [maxlength]="most" />
          </orvo-input-container>
          <p>{{ (value().feedback ?? '').length }} / {{ most }}</p>
        </pxa-form-item>
        <ion-toggle
          justify="space-between"
          [checked]="value().contactMe"
          (ionChange)="toggleContactMe($event.detail.checked)"
          >{{ 'mobile.feedback.okToContact' | transloco }}</ion-toggle
        >
        @if (value().contactMe) {
          <pxa-text-field
            autocomplete="name"
            autocapitalize="words"
            [control]="form.controls.name"
            [label]="'pellix.Name' | transloco"
          />
          <!-- not "required": that rule would outlive the field -->
          <pxa-text-field
            type="email"
            inputmode="email"
            autocomplete="email"
            [control]="form.controls.email"
            [label]="('pellix.EmailNoDash' | transloco) + ' *'"
          />
        }
      </form>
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
    p {
      margin: 0;
      text-align: end;
    }
  `,
})
export class FeedbackModalComponent {
  private readonly say = inject(FieldMessages);
  /** After a lost answer the text stays: no page shows whether it has arrived. */
  protected readonly change = formChange({ loadingAnew: () => false });

  protected readonly most = CONTENT_MAX_LENGTH;
  /**
   * An error key needs a message of the same name in `messages`: `required` and `maxlength` for
   * the text, `email` and `empty` for the address. The group's validator sets `empty` on the
   * group, not on the address, until `onSubmit` copies it.
   */
  protected readonly form = new FormGroup(
    {
      feedback: new FormControl('', {
        nonNullable: true,
        validators: [Validators.required, Validators.maxLength(CONTENT_MAX_LENGTH)],
      }),
      contactMe: new FormControl(false, { nonNullable: true }),
      name: new FormControl('', { nonNullable: true }),
      email: new FormControl('', { nonNullable: true, validators: isAddressIfUsed }),
    },
    { validators: emailValidator },
  );
  /**
   * Makes the form's values readable as a signal, which an OnPush template follows; `initialValue`
   * covers the time before the first change.
   */
  protected readonly value = toSignal(this.form.valueChanges, { initialValue: this.form.value });
  protected readonly messages = computed((): FormMessages => ({
    feedback: {
      required: this.say.required('pellix.Feedback'),
      maxlength: this.say.invalid('pellix.Feedback'),
    },
    email: { email: this.say.invalid('pellix.EmailNoDash'), empty: this.say.required('pellix.EmailNoDash') },
  }));

  /**
   * Undefined until the answer comes and null if it fails; both leave the fields for the user to
   * fill in. Without `catchError`, reading the signal after a failure would throw.
   */
  private readonly profile = toSignal(
    inject(PXEmployeeService)
      .getEmployeeProfile(MYSELF, true)
      .pipe(catchError(() => of(null))),
  );

  constructor() {
    // only what is still untouched: the answer may come while the user types
    effect(() => {
      // The one signal this effect should depend on; `untracked` keeps whatever the form's updates
      // read from running it again.
      const profile = this.profile();
      if (!profile) return;
      untracked(() => {
        const { name, email } = this.form.controls;
        const addresses = (profile.emails ?? []).filter((mail) => mail !== null);
        // The address marked `Primary` wins wherever it stands in the list, else the first one is
        // taken.
        const first = addresses.find(({ type }) => type === 'Primary') ?? addresses[0];
        // `setValue` from code leaves a control pristine, so only the user's own typing blocks
        // this. An empty preferred name, the first name "Kim" and no last name give "Kim", without
        // a stray space.
        if (name.pristine) {
          name.setValue([profile.preferredName || profile.firstName, profile.lastName].filter(Boolean).join(' '));
        }
        if (email.pristine) email.setValue(first?.address ?? '');
      });
    });
  }

  /**
   * The order matters: `isAddressIfUsed` reads `contactMe` from the group's value, so the switch
   * has to be set before the address is rechecked. Switching off with "abc" as the address thus
   * clears its error, and the hidden field no longer blocks sending.
   */
  protected toggleContactMe(isOn: boolean): void {
    const { contactMe, email } = this.form.controls;
    contactMe.setValue(isOn);
    email.updateValueAndValidity();
  }

  protected onSubmit(): void {
    const { feedback, contactMe, name, email } = this.form.getRawValue();
    // Copies the group's error to the control that has a message for it. The next edit of the
    // address, or of the switch, validates it anew and drops the copy.
    if (this.form.hasError('empty')) this.form.controls.email.setErrors({ empty: true });
    if (this.form.invalid) return;
    const payload = { feedback: { name, notes: feedback, contactEmail: email, contactMe } };
    this.change.dispatch(SubmitFeedback({ payload }));
  }
}
