import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { ModalController } from '../../../../core/overlays/modal-controller';
import { PageAction } from '../../../../ui-kit/page-action/page-action';
import { RowComponent } from '../../../../ui-kit/rows/row.component';
import { RowsComponent } from '../../../../ui-kit/rows/rows.component';
import { SheetComponent } from '../../../../ui-kit/sheet/sheet.component';
import { TimesheetModals } from '../core/timesheet-modals.service';
import { WrittenNote } from '../core/timesheet.records';
import { NoteItem, NoteTarget } from '../domain/day-items';
import { WfmDurationDisplayOption } from '../../shared/domain/timesheets';
import { TimesheetEntryTexts } from '../pages/entry-texts';
import { authorOf } from './author-of';

/** All that was written about a day, its entries and its punches. */
@Component({
  selector: 'wfm-view-all-notes',
  imports: [RowComponent, RowsComponent, SheetComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  providers: [TimesheetEntryTexts],
  template: `
    <pxa-sheet [sheetTitle]="'wfm.ta.page.employee.timesheet.column.notes' | transloco" [actions]="actions()">
      <ul pxaRows>
        @for (entry of notes(); track entry.note.id) {
          <li>
            <button pxaRow type="button" data-automation="timesheet-note" (click)="viewNoteDetails(entry)">
              {{ getNoteCreatorName(entry) }} <span rowLine>{{ getNotePart(entry) }}</span>
              <span rowLine class="text">{{ entry.note.text }}</span>
            </button>
          </li>
        }
      </ul>
    </pxa-sheet>
  `,
  styles: `
    ul {
      margin-block: var(--orvo_sys_space_l);
    }
    .text {
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
    }
  `,
})
export class WfmViewAllNotesModal {
  private readonly modals = inject(ModalController);
  private readonly timesheetModals = inject(TimesheetModals);
  private readonly entryTexts = inject(TimesheetEntryTexts);

  readonly notes = input.required<readonly NoteItem<WrittenNote>[]>();
  readonly timeZone = input<string>();
  readonly currentDayDate = input<string | null>();
  readonly availableItemsForNotes = input<readonly NoteTarget[]>([]);
  readonly displayAddNote = input(false);
  /** A manager reads about somebody else's day. */
  readonly isManager = input(false);
  readonly durationTimeFormatDisplayOption = input<WfmDurationDisplayOption>();

  protected readonly actions = computed((): readonly PageAction[] => {
    const label = { translationKey: 'wfm.ta.page.employee.timesheet.notes.addNote' };
    return this.displayAddNote() ? [{ label, isPrimary: true, handler: () => void this.addNote() }] : [];
  });

  protected getNoteCreatorName({ note }: NoteItem<WrittenNote>): string {
    return authorOf(note);
  }
  protected getNotePart(entry: NoteItem<WrittenNote>): string {
    return this.entryTexts.getNotePart(entry, {
      currentDayDate: this.currentDayDate(),
      timeZone: this.timeZone(),
      durationTimeFormatDisplayOption: this.durationTimeFormatDisplayOption(),
    });
  }

  protected viewNoteDetails(currentNote: NoteItem<WrittenNote>): void {
    const componentProps = { currentNote, notePart: this.getNotePart(currentNote) };
    void this.timesheetModals.open(async () => {
      const { WfmNoteDetailModal } = await import('./wfm-note-detail.modal');
      return { component: WfmNoteDetailModal, componentProps };
    });
  }

  /** The list doesn't follow the day: it makes room for the form. */
  private async addNote(): Promise<void> {
    const componentProps = {
      noteItems: this.availableItemsForNotes(),
      timeZone: this.timeZone(),
      isManager: this.isManager(),
      durationTimeFormatDisplayOption: this.durationTimeFormatDisplayOption(),
    };
    await this.modals.dismiss();
    await this.timesheetModals.open(async () => {
      const { WfmAddNoteModal } = await import('./wfm-add-note.modal');
      return { component: WfmAddNoteModal, componentProps, cssClass: 'lum-form' };
    });
  }
}
