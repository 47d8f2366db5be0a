import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { Changes } from '../../core/changes/changes.service';
import { RecordsToEdit } from '../../core/changes/records-to-edit';
import { formatDate } from '../../core/dates/date-format';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { fullName } from '../../core/employee-data/people/person-name';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AlertsService } from '../../core/overlays/alerts.service';
import { FormDialogs } from '../../core/overlays/form-dialogs.service';
import { activeLanguage } from '../../core/text/active-language';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { noteActions } from './development.actions';
import { Note, NoteLinkType } from './development.model';
import { COMPETENCY_DETAIL_PAGE, EMPLOYEE_GOAL_DETAIL_PAGE } from './development.pages';
import { selectCompetencyById, selectGoalById, selectNoteById } from './development.state';
import { editNote } from './note-dialogs';
import { viewedPerson } from './person-keys';
import { creatorName } from './talent-list-items.module';

/** A whole note, and the goal or the competency that it belongs to. */
@Component({
  selector: 'pxa-view-note-page',
  imports: [IonCard, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      defaultHref="/home"
      [employeeId]="person.id"
      [pageTitle]="
        (noteDate() ? 'mobile.notes.noteDate' : 'mobile.notes.noteDetails') | transloco: { noteDate: noteDate() }
      "
      [actions]="actions()"
    >
      @if (about(); as name) {
        <p>{{ 'mobile.notes.aboutEmployee' | transloco: { forEmployeeName: name } }}</p>
      }
    </pxa-app-bar>
    <ion-content class="lum-list">
      <ng-container *pxaLoaded="note(); retry: load; let note">
        <ion-card>
          <div class="card">
            @if (getWrittenBy(note); as name) {
              <p class="author">{{ 'mobile.notes.writtenBy' | transloco: { name } }}</p>
            }
            <div
              pxaOuterLinks
              [class.typed]="!hasMarkup(note)"
              [innerHTML]="note.content | pxaSanitizeHtml"
              data-automation="note-content"
            ></div>
          </div>
        </ion-card>
        @if (linkedItem(); as item) {
          <pxa-section-heading [label]="'mobile.notes.thisNoteIsLinkedTo' | transloco" />
          <ul pxaRows>
            <li>
              <button pxaRow type="button" data-automation="linked-item" (click)="navigateToLinkedItem()">
                {{ item.title }}
                <span rowLine>{{ linkedItemType() | transloco }}</span>
                @if (note.percentComplete; as percentComplete) {
                  <span rowLine>{{ 'mobile.goals.note.progressUpdate' | transloco: { percentComplete } }}</span>
                }
              </button>
            </li>
          </ul>
        }
      </ng-container>
    </ion-content>
  `,
  styleUrl: './detail-card.css',
  styles: `
    .author {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
    .typed {
      white-space: pre-line;
    }
  `,
})
export class ViewNotePage {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly dialogs = inject(FormDialogs);
  private readonly alerts = inject(AlertsService);
  private readonly changes = inject(Changes);
  private readonly records = inject(RecordsToEdit);
  private readonly language = activeLanguage();
  private readonly noteId = inject(ActivatedRoute).snapshot.paramMap.get('noteId') ?? '';

  protected readonly person = viewedPerson();
  protected readonly note = computed(() =>
    this.store.selectSignal(selectNoteById({ employeeId: this.person.key(), noteId: this.noteId }))(),
  );
  protected readonly noteDate = computed(() => formatDate(this.note().value?.createDate, this.language()));
  protected readonly about = computed(() => {
    const { forFirstName: firstName, forPreferredName, forLastName: lastName } = this.note().value ?? {};
    return fullName({ preferredName: forPreferredName, firstName, lastName });
  });

  protected readonly linkedItem = computed(() => {
    const { type, parentId } = this.note().value ?? {};
    if (!parentId || type === NoteLinkType.General) return null;
    const [employeeId, id] = [this.person.key(), String(parentId)];
    return type === 'G'
      ? this.store.selectSignal(selectGoalById({ employeeId, goalId: id }))().value
      : this.store.selectSignal(selectCompetencyById({ employeeId, competencyId: id }))().value;
  });
  protected readonly linkedItemType = computed(() =>
    this.note().value?.type === 'G' ? 'mobile.goals.goal' : 'mobile.competencies.competency',
  );

  private readonly myEeid = toSignal(inject(MyselfDataService).getMyEeid());
  /** Only who has written a note changes it. */
  protected readonly actions = computed((): readonly PageAction[] => {
    const note = this.note().value;
    if (!note || note.createdByEeid !== this.myEeid()) return [];
    return [
      {
        icon: 'trash-outline',
        description: { translationKey: 'pellix.Delete' },
        isPrimary: true,
        daKey: 'delete-note',
        handler: () => void this.deleteNote(note),
      },
      {
        icon: 'create-outline',
        description: { translationKey: 'pellix.Edit' },
        isPrimary: true,
        daKey: 'edit-note',
        handler: () => void editNote(this.dialogs, this.newest),
      },
    ];
  });

  private isShown = true;

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.Notes');
  }

  ionViewWillEnter(): void {
    this.isShown = true;
  }
  ionViewWillLeave(): void {
    this.isShown = false;
  }

  protected readonly load = (): void => {
    const [employeeId, { noteId }] = [this.person.key(), this];
    if (employeeId) this.store.dispatch(noteActions.loadNoteDetail({ payload: { employeeId, noteId } }));
  };

  private readonly newest = async (): Promise<Note | null> => {
    const changedBy = [noteActions.updateNote.type, noteActions.deleteNote.type];
    return (await this.records.newest(this.note, { load: this.load, changedBy })).value;
  };

  protected getWrittenBy(note: Note): string {
    return creatorName(note);
  }
  /** Text that was typed as such has lines of its own. */
  protected hasMarkup({ content }: Note): boolean {
    return /<\w/.test(content);
  }

  private async deleteNote(note: Note): Promise<void> {
    const isSure = await this.alerts.ask(
      { header: 'mobile.notes.delete.header', message: 'mobile.notes.delete.message' },
      { cancel: 'pellix.Cancel', confirm: 'pellix.Delete', isDestructive: true },
    );
    if (!isSure) return;
    this.changes.dispatch(noteActions.deleteNote({ payload: { note } })).subscribe(({ kind }) => {
      // unless the user has gone on meanwhile
      if (kind === 'saved' && this.isShown) this.navigation.back();
    });
  }

  protected navigateToLinkedItem(): void {
    const { type, parentId } = this.note().value ?? {};
    if (!parentId) return;
    const employeeId = this.person.id;
    if (type === 'G') this.navigation.forward(EMPLOYEE_GOAL_DETAIL_PAGE, { params: { employeeId, goalId: parentId } });
    else this.navigation.forward(COMPETENCY_DETAIL_PAGE, { params: { employeeId, competencyId: parentId } });
  }
}
