/*
 * Lists the time windows of one weekday in a sheet and holds every change in a draft. The draft
 * begins as the day handed in; the editor's answers and the delete action replace it with new
 * objects, so the caller's day is left as it was. "Done" dismisses the modal with the draft as its
 * result, while closing the sheet dismisses it without one.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { ModalController } from '../../../../core/overlays/modal-controller';
import { ListPlaceholderComponent } from '../../../../ui-kit/list/list-placeholder.component';
import { PageAction } from '../../../../ui-kit/page-action/page-action';
import { RowComponent } from '../../../../ui-kit/rows/row.component';
import { RowsComponent } from '../../../../ui-kit/rows/rows.component';
import { SheetComponent } from '../../../../ui-kit/sheet/sheet.component';
import { TimeAttendanceFormat } from '../../shared/time-attendance-format';
import { AvailabilityDay, AvailabilityPeriod } from '../availability.records';
import { AvailabilityDays, kindKey } from './availability-days';
import { AvailabilityModals } from './availability-modals.service';

/** All time windows of a weekday. What is changed here counts with "Done". */
@Component({
  selector: 'wfm-availability-day-time-windows',
  imports: [ListPlaceholderComponent, RowComponent, RowsComponent, SheetComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.has-changes]': 'day() !== availabilityDay()' },
  template: `
    <pxa-sheet [sheetTitle]="getWeekday() | transloco" [actions]="actions" (closed)="dismiss()">
      @if (day().details.length > 0) {
        <ul pxaRows>
          @for (window of day().details; track window) {
            <li>
              <button pxaRow type="button" data-automation="time-window" (click)="editTimeWindow(window)">
                {{ getDateRange(window) }}
                <span rowLine>{{ kindKey(window) | transloco }}</span>
              </button>
            </li>
          }
        </ul>
      } @else {
        <pxa-list-placeholder kind="empty">{{
          'wfm.sched.page.availability.noTimeWindows' | transloco
        }}</pxa-list-placeholder>
      }
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
    ul {
      margin-bottom: var(--orvo_sys_space_l);
    }
  `,
})
export class WfmAvailabilityDayTimeWindowsModal {
  private readonly modals = inject(ModalController);
  private readonly editors = inject(AvailabilityModals);
  private readonly days = inject(AvailabilityDays);
  private readonly format = inject(TimeAttendanceFormat);

  /** From 1, a Sunday. */
  readonly dayOfTheWeek = input.required<number>();
  /**
   * The day as the caller knows it. The host compares it with the draft by identity, so a change
   * has to produce a new object for `has-changes` to appear.
   */
  readonly availabilityDay = input.required<AvailabilityDay>();

  protected readonly kindKey = kindKey;
  /**
   * Writable, yet tied to the input: when the caller passes another day object, the draft starts
   * over from it and earlier edits are gone.
   */
  protected readonly day = linkedSignal(() => this.availabilityDay());
  /**
   * Day 1 is the entry at index 0. A number outside the list gives an empty title.
   */
  protected readonly getWeekday = computed(() => this.format.getWeekdays()[this.dayOfTheWeek() - 1] ?? '');
  protected readonly actions: readonly PageAction[] = [
    {
      label: { translationKey: 'wfm.sched.controls.form.action.done' },
      daKey: 'done',
      isPrimary: true,
      handler: () => this.dismissAndUpsert(),
    },
    {
      label: { translationKey: 'wfm.sched.page.availability.addTimeWindow' },
      icon: 'add-sharp',
      daKey: 'add-time-window',
      // Called without a window, the editor adds one instead of changing one.
      handler: () => void this.editTimeWindow(),
    },
    {
      label: { translationKey: 'wfm.sched.page.availability.deleteAllTimeWindows' },
      isDestructive: true,
      icon: 'trash-outline',
      daKey: 'delete-time-windows',
      // Empties the draft and leaves the sheet open, so the deletion still depends on "Done".
      handler: () => this.day.update((day) => ({ ...day, details: [] })),
    },
  ];

  protected getDateRange({ startTime, endTime }: AvailabilityPeriod): string {
    return this.format.formatTime(startTime, endTime);
  }

  protected async editTimeWindow(window?: AvailabilityPeriod): Promise<void> {
    // No answer means the editor was closed without a decision, and the draft stays. The empty
    // object that stands for a deletion is truthy and passes the check below. The original window
    // goes along so that `answered` can tell which one the answer is about; `update` works on the
    // draft as it is after the wait.
    const answer = await this.editors.editTimeWindow(this.dayOfTheWeek(), window);
    if (answer) this.day.update((day) => this.days.answered(day, answer, window));
  }

  /**
   * Carries no data, which lets the caller tell giving up from "Done".
   */
  protected dismiss(): void {
    void this.modals.dismiss();
  }
  protected dismissAndUpsert(): void {
    void this.modals.dismiss(this.day());
  }
}
