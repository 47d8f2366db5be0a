/*
 * Lets the user change the password and explains in a banner why a try failed. A submit checks the
 * form, clears the banner and runs the change; its outcome comes back through `ended`, which picks
 * the text or leaves the page. A flag remembers that an answer was lost, because a later refusal
 * then means something else. The repeated password is compared on the page only and isn't sent.
 */
import { ChangeDetectionStrategy, Component, ElementRef, computed, inject, signal } from '@angular/core';
import { AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../core/browser/page-title.service';
import { Outcome } from '../../core/changes/change';
import { formChange } from '../../core/changes/form-change';
import { ProblemDetails } from '../../core/http/problem-details';
import { NavigationService } from '../../core/navigation/navigation.service';
import { shownPage } from '../../core/navigation/shown-page';
import { ShownTexts } from '../../core/text/shown-texts';
import { FormMessages } from '../../ui-kit/forms/nested-form.directive';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { SETTINGS_PAGE } from '../settings/settings.pages';
import { PasswordService } from './password.service';

const INCORRECT = 'mobile.changePassword.errorInfo.incorrect';
const NO_ANSWER = 'mobile.changePassword.errorInfo.noAnswer';
/** What the gateway finds wrong, by the type of its problem. */
const ERROR_INFO: Readonly<Record<string, string>> = {
  '/error.mobile-gateway.password-incorrect-error': INCORRECT,
  '/error.mobile-gateway.password-too-weak-error': 'mobile.changePassword.errorInfo.tooWeak',
  '/error.mobile-gateway.password-used-before-error': 'mobile.changePassword.errorInfo.usedBefore',
};

/**
 * Gives a translation key, or null when there is nothing to explain, as after 'saved'. A refusal
 * without an error body or with a type not in the table gets the general 'failed' text.
 */
function errorInfoOf(outcome: Outcome): string | null {
  switch (outcome.kind) {
    case 'refused':
      return (
        ERROR_INFO[(outcome.error as Partial<ProblemDetails> | null)?.type ?? ''] ??
        'mobile.changePassword.errorInfo.failed'
      );
    case 'unanswered':
      return NO_ANSWER;
    case 'offline':
      return 'mobile.change.offline';
    default:
      return null;
  }
}

/**
 * The parent is still missing when the control is created, before the group adopts it, so reading
 * it unchecked would throw. An empty value is left to `required`. With 'abc' as the new password,
 * 'abd' gives { different: true } and 'abc' gives null.
 */
const repeatsPassword = ({ parent, value }: AbstractControl<string>) =>
  parent && value && value !== parent.get('newPassword')?.value ? { different: true } : null;
/**
 * A function, so that each field gets a control of its own. nonNullable keeps the type at string
 * and makes a reset return to the empty text.
 */
const password = () => new FormControl('', { nonNullable: true, validators: Validators.required });

/**
 * The button is disabled only while saving, not while the form is invalid, so that a submit can
 * reveal what is missing.
 */
@Component({
  selector: 'pxa-change-password',
  imports: [IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/settings" [pageTitle]="'mobile.common.changePassword' | transloco" />
    <ion-content class="ion-padding form-page">
      @if (errorKey(); as key) {
        <orvo-banner type="important" role="alert" inline isOpen>{{ key | transloco }}</orvo-banner>
      }
      <form nestedForm [formGroup]="form" [messages]="messages()" (ngSubmit)="changePassword()">
        <pxa-text-field
          type="password"
          autocomplete="current-password"
          required
          [control]="form.controls.currentPassword"
          [label]="'mobile.changePassword.currentPassword' | transloco"
        />
        <pxa-text-field
          type="password"
          autocomplete="new-password"
          required
          [control]="form.controls.newPassword"
          [label]="'mobile.changePassword.newPassword' | transloco"
        />
        <pxa-text-field
          type="password"
          autocomplete="new-password"
          required
          [control]="form.controls.verifyPassword"
          [label]="'mobile.changePassword.verifyPassword' | transloco"
        />
        <orvo-button type="submit" size="large" expand [disabled]="change.isSaving()">{{
          'mobile.common.changePassword' | transloco
        }}</orvo-button>
      </form>
    </ion-content>
  `,
  styles: `
    form {
      display: grid;
      gap: 20px;
    }
    orvo-banner {
      display: block;
      margin-block-end: var(--orvo_sys_space_l);
    }
  `,
})
export class ChangePasswordPage {
  private readonly passwords = inject(PasswordService);
  private readonly navigation = inject(NavigationService);
  private readonly texts = inject(ShownTexts);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly form = new FormGroup({
    currentPassword: password(),
    newPassword: password(),
    verifyPassword: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, repeatsPassword],
    }),
  });
  /**
   * The inner keys have to match the error keys of the validators: `required` is Angular's,
   * `different` comes from repeatsPassword.
   */
  protected readonly messages = computed((): FormMessages => {
    const required = this.texts.translate('pellix.Required');
    return {
      currentPassword: { required },
      newPassword: { required },
      verifyPassword: {
        required,
        different: this.texts.translate('mobile.changePassword.verifyPassword.errorMsg'),
      },
    };
  });
  /**
   * Holds a translation key and not a text; the template translates it, and null removes the
   * banner.
   */
  protected readonly errorKey = signal<string | null>(null);
  private readonly isOnPage = shownPage();
  /**
   * Stays true for the life of the page once an answer is lost, since no later outcome tells what
   * became of that try.
   */
  private mayBeChanged = false;
  protected readonly change = formChange({
    ended: (outcome) => {
      // Has to come before the key is chosen. A first refusal for the old password shows
      // INCORRECT; after an 'unanswered' outcome the same refusal shows NO_ANSWER.
      this.mayBeChanged ||= outcome.kind === 'unanswered';
      const key = errorInfoOf(outcome);
      // the old password isn't right any more once the lost try has changed it
      this.errorKey.set(key === INCORRECT && this.mayBeChanged ? NO_ANSWER : key);
      // The answer may come after the user has moved on, and going back then would pull them off
      // another page.
      if (outcome.kind === 'saved' && this.isOnPage()) this.navigation.back(SETTINGS_PAGE);
    },
  });

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.common.changePassword');
    const { newPassword, verifyPassword } = this.form.controls;
    // A control's validators don't run when a sibling changes. Without this, a repeated password
    // that once matched would stay valid after the new one was edited. It can't loop, as the
    // update emits nothing on newPassword.
    newPassword.valueChanges.subscribe(() => verifyPassword.updateValueAndValidity());
  }

  protected changePassword(): void {
    // Marking the controls makes fields the user never entered count as touched and dirty too.
    // Focus then goes to the first match in document order, or stays put if there is none.
    if (this.form.invalid) {
      this.form.markAllAsTouched();
      this.form.markAllAsDirty();
      this.host.querySelector<HTMLElement>('.invalid-item orvo-input')?.focus();
      return;
    }
    // getRawValue gives the full type with plain strings, where `value` would make each field
    // optional.
    const { currentPassword, newPassword } = this.form.getRawValue();
    const values = { currentPassword, newPassword };
    // Cleared before sending, so the banner of an earlier try doesn't stand there while the new
    // one runs.
    this.errorKey.set(null);
    this.change.run('Password', values, this.passwords.changeTo(values));
  }
}
