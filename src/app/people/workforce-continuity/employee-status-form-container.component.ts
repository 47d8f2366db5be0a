import { ChangeDetectionStrategy, Component, DestroyRef, inject, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, switchMap, take } from 'rxjs';
import { AppStoreService } from '../../core/browser/app-store.service';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { GENERIC_ERROR_KEY } from '../../core/errors/error-messages';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AnalyticsAgentService } from '../../platform';
import { BannerData } from '../../ui-kit/banner/banner.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { EmployeeStatusFormComponent } from './employee-status-form.component';
import { EmployeeStatusFormService } from './employee-status-form.service';
import { WorkforceContinuityApiService } from './workforce-continuity-api.service';
import { CheckInEvent, EmployeeStatusForm, EmployeeStatusFormResponse } from './workforce-continuity.model';

const UPGRADE_KEY = 'mobile.people.safety.appUpgrade';
const UPGRADE_PROBLEM = '/error.people/workforce-continuity-api/client.prereq.upgradeAppVersion';

/** The server asks things that only a newer app can show. Where the description of its problems lies doesn't matter. */
function asksForNewerApp(error: unknown): boolean {
  const { status, type } = (error ?? {}) as { status?: number; type?: string };
  return status === 409 && URL.canParse(type ?? '') && new URL(type!).pathname === UPGRADE_PROBLEM;
}

const failure = (id: string): BannerData => ({ mode: 'error', messageTranslations: [{ id }] });

/** The signed-in employee's check-in: loads it, and reports what came of the answers. */
@Component({
  selector: 'pelx-employee-status-form-container',
  imports: [EmployeeStatusFormComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isLoading()) {
      <pxa-list-spinner rows="4" />
    }
    <pxa-banner [data]="bannerData()" />
    @if (errorCode(); as code) {
      <div class="actions">
        @if (code === upgradeKey) {
          <orvo-button (click)="navigateToApp()">{{ 'mobile.common.updateZaveRuvoz' | transloco }}</orvo-button>
          <orvo-button emphasis="low" (click)="navigateToHomePage()">{{
            'mobile.common.close' | transloco
          }}</orvo-button>
        } @else {
          <orvo-button emphasis="low" (click)="load()">{{ 'mobile.common.tryAgain' | transloco }}</orvo-button>
        }
      </div>
    }
    @if (isClosed()) {
      <orvo-banner>{{ 'mobile.people.wfc.invalidForm' | transloco }}</orvo-banner>
    } @else if (form(); as structure) {
      <pelx-employee-status-form
        [consentInfos]="structure.consents"
        [formData]="structure.formData"
        [consentError$]="consentError$"
        [isSending]="isSending()"
        (consent)="onConsent($event)"
        (submit)="onSubmit(structure.formData)"
      />
    }
  `,
  styles: `
    .actions {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      gap: var(--orvo_sys_space_s);
    }
  `,
})
export class EmployeeStatusFormContainerComponent {
  private readonly forms = inject(EmployeeStatusFormService);
  private readonly api = inject(WorkforceContinuityApiService);
  private readonly myself = inject(MyselfDataService);
  private readonly analytics = inject(AnalyticsAgentService);
  private readonly stores = inject(AppStoreService);
  private readonly navigation = inject(NavigationService);
  private readonly destroyRef = inject(DestroyRef);

  readonly formSubmitSuccess = output<EmployeeStatusFormResponse>();

  protected readonly upgradeKey = UPGRADE_KEY;
  protected readonly isLoading = signal(true);
  protected readonly isClosed = signal(false);
  protected readonly isSending = signal(false);
  protected readonly bannerData = signal<BannerData | null>(null);
  protected readonly errorCode = signal<string | null>(null);
  protected readonly form = signal<EmployeeStatusForm | null>(null);
  /** True after a failed consent, false after one that was taken. */
  protected readonly consentError$ = new Subject<boolean>();

  constructor() {
    this.load();
  }

  protected load(): void {
    this.isLoading.set(true);
    this.errorCode.set(null);
    this.bannerData.set(null);
    this.forms
      .getFormStructureMyself$()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (form) => {
          this.isLoading.set(false);
          this.isClosed.set(form.formData.length === 0);
          this.form.set(form);
        },
        error: (error: unknown) => {
          const key = asksForNewerApp(error) ? UPGRADE_KEY : GENERIC_ERROR_KEY;
          this.isLoading.set(false);
          this.bannerData.set(failure(key));
          this.errorCode.set(key);
          this.form.set(null);
        },
      });
  }

  protected onConsent(consent: readonly string[]): void {
    this.myself
      .getMyId()
      .pipe(
        take(1),
        switchMap((id) => this.api.submitEmployeeConsent(id, consent)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: () => {
          this.bannerData.set(null);
          this.consentError$.next(false);
        },
        error: () => {
          this.bannerData.set(failure(GENERIC_ERROR_KEY));
          this.consentError$.next(true);
        },
      });
  }

  protected onSubmit(formData: EmployeeStatusForm['formData']): void {
    const form = this.form();
    // a second tap sends nothing
    if (!form || this.isSending()) return;
    this.isSending.set(true);
    this.analytics.track(CheckInEvent.SUBMIT);
    this.forms
      .submitForm(form.matchingChecks, formData)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (response) => this.formSubmitSuccess.emit(response),
        // the toast has told of it
        error: () => this.isSending.set(false),
      });
  }

  protected navigateToApp(): void {
    void this.stores.launchPellixAppPageOnAppMarket();
  }

  protected navigateToHomePage(): void {
    this.navigation.home();
  }
}
