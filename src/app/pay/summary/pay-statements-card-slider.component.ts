/*
 * Shows the newest pay statements as cards, or a spinner, an empty text or nothing in their place,
 * and leads to one statement, to the full list or to the pay model page. `isWaiting` tells whether
 * something is still to come, `cardsStand` remembers that cards were ready once, and `isLoading`
 * joins the two. The heading's action is undefined until the access check and the page check both
 * say yes at the same time. The statements are only read from the store here, not requested.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, linkedSignal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { combineLatest, filter, map, take } from 'rxjs';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PagesService } from '../../core/pages/pages.service';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { ModelMyPayAccessService } from '../model-my-pay/model-my-pay-access.service';
import { MODEL_MY_PAY_PAGE, PAY_STATEMENTS_PAGE, PAY_STATEMENT_DETAILS_PAGE } from '../pay.pages';
import { PayStatement } from '../statements/pay-statements.model';
import {
  getPaySummary,
  getPaySummaryLoading,
  getSummaryDetailsAwaited,
  getSummaryStatements,
} from '../statements/pay-statements.selectors';
import { GenericPayCardSliderComponent } from './generic-pay-card-slider.component';

/**
 * In milliseconds: after twenty seconds the cards are shown without the awaited details.
 */
const DETAILS_WITHIN = 20_000;

/** The newest statements, and the way to all others. */
@Component({
  selector: 'pay-statements-card-slider',
  imports: [GenericPayCardSliderComponent, IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isShown()) {
      <pxa-section>
        <pxa-section-heading [label]="'pellix.PayStatements' | transloco" [actions]="actions()" />
        @if (isLoading()) {
          <pxa-list-spinner wrapInCard />
        } @else if (statements().length > 0) {
          <pxa-generic-pay-card-slider [statements]="statements()" (payStatementClicked)="open($event)" />
          <div class="all">
            <ion-button
              fill="clear"
              shape="round"
              color="secondary"
              [attr.aria-label]="'mobile.pay.viewAllPayStatements.a11y' | transloco"
              (click)="viewAll()"
              >{{ 'pellix.ViewAll' | transloco }}</ion-button
            >
          </div>
        } @else {
          <pxa-list-placeholder kind="empty">{{ 'mobile.pay.summary.noPayHistory' | transloco }}</pxa-list-placeholder>
        }
      </pxa-section>
    }
  `,
  styles: `
    .all {
      display: flex;
      justify-content: center;
    }
  `,
})
export class PayStatementsCardSliderComponent {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly summary = this.store.selectSignal(getPaySummary);
  private readonly isSummaryLoading = this.store.selectSignal(getPaySummaryLoading);
  private readonly areDetailsAwaited = this.store.selectSignal(getSummaryDetailsAwaited);

  protected readonly statements = this.store.selectSignal(getSummaryStatements);
  /** The cards wait for their notes, so that nothing moves under a finger; not for those of a server that hangs. */
  private readonly hasWaitedForDetails = signal(false);
  /**
   * There are two reasons to wait: a first load, with no summary yet, or details that are still
   * awaited within the time limit. A reload over an existing summary is no reason by itself. With
   * a summary there and details awaited, this is true after 5 seconds and false after 20.
   */
  private readonly isWaiting = computed(
    () => (this.isSummaryLoading() && !this.summary()) || (this.areDetailsAwaited() && !this.hasWaitedForDetails()),
  );
  /** Cards that stand stay, whatever a refresh brings. */
  private readonly cardsStand = linkedSignal<boolean, boolean>({
    // A plain computed couldn't remember its own last value, which is what keeps the cards in
    // place.
    source: () => !this.isWaiting() && this.statements().length > 0,
    // On the first run there is no `before`, so only cards that are ready count. Later, a refresh
    // that makes `stand` false again meets an earlier true, and the result stays true for as long
    // as the component lives.
    computation: (stand, before) => stand || !!before?.value,
  });
  /**
   * The spinner can only come before the first cards. If a refresh empties the list after that,
   * the empty text is shown instead.
   */
  protected readonly isLoading = computed(() => !this.cardsStand() && this.isWaiting());
  /** After a failure the chart above tells that pay couldn't be loaded. */
  protected readonly isShown = computed(
    () => this.isSummaryLoading() || this.summary() !== null || this.statements().length > 0,
  );

  /** Once offered, the action stays. */
  protected readonly actions = toSignal(
    combineLatest([
      inject(ModelMyPayAccessService).canViewModelMyPay(),
      inject(PagesService).isPageEnabled(MODEL_MY_PAY_PAGE),
    ]).pipe(
      filter((answers) => answers.every(Boolean)),
      take(1),
      map((): readonly PageAction[] => [
        {
          label: { translationKey: 'pellix.ModelMyPay' },
          isPrimary: true,
          handler: () => this.navigation.forward(MODEL_MY_PAY_PAGE),
        },
      ]),
    ),
  );

  constructor() {
    // Runs again whenever `areDetailsAwaited` changes. The time limit is never reset once it has
    // passed, so later waits for details no longer hold the cards back.
    effect((onCleanup) => {
      if (!this.areDetailsAwaited()) return;
      const wait = setTimeout(() => this.hasWaitedForDetails.set(true), DETAILS_WITHIN);
      // Details that arrive in time stop the timer, and so does leaving the page; otherwise an old
      // timer could cut a later wait short.
      onCleanup(() => clearTimeout(wait));
    });
  }

  /**
   * The details page takes the `payId` under the name `id`, together with the `coid`.
   */
  protected open({ coid, payId }: PayStatement): void {
    this.navigation.forward(PAY_STATEMENT_DETAILS_PAGE, { params: { coid, id: payId } });
  }

  protected viewAll(): void {
    this.navigation.forward(PAY_STATEMENTS_PAGE);
  }
}
