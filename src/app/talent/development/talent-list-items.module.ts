import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { take } from 'rxjs';
import { fullName } from '../../core/employee-data/people/person-name';
import { TeamDataFacade } from '../../core/employee-data/team/team-data.facade';
import { NavigationService } from '../../core/navigation/navigation.service';
import { numberFormatter } from '../../core/numbers/number-formatter';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { Assignee, Creator, Goal, Note, TeamGoal, joinIds } from './development.model';
import { EMPLOYEE_GOAL_DETAIL_PAGE, TEAM_GOAL_DETAIL_PAGE, VIEW_NOTE_PAGE } from './development.pages';

export const creatorName = (record: Creator): string =>
  fullName({
    preferredName: record.createdByPreferredName,
    firstName: record.createdByFirstName,
    lastName: record.createdByLastName,
  });

/** How far something has come: what is complete stands out, and so does what nobody has begun. */
@Component({
  selector: 'pxa-progress-mark',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.complete]': 'value() >= 100', '[class.not-begun]': 'value() === 0' },
  template: '{{ percent() }}',
  styles: `
    :host(.complete) {
      color: var(--orvo_sys_color_brand_onLight);
    }
    :host(.not-begun) {
      color: var(--orvo_sys_color_important);
    }
  `,
})
export class ProgressMarkComponent {
  private readonly language = activeLanguage();
  readonly value = input.required<number>();
  protected readonly percent = computed(() =>
    numberFormatter(this.language(), { style: 'percent' }).format(this.value() / 100),
  );
}

@Component({
  selector: 'pxa-goal-list-item',
  imports: [ProgressMarkComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button pxaRow type="button" (click)="open()">
      {{ goal().title }}
      @if (progress() !== null) {
        <pxa-progress-mark rowLine [value]="progress()!" />
      }
    </button>
  `,
})
export class GoalListItemComponent {
  private readonly navigation = inject(NavigationService);
  readonly goal = input.required<Goal>();
  readonly employeeId = input.required<string>();
  protected readonly progress = computed(() => {
    const { canUpdateProgress, percentComplete } = this.goal();
    return canUpdateProgress ? (percentComplete ?? null) : null;
  });

  protected open(): void {
    const params = { employeeId: this.employeeId(), goalId: this.goal().id };
    this.navigation.forward(EMPLOYEE_GOAL_DETAIL_PAGE, { params });
  }
}

@Component({
  selector: 'pxa-team-goal-list-item',
  imports: [ProgressMarkComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button pxaRow type="button" (click)="open()">
      {{ teamGoal().title }}
      <pxa-progress-mark rowLine [value]="teamGoal().percentComplete ?? 0" />
      <span rowLine>{{
        'mobile.goal.team.assigneesMessage' | transloco: { assigneesCount: teamGoal().assigneesCount }
      }}</span>
    </button>
  `,
})
export class TeamGoalListItemComponent {
  private readonly navigation = inject(NavigationService);
  readonly teamGoal = input.required<TeamGoal>();

  protected open(): void {
    this.navigation.forward(TEAM_GOAL_DETAIL_PAGE, { params: { goalId: this.teamGoal().id } });
  }
}

@Component({
  selector: 'pxa-note-list-item',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'list-item' },
  template: `
    <button pxaRow type="button" (click)="open()">
      <pxa-person-avatar
        rowIcon
        aria-hidden="true"
        [employeeId]="note().createdByEeid"
        [initials]="author() | pxaInitials"
      />
      {{ author() }}
      <span rowValue>{{ note().createDate | pxaDate }}</span>
      @if (subheading(); as line) {
        <span rowLine class="cut one">{{ line }}</span>
      }
      <span rowLine class="cut" [class.one]="subheading()" [innerHTML]="content() | pxaSanitizeHtml: 'NO_HTML'"></span>
    </button>
  `,
  styles: `
    pxa-person-avatar[rowIcon] {
      width: auto;
    }
    /* by style alone: a list can hold hundreds */
    .cut {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }
    .one {
      -webkit-line-clamp: 1;
    }
  `,
})
export class NoteListItemComponent {
  private readonly navigation = inject(NavigationService);
  private readonly texts = inject(ShownTexts);

  readonly note = input.required<Note>();
  readonly showUpdatedProgressTo = input(false);
  readonly showAboutSomeOne = input(false);

  protected readonly author = computed(() => creatorName(this.note()));
  /** A note that says nothing of the progress tells 0. */
  private readonly progress = computed(() => {
    const { percentComplete } = this.note();
    if (!this.showUpdatedProgressTo() || !percentComplete) return '';
    return this.texts.translate('mobile.goals.note.progressUpdate', { percentComplete });
  });
  protected readonly subheading = computed(() => {
    if (!this.showAboutSomeOne()) return this.progress();
    const { forFirstName, forPreferredName, forLastName } = this.note();
    const forEmployeeName = [forFirstName || forPreferredName, forLastName].filter(Boolean).join(' ');
    return this.texts.translate('mobile.notes.aboutEmployee', { forEmployeeName });
  });
  protected readonly content = computed(() => (this.showAboutSomeOne() && this.progress()) || this.note().content);

  protected open(): void {
    const { id, type, forEeid } = this.note();
    this.navigation.forward(VIEW_NOTE_PAGE, { params: { employeeId: forEeid, noteId: joinIds(id, type, ':') } });
  }
}

/** One of those who share a goal, and how far that person has come with it. */
@Component({
  selector: 'pxa-list-item-progress-bar',
  imports: [ProgressMarkComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ng-template #content>
      <span class="assignee">
        <pxa-person-avatar aria-hidden="true" [employeeId]="assignee().eeid" [initials]="name() | pxaInitials" />
        <span class="texts">
          {{ label() }}
          @if (showProgress()) {
            <pxa-progress-bar aria-hidden="true" [percentComplete]="value()" />
          }
        </span>
        @if (showProgress()) {
          <pxa-progress-mark [value]="value()" />
        }
      </span>
    </ng-template>
    @if (canSeeAssigneeDetail()) {
      <button pxaRow type="button" (click)="open()"><ng-container [ngTemplateOutlet]="content" /></button>
    } @else {
      <div pxaRow><ng-container [ngTemplateOutlet]="content" /></div>
    }
  `,
  styles: `
    .assignee {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_m);
    }
    .texts {
      flex: 1;
      min-width: 0;
    }
    pxa-progress-bar {
      margin-block-start: var(--orvo_sys_space_xs);
    }
  `,
})
export class ListItemProgressBarComponent {
  private readonly navigation = inject(NavigationService);
  private readonly team = inject(TeamDataFacade);

  readonly assignee = input.required<Assignee>();
  readonly goalId = input<string>('');
  readonly label = input('');
  readonly value = input(0);
  readonly showProgress = input(true);
  readonly canSeeAssigneeDetail = input(true);
  protected readonly name = computed(() => fullName(this.assignee()));

  /** Only a page of the team is known: the number alone opens the goal as well. */
  protected open(): void {
    const { eeid } = this.assignee();
    this.team
      .getTeamMemberEmployeeId(eeid)
      .pipe(take(1))
      .subscribe((memberId) => {
        const params = { employeeId: memberId || eeid, goalId: this.goalId() };
        this.navigation.forward(EMPLOYEE_GOAL_DETAIL_PAGE, { params });
      });
  }
}

/** The rows that the talent pages put into their lists. */
export const TalentListItemsModule = [
  GoalListItemComponent,
  ListItemProgressBarComponent,
  NoteListItemComponent,
  TeamGoalListItemComponent,
] as const;
