import { AsyncPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { Observable } from 'rxjs';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { MoreActions } from '../../ui-kit/popover/more-actions.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CurrencyChangeFieldComponent } from './currency-change-field.component';

/** What the employee would take home. */
@Component({
  selector: 'pxa-model-my-pay-header',
  imports: [AsyncPipe, CurrencyChangeFieldComponent, IonButton, IonCard, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (showHeadingAndButtons() && showTitle()) {
      <h2>{{ 'pellix.ModelMyPay' | transloco }}</h2>
    }
    <ion-card>
      <div class="pay" aria-live="polite">
        <h3>{{ 'mobile.pay.modelMyPay.myTakeHomePay' | transloco }}</h3>
        <strong data-automation="net-pay">{{ netPayAmount() | pxaMoney }}</strong>
        <pxa-currency-change-field data-automation="net-pay-change" [value]="netPayDiff()" />
      </div>
      <div class="actions">
        @if (showHeadingAndButtons()) {
          <div class="buttons">
            <ion-button
              class="calculate"
              shape="round"
              data-automation="calculate"
              [disabled]="isBusy()"
              (click)="calculateClick.emit()"
              >{{ 'pellix.Calculate' | transloco }}</ion-button
            >
            @if (actions()?.length) {
              <ion-button
                fill="clear"
                shape="round"
                data-automation="more-actions"
                [attr.aria-label]="'mobile.common.moreActions' | transloco"
                (click)="showActions($event)"
              >
                <orvo-icon name="ellipsis-vertical" aria-hidden="true" />
              </ion-button>
            }
          </div>
        }
        @if (showDetailButton$() | async) {
          <ion-button fill="clear" shape="round" data-automation="view-details" (click)="viewDetailClick.emit()">{{
            'pellix.ViewDetails' | transloco
          }}</ion-button>
        }
      </div>
    </ion-card>
  `,
  styles: `
    h2 {
      margin: var(--orvo_sys_space_s) var(--orvo_sys_page_side) 0;
      font: var(--orvo_sys_type_heading);
    }
    ion-card {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0 var(--orvo_sys_space_s);
      margin-block: var(--orvo_sys_space_s) 0;
      padding: var(--orvo_sys_space_m) var(--orvo_sys_space_l);
    }
    .pay {
      flex: 1;
    }
    /* beside the amount as long as one of them has room there; the first keeps its place when the other comes */
    .actions {
      display: flex;
      flex: 1 1 7rem;
      flex-flow: row-reverse wrap;
    }
    .actions:empty {
      display: none;
    }
    .buttons {
      display: flex;
    }
    .calculate {
      text-transform: uppercase;
    }
    h3 {
      margin: 0;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
    strong {
      margin-inline-end: var(--orvo_sys_space_s);
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
      font: var(--orvo_sys_type_figure);
      font-size: min(2rem, 11vw);
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class ModelMyPayHeaderComponent {
  private readonly more = inject(MoreActions);
  readonly actions = input<readonly PageAction[] | null>();
  readonly showHeadingAndButtons = input(false, { transform: booleanAttribute });
  /** A page whose header says the same doesn't need it. */
  readonly showTitle = input(true);
  /** An answer is on its way. */
  readonly isBusy = input(false);
  readonly netPayAmount = input<number | null>();
  readonly netPayDiff = input<number | null>();
  readonly showDetailButton$ = input<Observable<boolean> | null>(null);
  readonly calculateClick = output();
  readonly viewDetailClick = output();

  protected showActions(event: Event): void {
    void this.more.showActionsPopover(this.actions() ?? [], event);
  }
}
