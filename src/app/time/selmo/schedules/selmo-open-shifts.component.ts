import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { formChange } from '../../../core/changes/form-change';
import { formatDate } from '../../../core/dates/date-format';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { AlertsService } from '../../../core/overlays/alerts.service';
import { activeLanguage } from '../../../core/text/active-language';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { SelmoTimeRangePipe } from '../shared/selmo-time';
import { SelmoShiftSwapActions } from './selmo-schedule.actions';
import { SelmoOpenShift, SelmoSchedulePeriod } from './selmo-schedule.model';
import { selectEmployeeScheduleForFilter } from './selmo-schedule.state';
import { wallDayOf } from './selmo-shift';

const CLAIM = 'selmo.mob_billboard_claim';

/** The shifts of a day that the user may take on: as they are now, also when somebody else was faster. */
@Component({
  selector: 'selmo-schedule-billboard-shifts',
  imports: [IonButton, SelmoTimeRangePipe, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet [sheetTitle]="'selmo.mob_billboard_available_shifts' | transloco" [subtitle]="shownDate()">
      <ul pxaRows>
        @for (shift of openShifts(); track shift.shiftIds.join()) {
          <li>
            <div pxaRow>
              {{ shift | selmoTimeRange }}
              @for (line of linesOf(shift); track $index) {
                <span rowLine>{{ line }}</span>
              }
            </div>
            <ion-button fill="outline" [disabled]="change.isSaving() || schedule().loading" (click)="claim(shift)">{{
              claimLabel | transloco
            }}</ion-button>
          </li>
        } @empty {
          <li>
            <div pxaRow>{{ 'mobile.selmo.schedule.noOpenShifts' | transloco }}</div>
          </li>
        }
      </ul>
    </pxa-sheet>
  `,
  styles: `
    li {
      padding-block-end: var(--orvo_sys_space_s);
    }
    ion-button {
      margin-inline: var(--orvo_sys_space_l);
    }
  `,
})
export class SelmoScheduleBillboardShiftsComponent {
  private readonly store = inject(Store);
  private readonly alerts = inject(AlertsService);
  private readonly timeRange = inject(SelmoTimeRangePipe);
  private readonly language = activeLanguage();

  readonly week = input.required<SelmoSchedulePeriod>();
  readonly date = input.required<CalendarDay>();
  protected readonly schedule = computed(() => this.store.selectSignal(selectEmployeeScheduleForFilter(this.week()))());
  protected readonly openShifts = computed(
    () => this.schedule().value?.billboardShifts?.filter(({ workDate }) => wallDayOf(workDate) === this.date()) ?? [],
  );
  protected readonly change = formChange();
  protected readonly claimLabel = CLAIM;
  protected readonly shownDate = computed(() => formatDate(this.date(), this.language(), 'EEE, MMM d, y'));

  protected linesOf({ jobString, teamString, activity, comment }: SelmoOpenShift): readonly string[] {
    const place = [jobString, teamString].filter(Boolean).join(' - ');
    return [place, activity, comment].filter((line): line is string => !!line);
  }

  protected async claim({ shiftIds, bbShiftType, ...shift }: SelmoOpenShift): Promise<void> {
    const values = { time: this.timeRange.transform(shift), date: this.shownDate() };
    const isSure = await this.alerts.ask(
      { header: CLAIM, message: 'selmo.mob_billboard_claim_message', values },
      { cancel: 'selmo.mob_cancel', confirm: CLAIM },
    );
    if (!isSure) return;
    const bbClaimRequest = { ids: [...shiftIds], bbType: bbShiftType };
    this.change.dispatch(SelmoShiftSwapActions.claimOpenShift({ payload: { bbClaimRequest } }));
  }
}
