/*
 * Collects a company access code, typed or scanned, and turns it into a lookup request. Both ways
 * go through the form control and submit(), which cleans the text and dispatches
 * LoadTenantByAccessCode unless the text is blank or a lookup is running. The outcome comes back
 * through the store's loading and error selectors. errorKey combines these with two local signals
 * into the one message under the field. The scanner service and the explanations are imported only
 * when the user asks for them.
 */
import { ChangeDetectionStrategy, Component, Injector, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { OrvoAssistiveMessage } from '../../../ds/orvo-assistive-message';
import { OrvoButton } from '../../../ds/orvo-button';
import { OrvoInput } from '../../../ds/orvo-input';
import { OrvoInputContainer } from '../../../ds/orvo-input-container';
import { OrvoLabel } from '../../../ds/orvo-label';
import { OrvoProgressCircular } from '../../../ds/orvo-progress-circular';
import { showFailure } from '../../core/errors/toast.actions';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { runningInQuillon } from '../../core/session/session';
import { TextValueAccessor } from '../../elements/text-value-accessor';
import { LoadTenantByAccessCode, TenantLookupErrorType } from './tenant.actions';
import { selectTenantError, selectTenantLoading } from './tenant.selectors';

/**
 * As a Record over the enum, this doesn't compile when an error type has no message key.
 */
const MESSAGES: Readonly<Record<TenantLookupErrorType, string>> = {
  [TenantLookupErrorType.INVALID]: 'mobile.accessCodeEntry.invalidCode',
  [TenantLookupErrorType.OTHER]: 'mobile.accessCodeEntry.lookupFailed',
};

/** Asks for the company, once. */
@Component({
  selector: 'pxa-tenant-association',
  imports: [
    OrvoAssistiveMessage,
    OrvoButton,
    OrvoInput,
    OrvoInputContainer,
    OrvoLabel,
    OrvoProgressCircular,
    ReactiveFormsModule,
    TextValueAccessor,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form [formGroup]="form" (ngSubmit)="submit()">
      <orvo-input-container block>
        <orvo-label>{{ texts.label | transloco }}</orvo-label>
        <orvo-input
          formControlName="companyAccessCode"
          autocapitalize="none"
          autocomplete="off"
          autocorrect="off"
          required
          [ariaRequired]="true"
          [error]="!!errorKey()"
        />
        @if (isInHost) {
          <orvo-button
            slot="end"
            type="button"
            iconOnly
            parentIcon="qr-scanner"
            [parentIconAriaLabel]="'mobile.accessCodeEntry.scan' | transloco"
            (click)="scan()"
          />
        }
        @if (errorKey(); as key) {
          <orvo-assistive-message slot="message" type="error">{{ key | transloco }}</orvo-assistive-message>
        }
      </orvo-input-container>
      <orvo-button type="submit" size="large" expand [disabled]="isLoading()">
        @if (isLoading()) {
          <orvo-progress-circular size="small" indeterminate [description]="'mobile.common.loading' | transloco" />
        }
        {{ 'pellix.Continue' | transloco }}
      </orvo-button>
      <orvo-button emphasis="low" expand (click)="explain()">{{ texts.question | transloco }}</orvo-button>
    </form>
  `,
  styles: `
    form {
      display: flex;
      flex-direction: column;
      gap: var(--orvo_sys_space_m);
    }
  `,
})
export class TenantAssociationComponent {
  private readonly store = inject(Store);
  private readonly overlays = inject(OverlayOpener);
  private readonly injector = inject(Injector);
  protected readonly isInHost = inject(runningInQuillon);
  /**
   * Field initialisers run from top to bottom, so isInHost has to stay above this line.
   */
  protected readonly texts = this.isInHost
    ? { label: 'mobile.CompanyAccessCodeUrlLabel', question: 'mobile.faq.whatIsCompanyAccessCodeOrUrl' }
    : { label: 'pellix.CompanyAccessCodeLabel', question: 'mobile.accessCodeEntry.whatIsCompanyAccessCode' };
  private readonly error = this.store.selectSignal(selectTenantError);
  /**
   * Changes only on a submit, so an empty field that nobody has submitted yet shows no error.
   */
  private readonly isMissing = signal(false);

  protected readonly form = new FormGroup({ companyAccessCode: new FormControl('', { nonNullable: true }) });
  protected readonly isLoading = this.store.selectSignal(selectTenantLoading);
  /** What is said of the last code isn't said of the one that is being typed. */
  private readonly isTyping = signal(false);
  /**
   * The order decides which message wins. A blank submit dispatches nothing, so the store may
   * still hold the failure of an earlier code; isMissing is therefore asked first. The reducer
   * also keeps the old error while a new lookup runs, and the check of isLoading hides it until
   * then.
   */
  protected readonly errorKey = computed(() => {
    if (this.isTyping()) return null;
    if (this.isMissing()) return 'mobile.accessCodeEntry.codeRequired';
    const error = this.error();
    // comes anew with each answer, so that assistive technology says it each time
    return error && !this.isLoading() ? MESSAGES[error.errorType] : null;
  });

  constructor() {
    // This fires for setValue() in scan() as well as for typing. Without an argument,
    // takeUntilDestroyed() needs an injection context, which the constructor has.
    this.form.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => this.isTyping.set(true));
  }

  /**
   * Invisible characters go before the blanks at the ends: "abc", a blank and a zero-width space
   * become "abc", whereas trimming first would stop at the zero-width space and leave the blank.
   * The field itself keeps the text as entered.
   */
  protected submit(): void {
    // a pasted code often brings blanks along, and characters that nobody can see
    const companyAccessCode = this.form
      .getRawValue()
      .companyAccessCode.replace(/\p{Cf}/gu, '')
      .trim();
    this.isTyping.set(false);
    this.isMissing.set(companyAccessCode === '');
    // scan() comes here without the submit button, so the button's disabled state alone wouldn't
    // prevent a request during a running lookup.
    if (this.isMissing() || this.isLoading()) return;
    this.store.dispatch(LoadTenantByAccessCode({ payload: { companyAccessCode } }));
  }

  protected async scan(): Promise<void> {
    // A failed import, a device without a scanner and a failed scan all end in the same toast.
    try {
      const { QrCodeScanService } = await import('./qr-code-scan.service');
      // The class is known only after the import, and inject() can't be called after an await,
      // hence the stored injector.
      const { text } = await this.injector.get(QrCodeScanService).scan();
      // A scan without text leaves the form and its message as they were.
      if (!text) return;
      // Has to come before submit(), which reads the form. The change also sets isTyping at once,
      // and submit() resets it; in the opposite order the result would stay hidden.
      this.form.setValue({ companyAccessCode: text });
      this.submit();
    } catch {
      this.store.dispatch(showFailure('mobile.accessCodeEntry.scanFailed'));
    }
  }

  protected explain(): Promise<void> {
    // The opener gets a function, so the import is part of its work and only the explanation that
    // fits the surroundings is loaded.
    return this.overlays.openModal(async () => {
      if (this.isInHost) {
        const { CompanyAccessCodeOrUrlExplanationComponent } =
          await import('./company-access-code-or-url-explanation.component');
        return { component: CompanyAccessCodeOrUrlExplanationComponent };
      }
      const { CompanyAccessCodeExplanationComponent } = await import('./company-access-code-explanation.component');
      return { component: CompanyAccessCodeExplanationComponent };
    });
  }
}
