/*
 * Lays out a sample hub page from constants: a carousel of pay statements above two lists in
 * cards. Optional fields steer the template: a statement without an insight gets no card footer,
 * and a row without an amount gets no third label. A refresh fetches nothing and only lets some
 * time pass before it ends the refresher's busy state.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RefresherEvent } from '../../../ui-kit/hub/hub.component';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

/**
 * In milliseconds.
 */
const REFRESH_TIME = 1_000;

/**
 * The amount is the same for all statements. Without a second argument the insight is undefined,
 * so payStatement('May 29') gives a card with a header only.
 */
const payStatement = (date: string, insight?: string) => ({ date, amount: '$2493.12', insight });

/**
 * The slide for the next pay date is written out in the template and isn't part of payStatements,
 * so it stays first whatever that list holds.
 */
@Component({
  selector: 'pxa-hub-page',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-nav-header pageTitle="Hub Page Example" defaultHref="/playground/recipes" />
    <pxa-hub (doRefresh)="refresh($event)">
      <orvo-grid-container>
        <orvo-grid>
          <div class="orvo-col-lg-12 orvo-col-md-8 orvo-col-sm-4">
            <h2>Pay Statements</h2>
            <orvo-carousel>
              <orvo-slide>
                <orvo-card nonActionable><orvo-card-header cardTitle="June 19" subtitle="Next Pay Date" /></orvo-card>
              </orvo-slide>
              @for (statement of payStatements; track statement.date) {
                <orvo-slide>
                  <orvo-card nonActionable>
                    <orvo-card-header [cardTitle]="statement.amount" [subtitle]="statement.date" />
                    @if (statement.insight; as insight) {
                      <orvo-card-footer>
                        <orvo-button slot="left" size="small" emphasis="low">{{ insight }}</orvo-button>
                        <orvo-button slot="right" iconOnly emphasis="low" [attr.aria-label]="'About ' + insight">
                          <orvo-icon slot="icon-only" name="info" />
                        </orvo-button>
                      </orvo-card-footer>
                    }
                  </orvo-card>
                </orvo-slide>
              }
            </orvo-carousel>
          </div>
        </orvo-grid>
        <orvo-grid noTopPadding wrap="wrap">
          @for (list of lists; track list.title) {
            <div class="orvo-col-lg-12 orvo-col-md-4 orvo-col-sm-4">
              <h2>{{ list.title }}</h2>
              <orvo-card nonActionable>
                <orvo-list noNegativeMargin noTopPadding noBottomPadding>
                  @for (row of list.rows; track row.name) {
                    <orvo-list-item>
                      <orvo-label type="primary">{{ row.name }}</orvo-label>
                      <orvo-label type="secondary">{{ row.description }}</orvo-label>
                      @if (row.amount; as amount) {
                        <orvo-label type="tertiary">{{ amount }}</orvo-label>
                      }
                    </orvo-list-item>
                  }
                </orvo-list>
                <orvo-card-footer>
                  <orvo-button slot="left" size="medium" emphasis="low">View All</orvo-button>
                </orvo-card-footer>
              </orvo-card>
            </div>
          }
        </orvo-grid>
      </orvo-grid-container>
    </pxa-hub>
  `,
})
export class HubExamplePage {
  /**
   * Newest first, and the carousel keeps this order. The loop tracks by date, so each date may
   * occur only once.
   */
  protected readonly payStatements = [
    payStatement('June 12', '1 Pay Insight'),
    payStatement('May 29'),
    payStatement('May 15', '3 Pay Insights'),
    payStatement('May 1', '1 Pay Insight'),
    payStatement('April 17'),
    payStatement('April 3'),
    payStatement('March 12', '2 Pay Insights'),
  ];
  /**
   * The texts fit the pay of $2493.12 by hand, not by calculation: 10% is about $249, and after a
   * further $200 about $2044 remain. Whoever changes the amount in payStatement has to change them
   * too.
   */
  private readonly directDeposits = [
    { name: 'Rainy day', description: 'Harbor Bank ***4471', amount: '10% (about $249)' },
    { name: 'Vacation', description: 'Harbor Bank ***9032', amount: '$200' },
    { name: 'Everyday', description: 'Lakeside Credit Union ***1186', amount: 'Remainder (about $2044)' },
  ];
  /**
   * These rows have no amount. Two of them share a description, which the loop allows because it
   * tracks by name.
   */
  private readonly taxes = [
    { name: 'W2 (Federal)', description: '2017 Form W-2 Wage & Tax Statement' },
    { name: 'W4 (Federal)', description: "2017 Employee's Withholding Allowance Certificate" },
    { name: 'NJ-W4 (State)', description: "2017 Employee's Withholding Allowance Certificate" },
  ];
  /**
   * The type is written out so that the template can read amount from the rows of both lists,
   * although the tax rows lack it. The field has to stand below directDeposits and taxes: class
   * fields are set in the order of their declaration, and further up both would still be
   * undefined.
   */
  protected readonly lists: readonly {
    readonly title: string;
    readonly rows: readonly { readonly name: string; readonly description: string; readonly amount?: string }[];
  }[] = [
    { title: 'Direct Deposit', rows: this.directDeposits },
    { title: 'Taxes', rows: this.taxes },
  ];

  /**
   * Takes only the target out of the event, since the refresher itself is what has to be told that
   * the wait is over.
   */
  protected refresh({ target }: RefresherEvent): void {
    setTimeout(() => void target.complete(), REFRESH_TIME);
  }
}
