import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { fullName } from '../../core/employee-data/people/person-name';
import { NavigationService } from '../../core/navigation/navigation.service';
import { ShownTexts } from '../../core/text/shown-texts';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { MoreActions } from '../../ui-kit/popover/more-actions.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { InsightsEmployeeRecord, TeamInsights } from './insights.model';
import { InsightsPageNames } from './insights.pages';

const toEEId = ({ eeid, coid }: InsightsEmployeeRecord): string => (coid ? `${eeid}|${coid}` : eeid);

/** Whose figures these are, how current, and the way to this person's other figures and to those of the manager. */
@Component({
  selector: 'pxa-talent-header',
  imports: [IonCard, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-card>
      <div class="person">
        <pxa-person-avatar aria-hidden="true" [employeeId]="id()" [initials]="name() | pxaInitials" />
        <div>
          <h2>{{ name() }}</h2>
          <p>{{ employee().jobTitle }}</p>
          <p>
            {{ 'mobile.talent.lastUpdate' | transloco }}
            {{ 'mobile.talent.lastUpdateDates' | transloco: { date: insights().lastUpdate | pxaDate: 'MMMM d' } }}
          </p>
        </div>
      </div>
      <ul pxaRows>
        <li>
          <button pxaRow type="button" data-automation="other-insights" (click)="navigateToInsights()">
            {{ otherInsights() | transloco: { name: employee().firstName } }}
          </button>
        </li>
        @if (insights().parentTeam; as above) {
          <li>
            <button
              pxaRow
              type="button"
              aria-haspopup="menu"
              data-automation="reports-to"
              [disabled]="!above.hasAccess"
              (click)="more.present($event, managerPages())"
            >
              {{ nameOf(above.employee) }}
              <span rowLine>{{ 'mobile.talent.reportsTo' | transloco }}</span>
            </button>
          </li>
        }
      </ul>
    </ion-card>
  `,
  styles: `
    .person {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_m);
      padding: var(--orvo_sys_space_l);
    }
    h2 {
      margin: 0;
      font: var(--orvo_sys_type_title);
    }
    p {
      margin: 0;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
  `,
})
export class TalentHeaderComponent {
  private readonly navigation = inject(NavigationService);
  private readonly texts = inject(ShownTexts);
  protected readonly more = inject(MoreActions);

  readonly insights = input.required<TeamInsights>();
  /** This page, which doesn't lead to itself. */
  readonly page = input.required<InsightsPageNames>();

  protected readonly employee = computed(() => this.insights().team.employee);
  protected readonly id = computed(() => toEEId(this.employee()));
  protected readonly name = computed(() => this.nameOf(this.employee()));
  protected readonly isOfTeam = computed(() => this.page() === InsightsPageNames.TeamInsights);
  protected readonly otherInsights = computed(() =>
    this.isOfTeam()
      ? 'mobile.talent.reportsTo.menu.link.employeeInsights'
      : 'mobile.talent.reportsTo.menu.link.teamInsights',
  );

  protected readonly managerPages = computed((): readonly PageAction[] => {
    const manager = this.insights().parentTeam?.employee;
    if (!manager) return [];
    const to = (key: string, pageId: string, params: Readonly<Record<string, string>>): PageAction => ({
      label: { value: this.texts.translate(key, { name: manager.firstName }) },
      handler: () => this.navigation.forward(pageId, { params }),
    });
    const eeid = toEEId(manager);
    return [
      to('mobile.talent.reportsTo.menu.link.employeeInsights', InsightsPageNames.EmployeeInsightsPage, { eeid }),
      to('mobile.talent.reportsTo.menu.link.teamInsights', InsightsPageNames.TeamInsights, { eeid }),
      to('mobile.talent.reportsTo.menu.link.profile', 'PersonHubPage', { id: eeid }),
    ];
  });

  protected nameOf({ firstName, lastName }: InsightsEmployeeRecord): string {
    return fullName({ firstName, lastName });
  }

  protected navigateToInsights(): void {
    const page = this.isOfTeam() ? InsightsPageNames.EmployeeInsightsPage : InsightsPageNames.TeamInsights;
    this.navigation.forward(page, { params: { eeid: this.id() } });
  }
}
