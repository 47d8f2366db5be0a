import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { addDays } from '../../core/dates/calendar-day';
import { clockTimeAt, instantAt, now, today } from '../../core/dates/instant';
import { CalendarDay } from '../../core/dates/time-kinds';
import { teamNewsActions } from '../../core/news/team-news.actions';
import { AlertsService } from '../../core/overlays/alerts.service';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { selectIsSavingTask, selectSuggestedTaskDetails } from './team-news.state';

const DAYS_TO_DO_IT = 7;

/** Makes a task of what was suggested, for later or as done already. */
@Component({
  selector: 'pxa-create-team-news-task-page',
  imports: [IonCard, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      [defaultHref]="'/team-news/' + params().teamNewsId"
      [pageTitle]="'mobile.team.news.newTask' | transloco"
      [actions]="actions()"
    />
    <ion-content class="lum-list form-page">
      <ng-container *pxaLoaded="task(); retry: load; let task">
        <ion-card>
          <form class="card" [formGroup]="form">
            <pxa-date-input
              [formControlName]="dueDateField"
              [label]="'pellix.DueDate' | transloco"
              [modalTitle]="'mobile.team.news.selectDueDate' | transloco"
              [clearInput]="true"
            />
            <p class="note">{{ 'mobile.team.news.dueDateOnlySeenByYou' | transloco }}</p>
            <p class="name">{{ params().employeeName }}</p>
            <p class="note">{{ 'mobile.talent.about' | transloco }}</p>
          </form>
        </ion-card>
        <pxa-section-heading [label]="'pellix.Details' | transloco" />
        <ion-card>
          <div class="card">
            <strong>{{ task.title }}</strong>
            @if (!task.isSystem && task.description) {
              <div class="description" pxaOuterLinks [innerHTML]="task.description | pxaSanitizeHtml"></div>
            }
          </div>
        </ion-card>
      </ng-container>
    </ion-content>
  `,
  styles: `
    .card {
      display: block;
      padding: var(--orvo_sys_space_l);
      overflow-wrap: anywhere;
    }
    p {
      margin: 0;
    }
    .name {
      margin-top: var(--orvo_sys_space_l);
      font: var(--orvo_sys_type_row);
    }
    .note {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
    .description {
      margin-top: var(--orvo_sys_space_s);
    }
  `,
})
export class CreateTeamNewsTaskPage {
  private readonly store = inject(Store);
  private readonly alerts = inject(AlertsService);
  private readonly route = inject(ActivatedRoute);

  private readonly query = toSignal(this.route.queryParamMap, { initialValue: this.route.snapshot.queryParamMap });
  protected readonly params = computed(() => ({
    teamNewsId: Number(this.query().get('teamNewsId')),
    suggestedTaskId: Number(this.query().get('suggestedTaskId')),
    eeid: this.query().get('eeid') ?? '',
    employeeName: this.query().get('employeeName') ?? '',
  }));
  protected readonly task = computed(() => this.store.selectSignal(selectSuggestedTaskDetails(this.params()))());
  private readonly isSaving = this.store.selectSignal(selectIsSavingTask);

  protected readonly dueDateField = 'dueDate';
  protected readonly form = new FormGroup({
    [this.dueDateField]: new FormControl<CalendarDay | null>(addDays(today(), DAYS_TO_DO_IT)),
  });

  /** For another try, when they couldn't be sent. */
  private comments = '';

  protected readonly actions = computed((): PageAction[] => {
    const disabled = !this.task().value || this.isSaving();
    return [
      { label: { translationKey: 'pellix.Save' }, isPrimary: true, disabled, handler: () => this.saveTask() },
      { label: { translationKey: 'mobile.team.news.completeTask' }, disabled, handler: () => void this.completeTask() },
    ];
  });

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.team.news.newTask');
    // the next task may be made on the same page
    const task = computed(() => JSON.stringify(this.params()));
    effect(() => {
      task();
      untracked(() => this.form.reset({ [this.dueDateField]: addDays(today(), DAYS_TO_DO_IT) }));
      this.comments = '';
    });
  }

  protected readonly load = (): void => {
    const { teamNewsId, suggestedTaskId } = this.params();
    this.store.dispatch(teamNewsActions.loadSuggestedTaskDetails({ payload: { teamNewsId, suggestedTaskId } }));
  };

  protected saveTask(): void {
    const day = this.form.value[this.dueDateField];
    // the server wants a moment: the one at which the task was given, on that day
    const dueDate = day ? instantAt(day, clockTimeAt(now())) : null;
    this.store.dispatch(teamNewsActions.createTeamNewsTask({ payload: { ...this.asked(), dueDate } }));
  }

  protected async completeTask(): Promise<void> {
    const answers = { cancel: 'pellix.Cancel', confirm: 'mobile.team.news.completeTask' };
    const comments = await this.alerts.askForText(
      { header: 'pellix.HowDidItGo', message: '' },
      answers,
      'pellix.Comments',
      this.comments,
    );
    if (comments === undefined) return;
    this.comments = comments;
    this.store.dispatch(teamNewsActions.completeTeamNewsTask({ payload: { ...this.asked(), comments } }));
  }

  private asked() {
    const { teamNewsId, suggestedTaskId, eeid } = this.params();
    return { teamNewsId, suggestedTaskId, eeid };
  }
}
