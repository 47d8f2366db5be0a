import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  OnInit,
  afterNextRender,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import { debounceTime, tap } from 'rxjs';
import { parseClock } from '../../core/dates/clock-time';
import { toDay } from '../../core/dates/date-format';
import { instantAt, today } from '../../core/dates/instant';
import { CalendarDay } from '../../core/dates/time-kinds';
import { ModalController } from '../../core/overlays/modal-controller';
import { FieldMessages } from '../../ui-kit/forms/field-messages';
import { FormMessages } from '../../ui-kit/forms/nested-form.directive';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PerformancePerson } from '../performance/performance.model';
import { PerformancePipesModule } from '../performance/performance.pipes';
import { CheckIn, CheckInChange, CheckInSubmission, CheckInTopic } from './check-in.model';
import { CHECKIN_MEETING_EDIT_MODAL } from './checkin-meeting-edit-modal';
import { CheckinTopicEditFormComponent, TopicForm } from './checkin-topic-edit-form.component';

const CHECKIN_TITLE_MAX_LENGTH = 200;
const CHECKIN_TOPIC_TITLE_MAX_LENGTH = 200;
const CHECKIN_TOPIC_NOTES_MAX_LENGTH = 10_000;
/** After the last key. */
const AUTOSAVE_DELAY = 1500;

const topicForm = ({ title, notes }: CheckInTopic = {}): TopicForm =>
  new FormGroup({
    title: new FormControl(title ?? '', { nonNullable: true }),
    notes: new FormControl(notes ?? '', { nonNullable: true }),
  });

