import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonTitle } from '@ionic/angular/ion-title';
import { shownBeside } from '../../core/navigation/shown-beside';
import { TeamNewsItem } from '../../core/news/team-news.model';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { TEAM_NEWS_DETAILS_PAGE } from './team-news.pages';

/** One entry in a list, which handles its tap. */
@Component({
  selector: 'pxa-team-news-list-item',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'list-item' },
  template: `
    <button pxaRow type="button" [attr.aria-current]="isBeside(page, { teamNewsId: teamNews().teamNewsId }) || null">
      <pxa-person-avatar
        rowIcon
        aria-hidden="true"
        [employeeId]="teamNews().employeeId"
        [initials]="teamNews().employeeInitials"
      />
      <span class="short-title">{{ teamNews().shortTitle }}</span>
      <span rowValue>{{ teamNews().date | pxaDate }}</span>
      <span rowLine>{{ teamNews().employeeName }}</span>
      @if (teamNews().dueDate; as dueDate) {
        <span rowLine>{{ 'mobile.team.news.due' | transloco: { date: dueDate | pxaDate: 'EEEE, MMMM dd' } }}</span>
      }
    </button>
  `,
  styles: `
    :host {
      display: block;
    }
    pxa-person-avatar[rowIcon] {
      width: auto;
    }
    /* what is too long gives way to the date, as long as enough of it can be read */
    .short-title {
      display: -webkit-box;
      width: 7rem;
      min-width: 100%;
      max-width: 100%;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }
  `,
})
export class TeamNewsListItemComponent {
  protected readonly isBeside = shownBeside();
  protected readonly page = TEAM_NEWS_DETAILS_PAGE;
  readonly teamNews = input.required<TeamNewsItem>();
}

/** The header of one entry's page: whom it is about. */
@Component({
  selector: 'pxa-team-news-header-item',
  imports: [IonTitle, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-app-bar [defaultHref]="backUrl()">
      @if (teamNews(); as entry) {
        <pxa-person-avatar
          notSplitView
          size="s"
          aria-hidden="true"
          [employeeId]="entry.employeeId"
          [initials]="entry.employeeInitials"
        />
      }
      <ion-title role="heading" aria-level="1"
        ><span>{{ 'pellix.EventDetails' | transloco }}</span></ion-title
      >
      @if (teamNews(); as entry) {
        <p>{{ entry.employeeName }}</p>
      }
    </pxa-app-bar>
  `,
})
export class TeamNewsHeaderItemComponent {
  readonly teamNews = input<TeamNewsItem | null>();
  readonly backUrl = input.required<string>();
}

/** What the pages of team news share. */
export const TeamNewsItemsModule = [TeamNewsHeaderItemComponent, TeamNewsListItemComponent] as const;
