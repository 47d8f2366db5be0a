import { Injectable, Pipe, PipeTransform, inject } from '@angular/core';
import { formatMoney } from '../../core/numbers/money';
import { formatPercent } from '../../core/numbers/number-formatter';
import { shiftPoint } from '../../core/numbers/rounding';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { StringMaskPipe } from '../../ui-kit/pipes/text.pipes';
import {
  Allocation,
  DirectDeposit,
  DirectDepositAccountType,
  DirectDepositAllocationType,
  isCanadian,
} from './direct-deposit.model';

const ACCOUNT_TYPES: Readonly<Record<string, string>> = {
  [DirectDepositAccountType.Checking]: 'mobile.pay.checking',
  [DirectDepositAccountType.Savings]: 'mobile.pay.savings',
  [DirectDepositAccountType.DebitCard]: 'mobile.pay.directDeposit.debitCard',
};

/** The key of an account type's name. */
@Pipe({ name: 'pxaAccountType' })
export class AccountTypePipe implements PipeTransform {
  transform(accountType: string): string {
    return ACCOUNT_TYPES[accountType] ?? accountType;
  }
}

/** What an account gets of each pay. `count` accounts share what is left. */
@Pipe({ name: 'pxaAllocationType', pure: false })
export class AllocationTypePipe implements PipeTransform {
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();

  transform(allocation: Allocation | null | undefined, count: number): string {
    const value = allocation?.value ?? 0;
    switch (allocation?.type) {
      case DirectDepositAllocationType.AvailableAmount:
        return this.texts.translate(`mobile.pay.directDeposit.${count === 1 ? 'entireAmount' : 'remainingAmount'}`);
      case DirectDepositAllocationType.DollarAmount:
        return formatMoney(value, this.language());
      case DirectDepositAllocationType.Percent:
        return formatPercent(shiftPoint(value, -2), this.language());
      default:
        return '';
    }
  }
}

/** How an account is called: by its nickname where that is allowed, else by its bank or kind and the end of its number. */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'pxaDirectDepositNamePipe', pure: false })
export class DirectDepositNamePipe implements PipeTransform {
  private readonly texts = inject(ShownTexts);
  private readonly mask = new StringMaskPipe();
  private readonly accountType = new AccountTypePipe();

  transform(directDeposit: DirectDeposit | null | undefined, withNickname = false): string {
    if (!directDeposit) return '';
    return isCanadian(directDeposit.countryCode)
      ? this.transformCanadaDirectDeposit(directDeposit, withNickname)
      : this.transformUSADirectDeposit(directDeposit, withNickname);
  }

  transformUSADirectDeposit(directDeposit: DirectDeposit, withNickname = false): string {
    return this.nameOf(directDeposit, withNickname, this.accountType.transform(directDeposit.accountType));
  }

  transformCanadaDirectDeposit(directDeposit: DirectDeposit, withNickname = false): string {
    return this.nameOf(directDeposit, withNickname, 'pellix.Account');
  }

  private nameOf({ nickname, bankName, accountNumber }: DirectDeposit, withNickname: boolean, kind: string): string {
    if (withNickname && nickname) return nickname;
    return `${bankName || this.texts.translate(kind)} ${this.mask.transform(accountNumber, 0, 4)}`;
  }
}

const OWN_NAMES = ['pellix.FlatAmount', 'pellix.Percent'];
/** The name of what is left: all of it, where there is no other account. */
@Pipe({ name: 'pxaEntireRemainingNamePipe' })
export class EntireRemainingNamePipe implements PipeTransform {
  transform(key: string, others: readonly unknown[] | null | undefined): string {
    if (OWN_NAMES.includes(key)) return key;
    return `mobile.pay.directDeposit.${others?.length ? 'remainingAmount' : 'entireAmount'}`;
  }
}
