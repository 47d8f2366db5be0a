/*
 * Shows one goal, picked from the store by the person's key and the goal id of the route, together
 * with its facts and notes. The constructor asks for no goal: EmployeeGoalsEffects loads it on
 * navigation, and load() repeats that request for a retry or a pull on the notes. The answer comes
 * back through the selector, and the computed values follow it. The ring, the button and the page
 * actions all end in the same method, which opens the note dialog and differs only in the title it
 * is given.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { formatDate } from '../../core/dates/date-format';
import { FormDialogs } from '../../core/overlays/form-dialogs.service';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { ProgressRingComponent } from '../../ui-kit/charts/progress-ring.component';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { ValueRow } from '../../ui-kit/value-rows/value-rows.component';
import { DescriptionComponent } from './description.component';
import { goalActions } from './development.actions';
import { NoteLinkType } from './development.model';
import { selectGoalById } from './development.state';
import { addNoteAction, createNote } from './note-dialogs';
import { NotesComponent } from './notes.component';
import { notesOn } from './notes-on';
import { viewedPerson } from './person-keys';
import { creatorName } from './talent-list-items.module';

/**
 * A translation key with two uses: it labels the button and the page action, and it becomes the
 * title of the dialog that they open.
 */
const UPDATE_PROGRESS = 'mobile.goals.updateProgress';

/** One goal of one person: how far it has come, and what has been written about it. */
@Component({
  selector: 'pxa-employee-goal-detail-page',
  imports: [
    DescriptionComponent,
    IonButton,
    IonCard,
    IonContent,
    NotesComponent,
    ProgressRingComponent,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      defaultHref="/home"
      [employeeId]="person.id"
      [pageTitle]="'mobile.goals.goal' | transloco"
      [actions]="showGoalActions()"
    />
    <ion-content class="lum-list">
      <ng-container *pxaLoaded="goal(); retry: load; let goal">
        <ion-card>
          <div class="card">
            <h2>{{ goal.title }}</h2>
            @if (goal.canUpdateProgress) {
              <div class="progress">
                @if (notes.canCreate()) {
                  <!-- the button below does the same by keyboard; a screen reader reads the progress here -->
                  <button
                    type="button"
                    class="ring"
                    tabindex="-1"
                    (click)="presentCreateGoalNoteModal('pellix.addUpdateAndEditProgress')"
                  >
                    <pxa-charts-progress-ring
                      active
                      [value]="goal.percentComplete"
                      [label]="'pellix.Complete' | transloco"
                    />
                  </button>
                  <ion-button
                    fill="outline"
                    shape="round"
                    data-automation="update-progress"
                    (click)="presentCreateGoalNoteModal(updateProgress)"
                    >{{ updateProgress | transloco }}</ion-button
                  >
                } @else {
                  <pxa-charts-progress-ring [value]="goal.percentComplete" [label]="'pellix.Complete' | transloco" />
                }
              </div>
            }
          </div>
        </ion-card>
        @if (goal.description; as description) {
          <pxa-section-heading [label]="'mobile.time.description' | transloco" />
          <ion-card>
            <div class="card"><pxa-description [heading]="goal.title" [description]="description" /></div>
          </ion-card>
        }
        <ion-card><pxa-value-rows [rows]="facts()" /></ion-card>
        @if (notes.canView()) {
          <pxa-section-heading [label]="'pellix.Notes' | transloco" [actions]="addNote()" />
          <pxa-notes [messageWrapInCard]="true" [list]="notes.list()" (pulled)="load()" />
        }
      </ng-container>
    </ion-content>
  `,
  styleUrl: './detail-card.css',
  styles: `
    .ring {
      padding: 0;
      border: 0;
      border-radius: 50%;
      background: none;
      color: inherit;
      cursor: pointer;
    }
  `,
})
export class EmployeeGoalDetailPageComponent {
  protected readonly updateProgress = UPDATE_PROGRESS;
  private readonly store = inject(Store);
  private readonly dialogs = inject(FormDialogs);
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();
  /**
   * Read once from the snapshot, so an instance of this page stays with the goal it was created
   * for. The fallback keeps null out of the selector and the actions.
   */
  private readonly goalId = inject(ActivatedRoute).snapshot.paramMap.get('goalId') ?? '';

  protected readonly person = viewedPerson();
  /**
   * The selector is made inside the computed, so another person key leads to another entry of the
   * store. Calling the inner signal right away makes the computed depend on the store's value too,
   * not only on the key.
   */
  protected readonly goal = computed(() =>
    this.store.selectSignal(selectGoalById({ employeeId: this.person.key(), goalId: this.goalId }))(),
  );
  /**
   * Tied to this goal by type and id. The template and both lists of actions ask this one object
   * for canCreate, so whatever leads to a new note follows the same right.
   */
  protected readonly notes = notesOn(this.person, NoteLinkType.Goal, this.goalId);
  /**
   * Empty as long as there is no goal value. After that the due date always has a row, with a text
   * of its own when there is no date, while the creator has one only if creatorName gives
   * something. A goal without a date and without a creator thus yields exactly one row. Reading
   * the language signal formats the date again when the language changes, but only for a goal that
   * has one.
   */
  protected readonly facts = computed((): readonly ValueRow[] => {
    const { value } = this.goal();
    if (!value) return [];
    const dueDate = value.dueDate
      ? formatDate(value.dueDate, this.language())
      : this.texts.translate('mobile.goals.noDueDate');
    const creator = creatorName(value);
    return [
      { value: dueDate, label: this.texts.translate('pellix.DueDate') },
      ...(creator ? [{ value: creator, label: this.texts.translate('mobile.goals.createdBy') }] : []),
    ];
  });

  /**
   * A list of one action or none, in the form that the section heading takes.
   */
  protected readonly addNote = computed(() =>
    this.notes.canCreate() ? [addNoteAction(() => this.presentCreateGoalNoteModal('mobile.notes.newNote'))] : [],
  );

  /** Also at the end of a long list of notes. */
  protected readonly showGoalActions = computed((): readonly PageAction[] => {
    // The actions wait for the goal itself, since the dialog needs it as the parent of the note.
    const goal = this.goal().value;
    if (!goal || !this.notes.canCreate()) return [];
    // With canUpdateProgress there are two actions, the new note first and the progress second;
    // otherwise only the first.
    const titles = ['mobile.notes.newNote', ...(goal.canUpdateProgress ? [UPDATE_PROGRESS] : [])];
    return titles.map((translationKey) => ({
      label: { translationKey },
      // The key that labels the action is passed on as the title of the dialog, so the two can't
      // differ.
      handler: () => this.presentCreateGoalNoteModal(translationKey),
    }));
  });

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.goals.goal');
  }

  /**
   * An arrow function in a field, because the template hands it over as a value in "retry: load";
   * an ordinary method would lose its "this" there.
   */
  protected readonly load = (): void => {
    const employeeId = this.person.key();
    // Without a person key there is nobody to load for, and nothing is dispatched.
    if (employeeId)
      this.store.dispatch(goalActions.loadEmployeeGoalDetail({ payload: { employeeId, goalId: this.goalId } }));
  };

  protected presentCreateGoalNoteModal(title: string): void {
    // Both are read at the moment of the tap, so the dialog gets the goal as it is in the store
    // then. If either is lacking, no dialog opens. Nothing here waits for the dialog to close.
    const [employeeId, noteParent] = [this.person.key(), this.goal().value];
    const parentType = NoteLinkType.Goal;
    if (employeeId && noteParent) void createNote(this.dialogs, { employeeId, noteParent, parentType, title });
  }
}
