import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { AlertsService } from '../../core/overlays/alerts.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { DirectDeposit, DirectDepositKey, DirectDepositsByCompany } from './direct-deposit.model';
import { AllocationTypePipe, DirectDepositNamePipe } from './direct-deposit.pipes';

/** What an account is called, and what it gets of each pay. */
@Component({
  selector: 'pxa-direct-deposit-list-item',
  imports: [AllocationTypePipe, DirectDepositNamePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <span class="name">{{ directDeposit() | pxaDirectDepositNamePipe: true }}</span>
    <span class="share">{{ directDeposit().allocation | pxaAllocationType: numberOfDirectDeposits() }}</span>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      column-gap: var(--orvo_sys_space_l);
      width: 100%;
    }
    .name {
      font-weight: 500;
    }
    .share {
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class DirectDepositListItemComponent {
  readonly directDeposit = input.required<DirectDeposit>();
  readonly numberOfDirectDeposits = input.required<number>();
}

/** One company's accounts. */
@Component({
  selector: 'pxa-direct-deposit-list',
  imports: [DirectDepositListItemComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul pxaRows>
      @for (deposit of directDepositsByCompany().directDeposits; track deposit.sequence) {
        <li [class.with-info]="deposit.active && deposit.inPrenote">
          <button pxaRow type="button" (click)="clickDirectDeposit(deposit)">
            <pxa-direct-deposit-list-item [directDeposit]="deposit" [numberOfDirectDeposits]="count()" />
          </button>
          @if (deposit.active && deposit.inPrenote) {
            <button
              type="button"
              class="info"
              [attr.aria-label]="'mobile.pay.directDeposit.prenoteInfoIconAria' | transloco"
              (click)="showPrenoteInformation()"
            >
              <orvo-icon name="information-circle-outline" aria-hidden="true" />
            </button>
          }
        </li>
      }
    </ul>
  `,
  styles: `
    .with-info {
      position: relative;
    }
    /* it stands before the sign that the row opens a page */
    .with-info pxa-direct-deposit-list-item {
      padding-inline-end: var(--orvo_sys_touch_target);
      box-sizing: border-box;
    }
    .info {
      position: absolute;
      inset-block: 0;
      inset-inline-end: var(--orvo_sys_space_xxl);
      width: var(--orvo_sys_touch_target);
      border: 0;
      background: none;
      font-size: 1.5rem;
    }
  `,
})
export class DirectDepositListComponent {
  private readonly alerts = inject(AlertsService);
  readonly directDepositsByCompany = input.required<DirectDepositsByCompany>();
  readonly directDepositClicked = output<DirectDepositKey>();

  protected readonly count = computed(() => {
    const { numberOfDirectDeposits, directDeposits } = this.directDepositsByCompany();
    return numberOfDirectDeposits ?? directDeposits.length;
  });

  protected clickDirectDeposit({ companyId, sequence }: DirectDeposit): void {
    this.directDepositClicked.emit({ companyId, sequence });
  }

  protected showPrenoteInformation(): void {
    void this.alerts.tell({ message: 'mobile.pay.directDeposit.prenoteMessage' });
  }
}
