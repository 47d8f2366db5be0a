import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { TranslocoPipe } from '@jsverse/transloco';
import { OpenUrlWindowService } from '../../app/core/browser/open-url-window.service';
import { formatDate, formatTime } from '../../app/core/dates/date-format';
import { activeLanguage } from '../../app/core/text/active-language';
import { ShownTexts } from '../../app/core/text/shown-texts';
import { DeviceInformation } from '../../app/platform';
import { RowComponent } from '../../app/ui-kit/rows/row.component';
import { RowsComponent } from '../../app/ui-kit/rows/rows.component';
import { SheetComponent } from '../../app/ui-kit/sheet/sheet.component';
import { ValueRow, ValueRowsComponent } from '../../app/ui-kit/value-rows/value-rows.component';
import { OrvoIcon } from '../../ds/orvo-icon';
import { WfmPunch } from '../domain/punch';
import { ACTIVE_OUTSIDE_FENCE, NOT_WITHIN_GEOFENCE, PASSIVE_OUTSIDE_FENCE, punchNameKey } from '../domain/punches';

/** What is known of one punch: when it was made, what became of that time, and where. */
@Component({
  selector: 'wfm-view-punch',
  imports: [IonCard, OrvoIcon, RowComponent, RowsComponent, SheetComponent, TranslocoPipe, ValueRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-sheet [sheetTitle]="title()">
      <ion-card>
        <pxa-value-rows [rows]="rows()" />
        @if (hasWarning() || hasError()) {
          <p [class.refused]="hasError()" data-automation="punch-warning">
            <orvo-icon aria-hidden="true" [name]="hasError() ? 'alert-circle-sharp' : 'warning-sharp'" />
            {{ getWarningTranslationKey() | transloco }}
          </p>
        }
      </ion-card>
      @if (hasPlace()) {
        <ul pxaRows>
          <li>
            <button pxaRow type="button" data-automation="punch-location" (click)="openMaps()">
              {{ formatLocationDetails(punch().longitude, punch().latitude) }}
              <span rowLine>{{ 'wfm.ta.page.employee.timesheet.punchDetail.locationDetails' | transloco }}</span>
            </button>
          </li>
        </ul>
      }
    </pxa-sheet>
  `,
  styles: `
    p {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_s);
      margin: 0;
      padding: var(--orvo_sys_space_s) var(--orvo_sys_space_l) var(--orvo_sys_space_m);
    }
    orvo-icon {
      --orvo_sys_color_icon: var(--orvo_sys_color_warning);
      flex: none;
    }
    .refused orvo-icon {
      --orvo_sys_color_icon: var(--orvo_sys_color_important);
    }
  `,
})
export class WfmViewPunchModal {
  private readonly texts = inject(ShownTexts);
  private readonly windows = inject(OpenUrlWindowService);
  private readonly device = inject(DeviceInformation);
  private readonly language = activeLanguage();

  readonly punch = input.required<WfmPunch>();
  /** The time clock shows what was recorded; it changes nothing. */
  readonly fromTimeClock = input(false);

  protected readonly title = computed(() => this.texts.of({ translationKey: punchNameKey(this.punch().type) ?? '' }));
  protected readonly rows = computed((): readonly ValueRow[] => {
    const { timestamp, timestampRounded, timestampUser } = this.punch();
    const times = [
      ['wfm.ta.page.employee.timesheet.punchDetail.clockTime', timestamp],
      ['wfm.ta.page.employee.timesheet.punchDetail.systemAdjusted', timestampRounded],
      ['wfm.ta.page.employee.timesheet.punchDetail.manualEdit', timestampUser],
    ] as const;
    return times.flatMap(([label, time]) =>
      time ? [{ label: this.texts.translate(label), value: this.formatPunchTime(time) }] : [],
    );
  });
  protected readonly hasWarning = computed(() => this.punch().geofenceProcessingResult === PASSIVE_OUTSIDE_FENCE);
  protected readonly hasError = computed(() => this.punch().geofenceProcessingResult === ACTIVE_OUTSIDE_FENCE);
  protected readonly hasPlace = computed(() => !!this.punch().latitude && !!this.punch().longitude);

  protected getWarningTranslationKey(): string {
    return NOT_WITHIN_GEOFENCE;
  }

  protected formatPunchTime(time: string): string {
    const [language, zone] = [this.language(), this.punch().timeZone ?? undefined];
    return `${formatDate(time, language, undefined, zone)}, ${formatTime(time, language, null, zone)}`;
  }

  protected formatLocationDetails(longitude?: number | null, latitude?: number | null): string {
    return `${latitude}, ${longitude}`;
  }

  /** In the device's own maps, where it has them. */
  protected async openMaps(): Promise<void> {
    const { latitude, longitude } = this.punch();
    const { platform } = await this.device.details();
    const place = `${Number(latitude)},${Number(longitude)}`;
    if (platform === 'ios') this.windows.openInSystemBrowser(`maps:?ll=${place}&q=${place}`);
    else if (platform === 'android') this.windows.openInSystemBrowser(`geo:${place}?q=${place}`);
    else {
      const [north, east] = place.split(',');
      const url = `https://www.openstreetmap.org/?mlat=${north}&mlon=${east}#map=17/${north}/${east}`;
      this.windows.open(url, { external: true });
    }
  }
}
