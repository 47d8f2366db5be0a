import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { activeLanguage } from '../../../core/text/active-language';
import { ShownTexts } from '../../../core/text/shown-texts';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { ValueRow } from '../../../ui-kit/value-rows/value-rows.component';
import {
  TavroTimeClockActions,
  selectTavroRecentActivities,
  selectTavroRecentActivitiesError,
  selectTavroRecentActivitiesLoading,
} from './tavro-time-clock.state';
import { TavroTimeClockDirectionPipe, TavroTimeClockFriendlyDatePipe, punchTime } from './tavro-formats';

/** What was recorded with a punch. */
@Component({
  selector: 'pxa-tavro-time-clock-punch-details',
  imports: [IonCard, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (punch(); as shown) {
      <ion-card><pxa-value-rows [rows]="rows()" /></ion-card>
      <pxa-section-heading [label]="'mobile.punch.laborMetrics' | transloco" />
      @if (metrics().length > 0) {
        <ion-card><pxa-value-rows [rows]="metrics()" /></ion-card>
      }
      @if (shown.gpsCoordinates; as place) {
        <pxa-section-heading [label]="'mobile.time.location' | transloco" />
        <ion-card
          ><pxa-value-rows [rows]="[{ value: place, label: 'mobile.punch.gpsCoordinates' | transloco }]"
        /></ion-card>
      }
    } @else if (loading()) {
      <pxa-list-spinner wrapInCard />
    } @else {
      <pxa-list-placeholder showRetry [error]="error()" (retry)="load()">{{
        'mobile.time.noPunchFound' | transloco
      }}</pxa-list-placeholder>
    }
  `,
})
export class TavroPunchDetailsComponent {
  private readonly store = inject(Store);
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();
  private readonly direction = new TavroTimeClockDirectionPipe();
  private readonly friendlyDate = new TavroTimeClockFriendlyDatePipe();
  private readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  private readonly punches = this.store.selectSignal(selectTavroRecentActivities);

  protected readonly loading = this.store.selectSignal(selectTavroRecentActivitiesLoading);
  protected readonly error = this.store.selectSignal(selectTavroRecentActivitiesError);
  protected readonly punch = computed(() => this.punches().find(({ id }) => String(id) === this.id));
  protected readonly rows = computed((): readonly ValueRow[] => {
    const punch = this.punch();
    if (!punch) return [];
    const time = punchTime(punch.punch, punch.timeFormat, this.language());
    const day = this.friendlyDate.transform(punch.workDate);
    return [
      {
        value: `${time}, ${day === punch.workDate ? day : this.texts.translate(day)}`,
        label: this.texts.translate(this.direction.transform(punch.punchType)),
      },
    ];
  });
  protected readonly metrics = computed(() =>
    (this.punch()?.laborMetrics ?? []).map(({ value, type }) => ({ value, label: type })),
  );

  protected load(): void {
    this.store.dispatch(TavroTimeClockActions.loadRecentActivity());
  }
}

@Component({
  selector: 'pxa-time-clock-punch-detail-page',
  imports: [IonContent, TavroPunchDetailsComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/time/clock" [pageTitle]="'mobile.punch.punchDetails' | transloco" />
    <ion-content class="lum-list"><pxa-tavro-time-clock-punch-details /></ion-content>
  `,
})
export class TimeClockPunchDetailPage {
  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.punch.punchDetails');
  }
}
