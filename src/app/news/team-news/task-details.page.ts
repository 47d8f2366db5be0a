import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { Change } from '../../core/changes/change';
import { Changes } from '../../core/changes/changes.service';
import { formatDate } from '../../core/dates/date-format';
import { dayAt, parseInstant } from '../../core/dates/instant';
import { CalendarDay } from '../../core/dates/time-kinds';
import { NavigationService } from '../../core/navigation/navigation.service';
import { shownPage } from '../../core/navigation/shown-page';
import { TaskAssignmentDetails } from '../../core/news/suggested-tasks.service';
import { selectTaskAssignmentDetails, taskAssignmentActions } from '../../core/news/task-assignments';
import { AlertsService } from '../../core/overlays/alerts.service';
import { activeLanguage } from '../../core/text/active-language';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { InboxDetailPersonComponent } from '../../ui-kit/people/inbox-detail-person.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { TaskAssignmentChanges } from './task-assignment-changes';
import { TEAM_NEWS_LIST_PAGE } from './team-news.pages';

/** What a manager gave somebody to do, and what became of it. */
@Component({
  selector: 'pxa-task-details-page',
  imports: [InboxDetailPersonComponent, IonCard, IonContent, ReactiveFormsModule, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/team-news" [pageTitle]="'mobile.talent.taskDetails' | transloco" [actions]="actions()" />
    <ion-content class="lum-list">
      <ng-container *pxaLoaded="assignment(); retry: refresh; let task">
        <ion-card>
          <pxa-inbox-detail-person
            [employeeId]="task.eeid"
            [name]="task.employeeName"
            [label]="'pellix.For' | transloco"
            (personClicked)="goToProfile(task.eeid)"
          />
        </ion-card>
        <pxa-section-heading [label]="'mobile.talent.taskDetails' | transloco" />
        <ion-card>
          <dl>
            <div>
              <dt>{{ 'pellix.Task' | transloco }}</dt>
              <dd>{{ task.task }}</dd>
            </div>
            @if (task.taskDetails) {
              <div>
                <dt>{{ 'pellix.Details' | transloco }}</dt>
                <dd pxaOuterLinks [innerHTML]="task.taskDetails | pxaSanitizeHtml"></dd>
              </div>
            }
            @for (row of rowsOf(task); track row.label) {
              <div>
                <dt>{{ row.label | transloco }}</dt>
                <dd>{{ row.text }}</dd>
              </div>
            }
          </dl>
          @if (!task.completedDate) {
            <pxa-date-input
              [formControl]="dueDate"
              [label]="'pellix.Due' | transloco"
              [modalTitle]="'mobile.team.news.selectDueDate' | transloco"
            />
          }
        </ion-card>
      </ng-container>
    </ion-content>
  `,
  styles: `
    dl {
      margin: 0;
      padding: var(--orvo_sys_space_s) var(--orvo_sys_space_l);
    }
    div {
      padding-block: var(--orvo_sys_space_s);
      overflow-wrap: anywhere;
    }
    pxa-date-input {
      display: block;
      padding: 0 var(--orvo_sys_space_l) var(--orvo_sys_space_l);
    }
    dt {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
    dd {
      margin: 0;
    }
  `,
})
export class TaskDetailsPageComponent {
  private readonly store = inject(Store);
  private readonly tasks = inject(TaskAssignmentChanges);
  private readonly changes = inject(Changes);
  private readonly alerts = inject(AlertsService);
  private readonly navigation = inject(NavigationService);
  private readonly language = activeLanguage();
  private readonly isOnPage = shownPage();
  private readonly assignmentId = inject(ActivatedRoute).snapshot.paramMap.get('assignmentId') ?? '';

  protected readonly assignment = this.store.selectSignal(
    selectTaskAssignmentDetails({ assignmentId: this.assignmentId }),
  );
  protected readonly dueDate = new FormControl<CalendarDay | null>(null);
  /** For another try, when they couldn't be sent. */
  private comments = '';

  protected readonly actions = computed((): readonly PageAction[] => {
    const task = this.assignment().value;
    if (!task) return [];
    const remove = {
      label: { translationKey: 'pellix.Delete' },
      isDestructive: true,
      handler: () => void this.remove(task),
    };
    const complete = {
      label: { translationKey: 'mobile.team.news.completeTask' },
      isPrimary: true,
      handler: () => void this.complete(),
    };
    return task.completedDate ? [remove] : [complete, remove];
  });

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.talent.taskDetails');
    this.refresh();
    effect(() => {
      const task = this.assignment().value;
      if (task) untracked(() => this.dueDate.setValue(this.dueDay(task), { emitEvent: false }));
    });
    this.dueDate.valueChanges.subscribe((day) => this.move(day));
  }

  protected readonly refresh = (): void =>
    this.store.dispatch(taskAssignmentActions.loadTaskAssignment({ payload: { assignmentId: this.assignmentId } }));

  /** Until a task is completed, the day on which it is due is a field of its own. */
  protected rowsOf(task: TaskAssignmentDetails) {
    const { assignedDate, completedDate, comments } = task;
    return [
      { label: 'pellix.Assigned', text: assignedDate },
      { label: 'pellix.Completed', text: completedDate },
      { label: 'pellix.Due', text: completedDate && formatDate(this.dueDay(task), this.language()) },
      { label: 'pellix.Comments', text: comments },
    ].filter(({ text }) => text);
  }

  protected dueDay({ dueDate }: TaskAssignmentDetails): CalendarDay | null {
    const moment = parseInstant(dueDate);
    return moment && dayAt(moment);
  }

  protected goToProfile(id: string): void {
    this.navigation.forward('PersonHubPage', { params: { id } });
  }

  private async complete(): Promise<void> {
    const comments = await this.alerts.askForText(
      { header: 'pellix.HowDidItGo', message: '' },
      { cancel: 'pellix.Cancel', confirm: 'mobile.team.news.completeTask' },
      'pellix.Comments',
      this.comments,
    );
    if (comments === undefined) return;
    this.comments = comments;
    this.send('complete', comments, this.tasks.completion(this.assignmentId, comments));
  }

  private move(day: CalendarDay | null): void {
    if (day) this.send('move', day, this.tasks.move(this.assignmentId, day));
  }

  private async remove({ task }: TaskAssignmentDetails): Promise<void> {
    const question = { message: 'mobile.team.news.deleteTask', values: { task } };
    if (!(await this.alerts.ask(question, { cancel: 'pellix.Cancel', confirm: 'pellix.Delete', isDestructive: true })))
      return;
    this.send('delete', null, this.tasks.deletion(this.assignmentId), () => this.navigation.back(TEAM_NEWS_LIST_PAGE));
  }

  private send(what: string, content: unknown, change: Change, saved?: () => void): void {
    this.changes.run(`Task assignment: ${what}`, content, change).subscribe(({ kind }) => {
      if (kind === 'saved' && this.isOnPage()) saved?.();
      // the page shows what was chosen
      if (kind === 'refused' || kind === 'offline') this.refresh();
    });
  }
}
