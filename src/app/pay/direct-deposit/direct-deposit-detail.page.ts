import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { AuthManagementService } from '../../auth/reauthentication/auth-management.service';
import { PageTitleService } from '../../core/browser/page-title.service';
import { Changes } from '../../core/changes/changes.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AlertsService } from '../../core/overlays/alerts.service';
import { ShownTexts } from '../../core/text/shown-texts';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { StringMaskPipe } from '../../ui-kit/pipes/text.pipes';
import { ValueRow } from '../../ui-kit/value-rows/value-rows.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { DIRECT_DEPOSIT_LIST_PAGE } from '../pay.pages';
import { directDepositActions } from './direct-deposit.actions';
import { CHANGES_DIRECT_DEPOSIT, DIRECT_DEPOSIT_EMPLOYEE, DirectDeposit, isCanadian } from './direct-deposit.model';
import { AccountTypePipe, AllocationTypePipe, DirectDepositNamePipe } from './direct-deposit.pipes';
import {
  getActiveDirectDepositsForEmployee,
  getDirectDepositDetailError,
  getDirectDepositDetailLoading,
  getDirectDepositForEmployee,
} from './direct-deposit.state';

/** An account's share and its numbers. The account number shows its end only, until the user has signed in anew. */
@Component({
  selector: 'pxa-direct-deposit-detail-component',
  imports: [AllocationTypePipe, IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <section>
      <div class="head">
        <div>
          <span class="label">{{ 'mobile.pay.directDeposit.depositType' | transloco }}</span>
          <span class="share">{{ directDeposit().allocation | pxaAllocationType: activeDirectDepositsCount() }}</span>
        </div>
        <ng-content select="[editAmount]" />
      </div>
    </section>
    <section>
      <div class="head">
        <h2>{{ 'mobile.pay.directDeposit.accountDetails' | transloco }}</h2>
        <ng-content select="[editDetails]" />
      </div>
      <pxa-value-rows [rows]="rows()" />
      <ion-button fill="clear" shape="round" data-automation="toggle-account-number" (click)="toggle()">{{
        (maskAccountNumber()
          ? 'mobile.pay.directDeposit.showAccountNumber'
          : 'mobile.pay.directDeposit.hideAccountNumber'
        ) | transloco
      }}</ion-button>
    </section>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--orvo_sys_space_m);
      margin: var(--orvo_sys_space_m) var(--orvo_sys_page_side);
    }
    section {
      overflow: hidden;
      border-radius: var(--orvo_sys_radius_l);
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
    }
    .head {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: flex-end;
      min-height: 3.5rem;
      padding: var(--orvo_sys_space_s) var(--orvo_sys_space_s) 0 var(--orvo_sys_space_l);
    }
    .head > :first-child {
      flex: 1 1 min-content;
    }
    section:first-child .head {
      padding-bottom: var(--orvo_sys_space_s);
    }
    h2 {
      margin: 0;
      font: var(--orvo_sys_type_heading);
    }
    .label {
      display: block;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
    .share {
      font: var(--orvo_sys_type_heading);
      font-variant-numeric: tabular-nums;
    }
    section > ion-button {
      margin: 0 var(--orvo_sys_space_xs) var(--orvo_sys_space_s);
    }
  `,
})
export class DirectDepositDetailComponent {
  private readonly authentication = inject(AuthManagementService);
  private readonly texts = inject(ShownTexts);
  private readonly mask = new StringMaskPipe();
  private readonly accountType = new AccountTypePipe();

  readonly directDeposit = input.required<DirectDeposit>();
  readonly activeDirectDepositsCount = input.required<number>();
  readonly maskAccountNumber = signal(true);

  protected readonly rows = computed((): readonly ValueRow[] => {
    const deposit = this.directDeposit();
    const row = (label: string, value: string | undefined): ValueRow => ({
      label: this.texts.translate(label),
      value: value ?? '',
    });
    const bank = isCanadian(deposit.countryCode)
      ? [
          row('pellix.BranchNumber', deposit.routingNumber),
          row('pellix.BankingInstitutionNumber', deposit.institutionNumber),
        ]
      : [row('pellix.RoutingNumber', deposit.routingNumber)];
    const number = deposit.accountNumber;
    return [
      ...(deposit.active ? [] : [row('pellix.Status', this.texts.translate('pellix.Inactive'))]),
      row('pellix.AccountType', this.texts.translate(this.accountType.transform(deposit.accountType))),
      ...bank,
      row('pellix.AccountNumber', this.maskAccountNumber() ? this.mask.transform(number, 0, 4) : number),
    ];
  });

  protected toggle(): void {
    if (this.maskAccountNumber()) this.authentication.performHighRiskTask(() => this.maskAccountNumber.set(false));
    else this.maskAccountNumber.set(true);
  }
}

@Component({
  selector: 'pxa-direct-deposit-detail-page',
  imports: [DirectDepositDetailComponent, IonButton, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/pay/direct-deposit" [pageTitle]="name()" [actions]="actions()" />
    <ion-content class="lum-list">
      <pxa-infinite-list
        lblErrorToken="mobile.common.error.somethingWentWrong"
        lblEmptyToken="mobile.common.error.somethingWentWrong"
        [items]="account()"
        [loading]="loading()"
        [error]="error()"
        [actions]="errorActions"
        (refreshData)="refresh()"
      >
        @if (account(); as deposit) {
          <pxa-direct-deposit-detail-component
            [directDeposit]="deposit"
            [activeDirectDepositsCount]="activeDirectDepositsCount()"
          >
            <ng-container ngProjectAs="[editAmount]">
              <ion-button
                *pxaRequiredFlags="edit"
                fill="clear"
                data-automation="edit-amount"
                [attr.aria-label]="'mobile.pay.directDeposit.editAmount' | transloco"
                (click)="editDirectDepositAmount()"
                >{{ 'pellix.Edit' | transloco }}</ion-button
              >
            </ng-container>
            <ng-container ngProjectAs="[editDetails]">
              <ion-button
                *pxaRequiredFlags="edit"
                fill="clear"
                data-automation="edit-details"
                [attr.aria-label]="'mobile.pay.directDeposit.editAccountDetails' | transloco"
                (click)="editAccountDetails()"
                >{{ 'pellix.Edit' | transloco }}</ion-button
              >
            </ng-container>
          </pxa-direct-deposit-detail-component>
        }
      </pxa-infinite-list>
    </ion-content>
  `,
})
export class DirectDepositDetailPage {
  private readonly store = inject(Store);
  private readonly alerts = inject(AlertsService);
  private readonly names = inject(DirectDepositNamePipe);
  private readonly texts = inject(ShownTexts);
  private readonly params = inject(ActivatedRoute).snapshot.paramMap;
  private readonly key = {
    companyId: this.params.get('companyId') ?? '',
    sequence: Number(this.params.get('sequence')),
  };
  private readonly id = { employeeId: DIRECT_DEPOSIT_EMPLOYEE, ...this.key };

