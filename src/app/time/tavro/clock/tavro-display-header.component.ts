import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { EMPTY, switchMap } from 'rxjs';
import { activeLanguage } from '../../../core/text/active-language';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { ClockFaceComponent } from '../../shared/clock/clock-face.component';
import { PunchGuard } from '../../shared/clock/punch-guard.service';
import { clockFrom, shownOnClock } from '../../shared/clock/server-clock';
import { TAVRO_CLOCK_TICK_MS } from '../shared/tavro-api.constants';
import {
  TavroTimeClockActions,
  selectTavroEmployeeSchedule,
  selectTavroEmployeeScheduleError,
  selectTavroEmployeeScheduleLoaded,
  selectTavroEmployeeScheduleLoading,
  selectTavroPunchEnabled,
} from './tavro-time-clock.state';

/** The time that counts, and the one button of the page. */
@Component({
  selector: 'tavro-time-clock-display-header',
  imports: [ClockFaceComponent, IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-clock-face [time]="shownTime()?.time" [period]="shownTime()?.period" [date]="shownTime()?.date">
      @if (showSpinner()) {
        <orvo-progress-circular size="small" />
      } @else {
        @if (error()) {
          <pxa-list-placeholder showRetry [error]="error()" (retry)="load()">
            {{ 'mobile.tavro.employeeSchedule.error.message' | transloco }}<br />
            {{ 'mobile.tavro.punchesWillBeRecorded.error.message' | transloco }}
          </pxa-list-placeholder>
        }
        @if (showClockButton()) {
          <ion-button
            expand="block"
            shape="round"
            size="large"
            data-automation="punch"
            [disabled]="!mayPunch()"
            (click)="performPunch()"
            >{{ 'mobile.punch.keyword.punch' | transloco }}</ion-button
          >
        }
        @if (schedule()?.isDevicePunchAllowed === false) {
          <p>{{ 'mobile.tavro.devicePunchNotAllowed.error.message' | transloco }}</p>
        }
      }
    </pxa-clock-face>
  `,
})
export class TavroTimeClockDisplayHeaderComponent {
  private readonly store = inject(Store);
  private readonly language = activeLanguage();

  readonly showClockButton = input(true);

  protected readonly schedule = this.store.selectSignal(selectTavroEmployeeSchedule);
  protected readonly error = this.store.selectSignal(selectTavroEmployeeScheduleError);
  private readonly isLoading = this.store.selectSignal(selectTavroEmployeeScheduleLoading);
  private readonly isLoaded = this.store.selectSignal(selectTavroEmployeeScheduleLoaded);
  private readonly isAllowed = this.store.selectSignal(selectTavroPunchEnabled);
  private readonly guard = inject(PunchGuard);
  protected readonly mayPunch = computed(() => this.isAllowed() && this.guard.isFree());
  protected readonly showSpinner = computed(() => this.isLoading() && !this.isLoaded());

  private readonly currentTime = toSignal(
    toObservable(this.schedule).pipe(
      switchMap((schedule) => (schedule ? clockFrom(new Date(schedule.currentTime), TAVRO_CLOCK_TICK_MS) : EMPTY)),
    ),
  );
  protected readonly shownTime = computed(() => {
    const now = this.currentTime();
    return now && !this.error() ? shownOnClock(now, this.language()) : undefined;
  });

  /** Whoever tries again wants all of the page. */
  protected load(): void {
    this.store.dispatch(TavroTimeClockActions.loadEmployeeSchedule());
    this.store.dispatch(TavroTimeClockActions.loadRecentActivity());
  }

  protected performPunch(): void {
    this.store.dispatch(TavroTimeClockActions.performPunch());
  }
}
