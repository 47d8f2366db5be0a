import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { Subject, map } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { LoggerService } from '../../core/logging/logger.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import {
  PerformancePersonSearchComponent,
  PerformanceSearchPerson,
} from '../insights/performance-person-search.component';
import { PerformanceAccessMode, PerformancePermission } from '../performance/performance.model';
import { MY_MEETINGS_WITH_PERSON_PAGE } from './check-ins.pages';
import { checkInAccess } from '../performance/check-in-access';

const FILTER_OPTIONS = { feature: PerformancePermission.NU_PERFORMANCE_CHECK_IN, permission: PerformanceAccessMode.WR };

/** With whom the user wants to meet. */
@Component({
  selector: 'pxa-meeting-person-search',
  imports: [IonContent, PerformancePersonSearchComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/my-meetings" [pageTitle]="'mobile.perf.checkins.startOneOnOneMeeting' | transloco" />
    <ion-content class="lum-list">
      <pxa-performance-person-search
        *pxaLoaded="access.me(); retry: access.check"
        data-automation="performance-person-search"
        [displayEmptyState]="true"
        [excludedPersonList]="excludePersonList()"
        [filterOptions]="filterOptions"
        [currentSearchQuery]="searchQuery() ?? ''"
        [personAdded$]="personAdded$"
        [placeholder]="'mobile.perf.checkins.beforeSearchMessage' | transloco"
        [updateQueryParam]="true"
      />
    </ion-content>
  `,
})
export class MeetingPersonSearchPage {
  private readonly navigation = inject(NavigationService);
  private readonly logger = inject(LoggerService);

  protected readonly filterOptions = FILTER_OPTIONS;
  protected readonly personAdded$ = new Subject<PerformanceSearchPerson>();
  protected readonly searchQuery = toSignal(inject(ActivatedRoute).queryParamMap.pipe(map((query) => query.get('q'))));
  protected readonly access = checkInAccess('1:1 Meetings', () => undefined);
  protected readonly excludePersonList = computed(() => [this.access.me().value ?? '']);

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.perf.checkins.startOneOnOneMeeting');
    this.personAdded$.pipe(takeUntilDestroyed()).subscribe((person) => {
      this.logger.info(`Adding person ${person.id}`);
      this.onClickPerson(person);
    });
  }

  private onClickPerson({ id }: PerformanceSearchPerson): void {
    this.logger.debug(`Start 1:1 meeting note with person ID: ${id}`);
    this.navigation.forward(MY_MEETINGS_WITH_PERSON_PAGE, { params: { participantId: id }, queryParams: { a: 'add' } });
  }
}
