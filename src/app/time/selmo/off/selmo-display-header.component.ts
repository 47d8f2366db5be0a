import { ChangeDetectionStrategy, Component, computed, effect, inject, linkedSignal, untracked } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { today } from '../../../core/dates/instant';
import { numberFormatter } from '../../../core/numbers/number-formatter';
import { FormDialogs } from '../../../core/overlays/form-dialogs.service';
import { activeLanguage } from '../../../core/text/active-language';
import { ShownTexts } from '../../../core/text/shown-texts';
import { MoreActions } from '../../../ui-kit/popover/more-actions.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { TimeOffFigureComponent } from '../../shared/off/time-off-figure.component';
import { SelmoPageActions, selectSelmoForm } from '../context/selmo-context.state';
import { SelmoFormPermissionService } from '../context/selmo-form-permission.service';
import { SelmoForm } from '../foundation/selmo-records';
import { SelmoErrorDetectionComponent } from '../shared/selmo-error-detection.component';
import { CURRENT_BALANCE, normalizeCase } from './selmo-time-off-lists';
import { SelmoTimeOffLoads } from './selmo-time-off-loads.service';
import { SelmoTimeOffActions, selectSelmoBalanceForType, selectSelmoTimeOffTypes } from './selmo-time-off.state';

/** How much is left of one kind of time off, and the way to ask for some. */
@Component({
  selector: 'selmo-time-off-display-header',
  imports: [IonButton, SelmoErrorDetectionComponent, TimeOffFigureComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <selmo-error-detection [disableHeader]="true">
      @if (types().error && !types().value) {
        <pxa-time-off-figure>
          <p>{{ 'selmo.pto.error_types_load' | transloco }}</p>
          <ion-button fill="outline" shape="round" (click)="reloadTypes()">{{
            'mobile.common.tryAgain' | transloco
          }}</ion-button>
        </pxa-time-off-figure>
      } @else if (mustWait()) {
        <pxa-time-off-figure loading />
      } @else {
        <ng-container *pxaLoaded="rights(); retry: loadRights">
          @if (balanceError()) {
            <pxa-time-off-figure>
              <p>{{ 'selmo.pto.error_balance_for_types_load' | transloco }}</p>
              <ion-button fill="outline" shape="round" (click)="reloadBalances()">{{
                'mobile.common.tryAgain' | transloco
              }}</ion-button>
            </pxa-time-off-figure>
          } @else {
            <pxa-time-off-figure
              [value]="figure().value"
              [unit]="figure().unit"
              [name]="selectedType()?.locName"
              (choose)="selectType($event)"
            >
              <ion-button
                expand="block"
                shape="round"
                data-automation="selmo-request-time-off"
                (click)="showRequestTimeOff()"
                >{{ 'selmo.mob_request_time_off' | transloco }}</ion-button
              >
            </pxa-time-off-figure>
          }
        </ng-container>
      }
    </selmo-error-detection>
  `,
})
export class SelmoTimeOffDisplayHeaderComponent {
  private readonly store = inject(Store);
  private readonly loads = inject(SelmoTimeOffLoads);
  private readonly permissions = inject(SelmoFormPermissionService);
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();
  private readonly more = inject(MoreActions);
  private readonly dialogs = inject(FormDialogs);

  protected readonly types = this.store.selectSignal(selectSelmoTimeOffTypes);
  protected readonly rights = this.store.selectSignal(selectSelmoForm(SelmoForm.TIME_OFF_CALENDAR));
  private readonly seesBalance = computed(() => Object.hasOwn(this.rights().value ?? {}, CURRENT_BALANCE));

  private readonly firstName = computed(() => this.types().value?.[0]?.name);
  /** What was chosen stays while the types are loaded again. */
  private readonly chosenName = linkedSignal(() => this.firstName());
  protected readonly selectedType = computed(() => this.types().value?.find(({ name }) => name === this.chosenName()));
  private readonly typeToday = computed(() => ({ type: this.selectedType()?.name ?? '', start: today() }));
  private readonly balance = computed(() => this.store.selectSignal(selectSelmoBalanceForType(this.typeToday()))());
  protected readonly balanceError = computed(
    () => this.seesBalance() && !this.balance().value && !!this.balance().error,
  );
  protected readonly mustWait = computed(() => {
    const rights = this.rights();
    if (!rights.value) return !rights.error;
    return (
      !this.types().value ||
      (this.seesBalance() && !!this.selectedType() && !this.balance().value && !this.balance().error)
    );
  });
  protected readonly figure = computed(() => {
    if (!this.seesBalance()) return { value: '', unit: '' };
    const { balTypeName, empbalValue } = this.balance().value ?? {};
    return balTypeName
      ? {
          value: numberFormatter(this.language(), { maximumFractionDigits: 2 }).format(empbalValue ?? 0),
          unit: normalizeCase(balTypeName),
        }
      : { value: '0', unit: this.texts.translate('selmo.pto.na_balance_type') };
  });

  constructor() {
    this.store.dispatch(SelmoPageActions.navigatedToSELMOTimeOffCalendar());
    this.loads.ensureTypes();
    effect(() => {
      if (this.seesBalance() && this.selectedType() && this.balance().day === null && !this.balance().error)
        untracked(() => this.balance().loading || this.reloadBalances());
    });
  }

  protected readonly loadRights = (): void => this.permissions.loadMissing(SelmoForm.TIME_OFF_CALENDAR);
  protected reloadTypes(): void {
    this.store.dispatch(SelmoTimeOffActions.loadSelmoTimeOffTypes());
  }
  protected reloadBalances(): void {
    this.store.dispatch(SelmoTimeOffActions.loadSelmoBalanceForType({ payload: this.typeToday() }));
  }

  protected selectType(event: Event): void {
    const types = (this.types().value ?? []).map(({ name, locName }) => ({
      label: { value: locName },
      handler: () => this.chosenName.set(name),
    }));
    void this.more.present(event, types);
  }

  protected showRequestTimeOff(): void {
    const load = async () => (await import('./selmo-time-off-request-form.component')).SelmoTimeOffRequestFormComponent;
    const componentProps = { lastType: this.selectedType()?.name };
    void this.dialogs.open(load, { id: 'selmo-time-off-request', componentProps });
  }
}
