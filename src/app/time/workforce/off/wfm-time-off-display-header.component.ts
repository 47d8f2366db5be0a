import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { ChoiceSheet } from '../../../core/overlays/choice-sheet.service';
import { OpenQuestion } from '../../../core/overlays/open-question';
import { ShownTexts } from '../../../core/text/shown-texts';
import { OrvoIcon } from '../../../../ds/orvo-icon';
import { OrvoProgressCircular } from '../../../../ds/orvo-progress-circular';
import { ListPlaceholderComponent } from '../../../ui-kit/list/list-placeholder.component';
import { AmountText } from './amounts';
import { RefreshWfmBalances, getWfmBalancesError, getWfmBalancesForLoadedDate } from './balances.state';
import { WfmTimeOffForm, editRight } from './time-off-form.service';
import { WfmBalance, WfmBalanceType, amountOf, shownTypes } from './toa.model';
import { wfmSubject } from './wfm-subject';

/** What is left of one kind of time off, and the way to ask for some. */
@Component({
  selector: 'wfm-time-off-display-header',
  imports: [IonButton, ListPlaceholderComponent, OrvoIcon, OrvoProgressCircular, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.loading]': '!error() && !balances()' },
  template: `
    @if (error(); as failure) {
      <pxa-list-placeholder showRetry [error]="failure" (retry)="reloadData()">{{
        'mobile.time.timeoff.error.loadPolicies' | transloco
      }}</pxa-list-placeholder>
    } @else if (!balances()) {
      <div class="balance">
        @if (!question.isAsked()) {
          <orvo-progress-circular size="small" />
        }
      </div>
    } @else {
      @if (selectedBalance(); as balance) {
        @if (primaryType(); as type) {
          <button
            type="button"
            class="balance"
            data-automation="balance"
            aria-haspopup="dialog"
            (click)="selectPolicy()"
          >
            <span class="policy">{{ balance.policy.name }} <orvo-icon name="chevron-down" aria-hidden="true" /></span>
            <span class="figure">
              @for (pair of amount(); track $index) {
                <span>
                  @for (part of pair; track $index) {
                    @if (part.isUnit) {
                      <small>{{ part.text }}</small>
                    } @else {
                      {{ part.text }}
                    }
                  }
                </span>
                {{ ' ' }}
              }
            </span>
            <span>{{ typeLabel() }}</span>
          </button>
        }
      } @else {
        <p class="balance">{{ 'wfm.toa.page.dashboard.balanceWidget.empty' | transloco }}</p>
      }
      @if (editFor()) {
        <ion-button expand="block" shape="round" data-automation="request-time-off" (click)="goToRequestTimeOff()">{{
          'pellix.RequestTimeOff' | transloco
        }}</ion-button>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--orvo_sys_space_m);
      padding: var(--orvo_sys_space_xl) var(--orvo_sys_space_l) var(--orvo_sys_space_m);
    }
    /* the request's button comes with the balance: nothing below moves then */
    :host(.loading) {
      box-sizing: border-box;
      min-height: 12.75rem;
    }
    .balance {
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      gap: var(--orvo_sys_space_xs);
      min-height: 6.5rem;
      margin: 0;
      padding: 0 var(--orvo_sys_space_m);
      border: 0;
      background: none;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
      text-align: center;
    }
    .policy {
      display: inline-flex;
      align-items: center;
      gap: var(--orvo_sys_space_xs);
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
      font: var(--orvo_sys_type_row);
    }
    .figure {
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
      font: var(--orvo_sys_type_figure);
      font-variant-numeric: tabular-nums;
    }
    .figure > span {
      display: inline-block;
      white-space: nowrap;
    }
    small {
      font: var(--orvo_sys_type_body);
    }
    ion-button {
      width: 100%;
      max-width: 24rem;
    }
  `,
})
export class WfmTimeOffDisplayHeaderComponent {
  private readonly store = inject(Store);
  private readonly texts = inject(ShownTexts);
  private readonly amounts = inject(AmountText);
  private readonly sheet = inject(ChoiceSheet);
  private readonly form = inject(WfmTimeOffForm);
  protected readonly question = inject(OpenQuestion);
  private readonly subject = wfmSubject();
  protected readonly editFor = editRight(this.subject);

  private readonly loaded = this.store.selectSignal(getWfmBalancesForLoadedDate);
  private readonly loadError = this.store.selectSignal(getWfmBalancesError);
  protected readonly error = computed(() => this.subject.error() ?? (this.subject.persona() ? this.loadError() : null));
  protected readonly balances = computed(() => (this.subject.persona() ? this.loaded() : null));

  private readonly chosenId = signal<string | null>(null);
  /** Those that show an amount. */
  private readonly shown = computed(() => (this.balances() ?? []).filter((one) => this.findPrimaryBalanceType(one)));
  protected readonly selectedBalance = computed(
    () => this.shown().find(({ policy }) => policy.id === this.chosenId()) ?? this.shown()[0],
  );
  protected readonly primaryType = computed(() => this.findPrimaryBalanceType(this.selectedBalance()));
  protected readonly amount = computed(() => {
    const [balance, type] = [this.selectedBalance(), this.primaryType()];
    const parts = balance && type ? this.amounts.partsOf(amountOf(balance, type), balance.policy) : [];
    // a figure stays beside its unit
    return [parts.slice(0, 2), parts.slice(2)].filter(({ length }) => length > 0);
  });
  protected readonly typeLabel = computed(() => {
    const type = this.primaryType();
    return type ? this.texts.translate(`wfm.toa.${type.description}`) : '';
  });

  protected reloadData(): void {
    const personaId = this.subject.personaId();
    if (personaId) this.store.dispatch(RefreshWfmBalances({ payload: { personaId } }));
    else this.subject.retry();
  }

  protected async selectPolicy(): Promise<void> {
    const choices = this.shown().map(({ policy: { id, name } }) => ({ value: id, label: name }));
    const chosen = await this.sheet.choose(choices, 'wfm.toa.page.timeOff.history.labels.timeOffType');
    if (chosen) this.chosenId.set(chosen);
  }

  protected goToRequestTimeOff(): void {
    const editFor = this.editFor();
    if (editFor) void this.form.open({ ...editFor, policyId: this.selectedBalance()?.policy.id });
  }

  private findPrimaryBalanceType(balance: WfmBalance | undefined): WfmBalanceType | undefined {
    return balance && shownTypes(balance)[0];
  }
}
