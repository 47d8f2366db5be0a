import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { FieldMessages } from '../../../../ui-kit/forms/field-messages';
import { FormMessages } from '../../../../ui-kit/forms/nested-form.directive';
import { oneOf } from '../../../../ui-kit/selector/fixed-options';
import { UiKitSharedModule } from '../../../../ui-kit/ui-kit.module';
import { timesheetActions } from '../core/timesheet.actions';
import { DAY_ITSELF, NoteTarget } from '../domain/day-items';
import { WfmDurationDisplayOption } from '../../shared/domain/timesheets';
import { TimesheetEntryTexts } from '../pages/entry-texts';
import { formChange } from '../../../../core/changes/form-change';

const ATTACH_TO = 'wfm.ta.page.employee.timesheet.notes.attachNoteTo';
const NOTE = 'wfm.ta.page.employee.timesheet.column.notes';
/** The server keeps no longer ones. */
const MAX_NOTES_SIZE = 200;

/** Writes a few words about the day, one of its entries or one of its punches. */
@Component({
  selector: 'wfm-add-note',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [TimesheetEntryTexts],
  template: `
    <pxa-form
      [saving]="change.isSaving()"
      submitLabel="wfm.ta.controls.form.action.done"
      [title]="'wfm.ta.page.employee.timesheet.notes.addNote' | transloco"
      [hideSubmitButton]="!canAdd()"
    >
      <form nestedForm novalidate [formGroup]="form" [messages]="messages" (ngSubmit)="addNote()">
        <pxa-form-item>
          <pxa-select
            formControlName="item"
            [label]="attachTo | transloco"
            [placeholder]="'wfm.ta.controls.form.action.select' | transloco"
            [config]="items()"
          />
        </pxa-form-item>
        <pxa-form-item [wrapInItem]="false">
          <orvo-input-container block noBottomMargin>
            <orvo-label>{{ noteLabel | transloco }}</orvo-label>
            <orvo-textarea formControlName="note" rows="4" autocapitalize="sentences" [maxlength]="mostLetters" />
          </orvo-input-container>
          <p data-automation="note-length">{{ notesCount() }}/{{ mostLetters }}</p>
        </pxa-form-item>
      </form>
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
    form {
      display: grid;
      gap: 20px;
    }
    p {
      margin: 0;
      text-align: end;
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class WfmAddNoteModal {
  protected readonly change = formChange();
  private readonly entryTexts = inject(TimesheetEntryTexts);
  private readonly say = inject(FieldMessages);

  /** What the note can be about, in the order in which it is offered. */
  readonly noteItems = input.required<readonly NoteTarget[]>();
  /** Chosen already, for whoever comes from one of them. */
  readonly about = input<NoteTarget>();
  readonly timeZone = input<string>();
  /** A manager writes about somebody else's day. */
  readonly isManager = input(false);
  readonly durationTimeFormatDisplayOption = input<WfmDurationDisplayOption>();

  protected readonly attachTo = ATTACH_TO;
  protected readonly noteLabel = NOTE;
  protected readonly mostLetters = MAX_NOTES_SIZE;
  protected readonly messages: FormMessages = { item: this.say.of(ATTACH_TO), note: this.say.of(NOTE) };
  protected readonly form = new FormGroup({
    item: new FormControl<NoteTarget | null>(null, Validators.required),
    note: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });

  private readonly selectedItem = toSignal(this.form.controls.item.valueChanges, { initialValue: null });
  private readonly text = toSignal(this.form.controls.note.valueChanges, { initialValue: '' });
  protected readonly notesCount = computed(() => this.text().length);
  protected readonly canAdd = computed(() => !!this.selectedItem() && !!this.text().trim());

  protected readonly items = computed(() =>
    oneOf(
      ATTACH_TO,
      this.noteItems().map((value) => ({ value, label: { value: this.getItemDropdownText(value) } })),
    ),
  );

  constructor() {
    effect(() => {
      const about = this.about();
      if (about) untracked(() => this.form.controls.item.setValue(about));
    });
  }

  private getItemDropdownText({ date, timesheetEditUuid: _, punchUuid: __, ...part }: NoteTarget): string {
    const [timeZone, durationTimeFormatDisplayOption] = [this.timeZone(), this.durationTimeFormatDisplayOption()];
    const context = { currentDayDate: date, timeZone, durationTimeFormatDisplayOption };
    const day = { detail: { part: { timeCode: DAY_ITSELF } } };
    return (
      (Object.keys(part).length > 0 && this.entryTexts.getNotePart({ detail: { part } }, context)) ||
      this.entryTexts.getNotePart(day, context)
    );
  }

  protected addNote(): void {
    const item = this.selectedItem();
    if (!item || !this.canAdd()) return;
    const { date, timesheetEditUuid, punchUuid } = item;
    const [note, isManager] = [{ date, text: this.text() }, this.isManager()];
    if (timesheetEditUuid) {
      const addEditNote = { ...note, timesheetEditUuid: String(timesheetEditUuid) };
      this.change.dispatch(timesheetActions.wfmApiAddTimesheetEditNote({ payload: { addEditNote, isManager } }));
    } else if (punchUuid) {
      const addPunchNote = { ...note, punchUuid: String(punchUuid) };
      this.change.dispatch(timesheetActions.wfmApiAddTimesheetPunchNote({ payload: { addPunchNote, isManager } }));
    } else {
      this.change.dispatch(timesheetActions.wfmApiAddTimesheetDayNote({ payload: { addDayNote: note, isManager } }));
    }
  }
}
