import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { OpenUrlWindowService } from '../../../../core/browser/open-url-window.service';
import { formatDate, formatTime } from '../../../../core/dates/date-format';
import { AlertsService } from '../../../../core/overlays/alerts.service';
import { ModalController } from '../../../../core/overlays/modal-controller';
import { activeLanguage } from '../../../../core/text/active-language';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { DeviceInformation } from '../../../../platform';
import { PageAction } from '../../../../ui-kit/page-action/page-action';
import { RowComponent } from '../../../../ui-kit/rows/row.component';
import { RowsComponent } from '../../../../ui-kit/rows/rows.component';
import { SheetComponent } from '../../../../ui-kit/sheet/sheet.component';
import { ValueRow, ValueRowsComponent } from '../../../../ui-kit/value-rows/value-rows.component';
import { OrvoIcon } from '../../../../../ds/orvo-icon';
import { TimesheetModals } from '../core/timesheet-modals.service';
import { timesheetActions } from '../core/timesheet.actions';
import {
  getWfmEmployeeTimesheetConfigGroup,
  getWfmEmployeeTimesheetsCurrentFiltersCurrentDate,
} from '../core/timesheet.selectors';
import { WfmPunch } from '../../shared/domain/punch';
import {
  ACTIVE_OUTSIDE_FENCE,
  NOT_WITHIN_GEOFENCE,
  PASSIVE_OUTSIDE_FENCE,
  punchNameKey,
} from '../../shared/domain/punches';
import { formChange } from '../../../../core/changes/form-change';

/** What is known of one punch: when it was made, what became of that time, and where. */
@Component({
  selector: 'wfm-view-punch',
  imports: [IonCard, OrvoIcon, RowComponent, RowsComponent, SheetComponent, TranslocoPipe, ValueRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-sheet [sheetTitle]="title()" [actions]="actions()">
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
  private readonly store = inject(Store);
  private readonly modals = inject(ModalController);
  private readonly change = formChange();
  private readonly alerts = inject(AlertsService);
  /** The time clock has none. */
  private readonly timesheetModals = inject(TimesheetModals, { optional: true });

  readonly punch = input.required<WfmPunch>();
  /** Otherwise only its labor metrics can be changed, where it has some. */
  readonly canEditPunch = input(false);
  readonly canEdit = input(false);
  /** The time clock shows what was recorded; it changes nothing. */
  readonly fromTimeClock = input(false);

  private readonly lmMapKeysCount = computed(() => Object.keys(this.punch().lmMap ?? {}).length);
  protected readonly actions = computed((): readonly PageAction[] => {
    if (this.fromTimeClock()) return [];
    const edit = {
      label: { translationKey: 'wfm.ta.controls.form.action.edit' },
      handler: () => void this.editPunch(),
      disabled: this.change.isSaving(),
    };
    const remove = {
      label: { translationKey: 'wfm.ta.controls.form.action.delete' },
      isDestructive: true,
      handler: () => void this.deletePunch(),
      disabled: this.change.isSaving(),
    };
    const canEdit = this.canEditPunch() || (this.canEdit() && this.lmMapKeysCount() > 0);
    return [...(canEdit ? [{ ...edit, isPrimary: true }] : []), ...(this.canEditPunch() ? [remove] : [])];
  });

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

  private async editPunch(): Promise<void> {
    const [{ id, timeZone }, canEdit, canEditPunch] = [this.punch(), this.canEdit(), this.canEditPunch()];
    const date = this.store.selectSignal(getWfmEmployeeTimesheetsCurrentFiltersCurrentDate)();
    const timesheetConfigGroup = this.store.selectSignal(getWfmEmployeeTimesheetConfigGroup)();
    await this.modals.dismiss();
    await this.timesheetModals?.openToEdit(
      ({ punches }) => punches.find((one) => one.id === id),
      async (punch) => {
        const { WfmPunchModal } = await import('../modals/wfm-punch.modal');
        const componentProps = { punch, edit: true, canEdit, canEditPunch, timeZone, date, timesheetConfigGroup };
        return { component: WfmPunchModal, componentProps, cssClass: 'lum-form' };
      },
    );
  }

  private async deletePunch(): Promise<void> {
    const { id, timestamp, type, timeZone, lmMap = null } = this.punch();
    const values = { punch: `${this.title()}, ${this.formatPunchTime(this.punch().timestampUser ?? timestamp)}` };
    const isSure = await this.alerts.ask(
      { message: 'wfm.ta.page.employee.timesheet.punchDetail.delete.question', values },
      { confirm: 'wfm.ta.controls.form.action.delete', cancel: 'pellix.Cancel', isDestructive: true },
    );
    if (!isSure || !id) return;
    const request = { id: String(id), timestamp, type, timeZone: timeZone ?? '', lmMap };
    const made = { manuallyCreated: true, timestampUser: timestamp, deleted: true } as const;
    const payload = { request: { ...request, ...made }, type: 'edit' } as const;
    this.change.dispatch(timesheetActions.wfmApiSavePunch({ payload }));
  }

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