/** What was talked about. It is saved while the user writes. */
@Component({
  selector: 'pxa-checkin-meeting-edit-form',
  imports: [CheckinTopicEditFormComponent, PerformancePipesModule, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form
      [hideDismissButton]="true"
      [title]="'mobile.perf.checkins.oneOnOneMeetingTitle' | transloco"
      [subtitle]="'mobile.perf.checkins.edit.sharedWith' | transloco: { name: participant() | performanceFullName }"
      [saving]="manualSaveInProgress()"
    >
      <form nestedForm [formGroup]="form" [messages]="messages()" (ngSubmit)="onManualSave()">
        @if (lockExpired()) {
          <orvo-banner inline isOpen type="warning" role="alert">
            <p>{{ 'mobile.perf.checkins.edit.lockExpired.unsaved' | transloco }}</p>
            <button type="button" class="link" (click)="saveAsCopy()">
              {{ 'mobile.perf.checkins.edit.lockExpired.saveAsCopy' | transloco }}
            </button>
          </orvo-banner>
        } @else if (saveError()) {
          <orvo-banner inline isOpen type="warning" role="alert">
            <p>{{ 'mobile.perf.checkins.edit.header.saveError' | transloco }}</p>
            @if (meeting()?.id) {
              <button type="button" class="link" (click)="reload.emit()">
                {{ 'mobile.perf.checkins.edit.reload' | transloco }}
              </button>
            }
          </orvo-banner>
        } @else {
          <orvo-banner inline isOpen type="info">
            <p>{{ 'mobile.perf.checkins.edit.header1' | transloco }}</p>
            <p>
              {{ 'mobile.perf.checkins.edit.header2' | transloco: { firstName: participant() | performanceFirstName } }}
            </p>
          </orvo-banner>
        }
        <pxa-form-item>
          <pxa-date-input
            formControlName="date"
            [required]="true"
            [canBackwardsSelected]="true"
            [label]="'mobile.time.date' | transloco"
            [modalTitle]="'mobile.time.date' | transloco"
          />
        </pxa-form-item>
        <div>
          <pxa-text-field
            autocapitalize="sentences"
            [control]="form.controls.title"
            [label]="'mobile.perf.checkins.edit.meetingTitlePlaceholder' | transloco"
            [maxlength]="titleMaxLength"
          />
          <p class="counter">{{ form.controls.title.value.length }} / {{ titleMaxLength }}</p>
        </div>
        @for (topic of topics.controls; track topic) {
          <pxa-performance-checkin-topic-edit-form
            [topicFormGroup]="topic"
            [topicIndex]="$index"
            [topicCount]="topics.length"
            [titleMaxLength]="topicTitleMaxLength"
            [notesMaxLength]="topicNotesMaxLength"
            (removed)="removeTopic($index)"
          />
        }
        <orvo-button type="button" emphasis="mid" (click)="addTopic()">{{
          'mobile.perf.checkins.edit.addTalkingPoint' | transloco
        }}</orvo-button>
        <orvo-button type="button" emphasis="low" data-automation="checkin-cancel" (click)="leave()">{{
          'pellix.Cancel' | transloco
        }}</orvo-button>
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
    }
    .counter {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
      text-align: end;
    }
    .link {
      min-height: var(--orvo_sys_touch_target);
      padding: 0;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      text-align: start;
      text-decoration: underline;
      cursor: pointer;
    }
  `,
})
export class CheckinMeetingEditFormComponent implements OnInit {
  private readonly modals = inject(ModalController);
  private readonly say = inject(FieldMessages);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly currentPersonId = input.required<string>();
  readonly participant = input.required<PerformancePerson>();
  readonly meeting = input<CheckIn>();
  readonly saveError = input(false);
  readonly lockExpired = input(false);
  readonly manualSaveInProgress = input(false);
  readonly autoSaveInProgress = input(false);

  readonly submitted = output<CheckInSubmission>();
  /** Whether something was left unsaved. */
  readonly cancelled = output<boolean>();
  readonly reload = output();

  protected readonly titleMaxLength = CHECKIN_TITLE_MAX_LENGTH;
  protected readonly topicTitleMaxLength = CHECKIN_TOPIC_TITLE_MAX_LENGTH;
  protected readonly topicNotesMaxLength = CHECKIN_TOPIC_NOTES_MAX_LENGTH;
  protected readonly topics = new FormArray<TopicForm>([]);
  protected readonly form = new FormGroup({
    date: new FormControl<CalendarDay | null>(null, Validators.required),
    title: new FormControl('', { nonNullable: true, validators: Validators.maxLength(CHECKIN_TITLE_MAX_LENGTH) }),
    topics: this.topics,
  });
  protected readonly messages = computed((): FormMessages => ({
    date: { required: this.say.required('mobile.time.date') },
    title: { maxlength: this.say.invalid('mobile.perf.checkins.edit.meetingTitlePlaceholder') },
  }));

  /** Something was written that no save has taken yet. */
  private readonly hasNews = signal(false);
  /** The user has paused. */
  private readonly isSaveDue = signal(false);

  constructor() {
    // one after the other: two first saves would make two meetings
    effect(() => {
      if (!this.isSaveDue() || this.autoSaveInProgress() || this.manualSaveInProgress()) return;
      untracked(() => {
        this.isSaveDue.set(false);
        if (!this.form.valid) return;
        if (this.isWorthSaving()) this.send(true);
        // it is empty: leaving loses nothing
        else this.hasNews.set(false);
      });
    });
    // leaving loses nothing once it is saved, and needs no question; whether it is, only the outcome tells
    effect(() => {
      const isSaved = !this.hasUnsavedChanges() && !this.autoSaveInProgress() && !this.manualSaveInProgress();
      untracked(() => (isSaved ? this.form.markAsPristine() : this.form.markAsDirty()));
    });
  }

  ngOnInit(): void {
    const { title, schedule, topics } = this.meeting() ?? {};
    this.form.patchValue({ title: title ?? '', date: toDay(schedule?.startAt) ?? today() });
    for (const topic of topics?.length ? topics : [{}]) this.topics.push(topicForm(topic));
    this.form.valueChanges
      .pipe(
        tap(() => this.hasNews.set(true)),
        debounceTime(AUTOSAVE_DELAY),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => this.isSaveDue.set(true));
  }

  hasUnsavedChanges(): boolean {
    return this.hasNews() || this.saveError();
  }

  protected addTopic(): void {
    this.topics.push(topicForm());
    // it pushes the button down, maybe off the screen
    const lead = (): void => {
      const added = [...this.host.querySelectorAll('pxa-performance-checkin-topic-edit-form h3')].at(-1) as HTMLElement;
      added.focus({ preventScroll: true });
      added.scrollIntoView({ block: 'center' });
    };
    afterNextRender(lead, { injector: this.injector });
  }
  protected removeTopic(index: number): void {
    this.topics.removeAt(index);
  }

  protected onManualSave(): void {
    if (this.form.invalid || this.manualSaveInProgress()) return;
    this.isSaveDue.set(false);
    this.send(false);
  }

  protected saveAsCopy(): void {
    if (this.form.invalid || this.manualSaveInProgress()) return;
    this.hasNews.set(false);
    const checkin = { ...this.change(), id: undefined, updatedAtOrBefore: undefined };
    this.submitted.emit({ autosave: false, asCopy: true, checkin });
  }

  protected leave(): void {
    this.cancelled.emit(this.hasUnsavedChanges());
    void this.modals.dismiss(undefined, undefined, CHECKIN_MEETING_EDIT_MODAL);
  }

  private send(autosave: boolean): void {
    this.hasNews.set(false);
    this.submitted.emit({ autosave, checkin: this.change() });
  }

  /** The other person sees each meeting that there is: none is made of an empty form. */
  private isWorthSaving(): boolean {
    const { id, title, topics } = this.change();
    return !!id || !!title.trim() || topics.length > 0;
  }

  private change(): CheckInChange {
    const { id, templateId, updatedAt, updatedAtOrBefore, schedule } = this.meeting() ?? {};
    const { title, date, topics } = this.form.getRawValue();
    return {
      title,
      participants: [this.currentPersonId(), this.participant().id],
      schedule: this.scheduleOn(date ?? today(), schedule),
      topics: topics.filter((topic) => topic.title.trim() || topic.notes.trim()),
      ...(id ? { id, updatedAtOrBefore: updatedAtOrBefore ?? updatedAt } : templateId && { templateId }),
    };
  }

  /** A meeting on the same day keeps its time. Otherwise noon: that is the same day for nearly everybody. */
  private scheduleOn(day: CalendarDay, before: CheckIn['schedule']): CheckInChange['schedule'] {
    const { startAt, endAt } = before ?? {};
    if (startAt && toDay(startAt) === day) return { startAt, endAt };
    const noon = instantAt(day, parseClock('12:00')!);
    return { startAt: noon, endAt: noon };
  }
}