  protected readonly edit = flag.CORE_MYSELF_PAY_DIRECT_DEPOSIT_CREATE;
  protected readonly account = this.store.selectSignal(getDirectDepositForEmployee(this.id));
  protected readonly loading = this.store.selectSignal(getDirectDepositDetailLoading(this.key));
  protected readonly error = this.store.selectSignal(getDirectDepositDetailError(this.key));
  private readonly isChanging = inject(Changes).isRunning(CHANGES_DIRECT_DEPOSIT);
  private readonly groups = this.store.selectSignal(getActiveDirectDepositsForEmployee(this.id));
  /** Of the account's own company: they share what is left. */
  protected readonly activeDirectDepositsCount = computed(
    () => this.groups().find(({ companyId }) => companyId === this.key.companyId)?.directDeposits.length ?? 0,
  );
  protected readonly name = computed(
    () => this.names.transform(this.account(), true) || this.texts.translate('pellix.DirectDeposit'),
  );

  private readonly mayEdit = toSignal(inject(FeatureFlagsService).isOn(this.edit));
  protected readonly actions = computed((): readonly PageAction[] => {
    const account = this.account();
    if (!account || !this.mayEdit()) return [];
    const payload = { directDeposit: account };
    const disabled = this.isChanging();
    const turn: PageAction = account.active
      ? {
          label: { translationKey: 'mobile.pay.directDeposit.inactivate' },
          disabled,
          handler: () =>
            this.ifSure('inactivate', () =>
              this.store.dispatch(directDepositActions.inactivateDirectDeposit({ payload })),
            ),
        }
      : {
          label: { translationKey: 'mobile.pay.directDeposit.activate' },
          disabled,
          handler: () =>
            this.store.dispatch(
              directDepositActions.presentEditAmountForm({ payload: { ...this.key, activate: true } }),
            ),
        };
    const remove: PageAction = {
      label: { translationKey: 'pellix.Delete' },
      isDestructive: true,
      disabled,
      handler: () =>
        this.ifSure('delete', () => this.store.dispatch(directDepositActions.deleteDirectDeposit({ payload }))),
    };
    return [turn, remove];
  });
  protected readonly errorActions: readonly PageAction[];

  constructor() {
    const [title, navigation] = [inject(PageTitleService), inject(NavigationService)];
    effect(() => title.setTitle(this.name()));
    this.errorActions = [
      { label: { translationKey: 'mobile.common.tryAgain' }, handler: () => this.refresh() },
      {
        label: { translationKey: 'mobile.common.goBack' },
        handler: () => navigation.back(DIRECT_DEPOSIT_LIST_PAGE),
      },
    ];
  }

  protected refresh(): void {
    this.store.dispatch(directDepositActions.loadDirectDeposit({ payload: this.key }));
  }
  protected editDirectDepositAmount(): void {
    this.store.dispatch(directDepositActions.presentEditAmountForm({ payload: this.key }));
  }
  protected editAccountDetails(): void {
    this.store.dispatch(directDepositActions.presentEditDetailForm({ payload: this.key }));
  }

  private ifSure(what: 'inactivate' | 'delete', change: () => void): void {
    const confirm = what === 'delete' ? 'pellix.Delete' : 'mobile.pay.directDeposit.inactivate';
    void this.alerts
      .ask(
        { message: `mobile.pay.directDeposit.${what}.question`, values: { name: this.name() } },
        { cancel: 'pellix.Cancel', confirm, isDestructive: what === 'delete' },
      )
      .then((isSure) => {
        if (isSure && !this.isChanging()) change();
      });
  }
}
