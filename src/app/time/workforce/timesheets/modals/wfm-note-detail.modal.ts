import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { TranslocoPipe } from '@jsverse/transloco';
import { SheetComponent } from '../../../../ui-kit/sheet/sheet.component';
import { WrittenNote } from '../core/timesheet.records';
import { NoteItem } from '../domain/day-items';
import { authorOf } from './author-of';

/** One note as it was written, however long it is. */
@Component({
  selector: 'wfm-note-detail',
  imports: [IonCard, SheetComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-sheet [sheetTitle]="'wfm.ta.page.employee.timesheet.notes.note' | transloco">
      <ion-card>
        <h2>{{ author() }}</h2>
        <p class="part">{{ notePart() }}</p>
        <p class="text">{{ currentNote().note.text }}</p>
      </ion-card>
    </pxa-sheet>
  `,
  styles: `
    ion-card {
      padding: var(--orvo_sys_space_l);
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
    }
    h2 {
      margin: 0;
      font: var(--orvo_sys_type_row);
    }
    p {
      margin: 0;
    }
    .part {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
    .text {
      margin-top: var(--orvo_sys_space_m);
      overflow-wrap: anywhere;
      white-space: pre-line;
    }
  `,
})
export class WfmNoteDetailModal {
  readonly currentNote = input.required<NoteItem<WrittenNote>>();
  /** What it is attached to. */
  readonly notePart = input('');
  protected readonly author = computed(() => authorOf(this.currentNote().note));
}
