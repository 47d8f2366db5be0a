import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { map, switchMap } from 'rxjs';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { PagedOptions } from '../../../core/lists/paged-options';
import { ChoiceSheet } from '../../../core/overlays/choice-sheet.service';
import { ShownTexts } from '../../../core/text/shown-texts';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { SelectorService } from '../../../ui-kit/selector/selector.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { PunchGuard } from '../../shared/clock/punch-guard.service';
import { SelmoFormPermissionService } from '../context/selmo-form-permission.service';
import { SelmoMyselfService } from '../context/selmo-myself.service';
import { SelmoClockStatusAction, clockStatuses, lblSearchDefault } from '../foundation/selmo-clock-constants';
import { SelmoForm, SelmoNamed } from '../foundation/selmo-records';
import { SelmoTimeClockApiService, SelmoTransferType } from './selmo-time-clock-api.service';
import { SelmoTimeClockActions, selectSelmoClockStatus, selectSelmoIsClockedIn } from './selmo-time-clock.state';

const isTransfer = ({ changeLabel }: SelmoClockStatusAction): boolean => !!changeLabel;

/** The page's title, and what else can be done at the clock: being booked elsewhere from now on. */
@Component({
  selector: 'selmo-time-clock-title',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-app-bar defaultHref="/home" [pageTitle]="'mobile.home.timeClock' | transloco" [actions]="actions()" />
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class SelmoTimeClockTitleComponent {
  private readonly store = inject(Store);
  private readonly api = inject(SelmoTimeClockApiService);
  private readonly myself = inject(SelmoMyselfService);
  private readonly texts = inject(ShownTexts);
  private readonly sheet = inject(ChoiceSheet);
  private readonly selector = inject(SelectorService);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  readonly disableTransfer = input(false);

  private readonly isClockedIn = this.store.selectSignal(selectSelmoIsClockedIn);
  private readonly status = this.store.selectSignal(selectSelmoClockStatus);
  private readonly guard = inject(PunchGuard);
  private readonly rights = toSignal(
    inject(SelmoFormPermissionService).getAccessibleElementsForForm(SelmoForm.HOME_CLOCKS),
    { initialValue: {} },
  );
  private readonly permitted = computed(() =>
    clockStatuses.filter(({ permission }) => (this.rights() as Readonly<Record<string, boolean>>)[permission] === true),
  );

  protected readonly actions = computed((): readonly PageAction[] =>
    this.permitted().some(isTransfer)
      ? [
          {
            label: { translationKey: 'mobile.time.transfer.title' },
            isPrimary: true,
            daKey: 'transfer',
            disabled: this.disableTransfer() || !this.guard.isFree() || !this.status().value,
            handler: () => void this.presentActionSheet(),
          },
        ]
      : [],
  );

  private async presentActionSheet(): Promise<void> {
    const choices = this.permitted()
      // who is at work can say so once more, but ends the work with the page's own button; and the other way round
      .filter((action) => isTransfer(action) || (action.type === 'ON') === this.isClockedIn())
      .map((action) => ({ value: action, label: this.texts.translate(action.changeLabel ?? action.label) }));
    const chosen = await this.sheet.choose(choices, 'mobile.time.transfer.title');
    if (chosen) this.run(chosen);
  }

  private run({ type, changeLabel }: SelmoClockStatusAction): void {
    if (type === 'ON' || type === 'OFF') {
      this.store.dispatch(SelmoTimeClockActions.sendClock({ payload: { forcedClockType: type } }));
    } else if (changeLabel) this.showOptions(type as SelmoTransferType, changeLabel);
  }

  private showOptions(type: SelmoTransferType, title: string): void {
    const max = this.pageSize;
    const options = new PagedOptions<SelmoNamed>(
      ({ name, locName }) => ({ value: name, label: { value: locName } }),
      (page, searchTerm) =>
        this.myself.getEmployee().pipe(
          switchMap((me) => this.api.getTransferOptions(type, me, { index: (page - 1) * max, max, searchTerm })),
          map((data) => ({ data, nextPage: page + 1, hasMore: data.length === max })),
        ),
    );
    void this.selector.showSingleSelectDialog({
      title: { translationKey: title },
      searchPlaceholder: { translationKey: lblSearchDefault },
      optionsSource: options,
      onSearchInput: options.searchFor,
      actions: [
        {
          label: { translationKey: 'mobile.time.transfer.title' },
          isPrimary: true,
          change: ([chosen]) => {
            if (!chosen) return null;
            const payload = { type, transferValue: chosen.value as string };
            return SelmoTimeClockActions.sendTransferClock({ payload });
          },
        },
      ],
    });
  }
}
