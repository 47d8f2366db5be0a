import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../core/browser/page-title.service';
import { ShownTexts } from '../../core/text/shown-texts';
import { SwitchFieldComponent } from '../../ui-kit/forms/switch-field.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { InsightIndicatorComponent } from './indicator.component';
import { InsightScope, InsightsEntry, TeamInsights } from './insights.model';
import { InsightsPageNames } from './insights.pages';
import { shownInsights } from './shown-insights';
import { TalentHeaderComponent } from './talent-header.component';

/** Figures about everybody below a manager, or only about those who report to that manager directly. */
@Component({
  selector: 'pxa-team-insights-page',
  imports: [
    InsightIndicatorComponent,
    IonCard,
    IonContent,
    SwitchFieldComponent,
    TalentHeaderComponent,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/team" [pageTitle]="'mobile.talent.header.title.teamInsights' | transloco" />
    <ion-content class="lum-list">
      <ng-container *pxaLoaded="shown.team(); retry: shown.load; let insights">
        <pxa-talent-header [insights]="insights" [page]="page" />
        <ion-card>
          <p class="count">
            <strong>{{ countOf(insights) | pxaNumber }}</strong>
            {{
              'mobile.talent.directReports.orgCount.teamInsights'
                | transloco: { name: insights.team.employee.firstName, count: countOf(insights) }
            }}
          </p>
          @if (hasLowerTeams(insights)) {
            <pxa-switch-field
              automation="direct-reports"
              [control]="directOnly"
              [label]="'mobile.talent.directreports.teamInsights' | transloco"
            />
          }
        </ion-card>
        @if (entryOf(insights); as entry) {
          @if (entry.indicators.length > 0) {
            @if (entry.indicators.length > 1) {
              <pxa-slide-dots [count]="entry.indicators.length" [names]="namesOf(entry)" [(selected)]="place" />
            }
            <div fitsPanel [(pxaSwipeTrack)]="place">
              @for (one of entry.indicators; track one.indicatorId) {
                <div [inert]="$index !== place()">
                  @if (seen().has($index)) {
                    <pxa-insight-indicator [personId]="shown.id()!" [scope]="scope()" [indicator]="one.indicatorId" />
                  } @else {
                    <pxa-list-spinner />
                  }
                </div>
              }
            </div>
          } @else {
            <pxa-list-placeholder kind="empty">{{ 'mobile.talent.insights.none' | transloco }}</pxa-list-placeholder>
          }
        }
      </ng-container>
    </ion-content>
  `,
  styles: `
    .count {
      margin: 0;
      padding: var(--orvo_sys_space_l);
    }
    strong {
      font: var(--orvo_sys_type_figure);
    }
    pxa-switch-field {
      display: block;
      padding: 0 var(--orvo_sys_space_l) var(--orvo_sys_space_m);
    }
  `,
})
export class TeamInsightsPage {
  private readonly texts = inject(ShownTexts);
  protected readonly page = InsightsPageNames.TeamInsights;
  protected readonly shown = shownInsights();
  protected readonly directOnly = new FormControl(false, { nonNullable: true });
  private readonly isDirect = toSignal(this.directOnly.valueChanges, { initialValue: false });
  protected readonly scope = computed(() => (this.isDirect() ? InsightScope.TeamDirectOnly : InsightScope.Team));
  /** Which of the indicators is in view. */
  protected readonly place = signal(0);
  /** Each asks for its figures when it first comes into view. */
  protected readonly seen = linkedSignal<number, ReadonlySet<number>>({
    source: this.place,
    computation: (place, before) => new Set(before?.value).add(place),
  });

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.talent.header.title.teamInsights');
  }

  protected entryOf({ insights }: TeamInsights) {
    return insights.find(({ scope }) => scope === this.scope());
  }

  protected countOf(insights: TeamInsights): number {
    return this.entryOf(insights)?.numberOfEmployees ?? 0;
  }

  protected namesOf({ indicators }: InsightsEntry): readonly string[] {
    return indicators.map(({ indicatorId }) => this.texts.translate(`mobile.talent.insights.${indicatorId}.title`));
  }

  /** Where nobody leads anybody below, the switch would change nothing. */
  protected hasLowerTeams({ insights }: TeamInsights): boolean {
    const countOf = (wanted: InsightScope) => insights.find(({ scope }) => scope === wanted)?.numberOfEmployees ?? 0;
    return countOf(InsightScope.Team) > countOf(InsightScope.TeamDirectOnly);
  }
}
