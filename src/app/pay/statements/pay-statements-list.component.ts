import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';
import { NavigationService } from '../../core/navigation/navigation.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PAY_STATEMENT_DETAILS_PAGE } from '../pay.pages';
import { payActions } from './pay-statements.actions';
import { PayStatement } from './pay-statements.model';
import {
  getPayStatementsError,
  getPayStatementsGroupedByYear,
  getPayStatementsHasMore,
  getPayStatementsLoading,
} from './pay-statements.selectors';
import { StatementLineComponent } from './statement-line.component';

/** All statements, a card for each year. */
@Component({
  selector: 'pay-statements-list',
  imports: [StatementLineComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './pay-statements-list.component.html',
  styleUrl: './pay-statements-list.component.scss',
})
export class PayStatementsListComponent {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);

  protected readonly years = this.store.selectSignal(getPayStatementsGroupedByYear);
  protected readonly isLoading = this.store.selectSignal(getPayStatementsLoading);
  protected readonly hasMore = this.store.selectSignal(getPayStatementsHasMore);
  protected readonly error = this.store.selectSignal(getPayStatementsError);
  protected readonly hasSeveralCompanies = toSignal(inject(CompanyDataFacade).getMyselfMulticompanyStatus());

  protected loadMoreStatements(): void {
    // between two frames: asking inside the scroll event holds the next one up
    setTimeout(() => this.store.dispatch(payActions.loadMorePayStatements()));
  }

  protected refreshStatements(): void {
    this.store.dispatch(payActions.refreshPayStatements());
  }

  protected reloadStatements(): void {
    this.store.dispatch(payActions.loadPayStatements());
  }

  protected gotoStatement({ coid, payId }: PayStatement): void {
    this.navigation.forward(PAY_STATEMENT_DETAILS_PAGE, { params: { coid, id: payId } });
  }
}
