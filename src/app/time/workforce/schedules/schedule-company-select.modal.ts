import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { ModalController } from '../../../core/overlays/modal-controller';
import { searchText } from '../../../core/text/search-text';
import { ShownTexts } from '../../../core/text/shown-texts';
import { ListPlaceholderComponent } from '../../../ui-kit/list/list-placeholder.component';
import { RowComponent } from '../../../ui-kit/rows/row.component';
import { RowsComponent } from '../../../ui-kit/rows/rows.component';
import { SearchBarComponent } from '../../../ui-kit/search-bar/search-bar.component';
import { SectionHeadingComponent } from '../../../ui-kit/section/section-heading.component';
import { SheetComponent } from '../../../ui-kit/sheet/sheet.component';
import { getSchedComponentCompanies } from '../shared/component-companies.state';
import { getWfmPersonaEntities } from '../shared/personas.state';
import { ComponentCompany, WfmPersona } from '../shared/wfm-company.actions';
import { getScheduleTeams } from './employee-schedule.state';
import { employeeScheduleActions, teamScheduleActions } from './schedule.actions';
import { ALL_TEAMS, ScheduleTeam } from './schedule.records';
import { getAvailableScheduleTeams } from './team-schedule.state';

type Team = Pick<ScheduleTeam, 'id' | 'name'>;
export interface CompanyTeams extends ComponentCompany {
  readonly teams: readonly Team[];
}

/** A manager's team names its company; an employee belongs to a team through the persona at one. */
export function teamsByCompany(
  companies: readonly ComponentCompany[],
  teams: readonly ScheduleTeam[],
  personas: readonly WfmPersona[] | null,
  allTeams: (company: ComponentCompany) => string,
): readonly CompanyTeams[] {
  const companyOf = ({ coid, personaId }: ScheduleTeam) =>
    personas
      ? companies.find(({ id }) => id === personas.find((persona) => persona.id === personaId)?.componentCompany?.id)
      : companies.find(({ coId }) => coId === coid);
  return companies
    .map((company): CompanyTeams => {
      const own: readonly Team[] = teams.filter((team) => companyOf(team) === company);
      const all = personas && own.length > 1 ? [{ id: ALL_TEAMS, name: allTeams(company) }] : [];
      return { ...company, teams: [...own, ...all] };
    })
    .filter((company) => company.teams.length > 0);
}

/** Which team's schedule is on show: the employee's own, or one that a manager plans. */
@Component({
  selector: 'wfm-schedule-company-select-modal',
  imports: [
    ListPlaceholderComponent,
    RowComponent,
    RowsComponent,
    SearchBarComponent,
    SectionHeadingComponent,
    SheetComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet [sheetTitle]="'wfm.sched.mobile.page.schedule.selectTeam' | transloco">
      <div class="search-container">
        <pxa-search-bar
          data-automation="team-search-bar"
          [filterEnabled]="false"
          [debounce]="0"
          (inputChanged)="onSearchInput($event)"
        />
      </div>
      <div class="lum-list">
        @for (company of companies(); track company.id) {
          <section data-automation="companies">
            @if (showCompanyName(company.teams)) {
              <pxa-section-heading [label]="company.name" />
              <ul pxaRows>
                @for (team of company.teams; track team.id) {
                  @if (showTeam(team.name)) {
                    <li>
                      <button pxaRow type="button" data-automation="company-teams" (click)="onClick(company, team)">
                        {{ team.name }}
                      </button>
                    </li>
                  }
                }
              </ul>
            }
          </section>
        }
        @if (isNothingFound()) {
          <pxa-list-placeholder kind="empty">{{ 'selmo.mob_no_records_found' | transloco }}</pxa-list-placeholder>
        }
      </div>
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
    .search-container {
      /* the search bar has sides of its own */
      margin: var(--orvo_sys_space_s) calc(-1 * var(--orvo_sys_space_s)) 0;
    }
    .lum-list {
      padding-bottom: var(--orvo_sys_space_l);
    }
  `,
})
export class WfmScheduleCompanySelectModalComponent {
  private readonly store = inject(Store);
  private readonly modals = inject(ModalController);
  private readonly texts = inject(ShownTexts);

  /** The teams that the user plans for, instead of those that the user belongs to. */
  readonly isTeamSchedule = input(false);

  private readonly teamSearchString = signal('');
  private readonly managed = this.store.selectSignal(getAvailableScheduleTeams);
  private readonly own = this.store.selectSignal(getScheduleTeams);
  private readonly allCompanies = this.store.selectSignal(getSchedComponentCompanies);
  private readonly personas = this.store.selectSignal(getWfmPersonaEntities);

  protected readonly companies = computed(() => {
    const teams = (this.isTeamSchedule() ? this.managed() : this.own()).entities;
    const personas = this.isTeamSchedule() ? null : Object.values(this.personas()).filter((one) => !!one);
    return teamsByCompany(
      this.allCompanies() ?? [],
      teams ?? [],
      personas,
      ({ name }) => `${this.texts.translate('wfm.sched.page.team.allTeams')} (${name})`,
    );
  });

  protected readonly isNothingFound = computed(
    () => !!this.teamSearchString() && !this.companies().some(({ teams }) => this.showCompanyName(teams)),
  );

  protected onClick({ id: companyId }: CompanyTeams, { id: teamId }: Team): void {
    const payload = { companyId, teamId };
    this.store.dispatch(
      this.isTeamSchedule()
        ? teamScheduleActions.selectTeamScheduleCompanyTeam({ payload })
        : employeeScheduleActions.selectEmployeeScheduleCompanyTeam({ payload }),
    );
    void this.modals.dismiss();
  }
  protected showTeam(name: string): boolean {
    return searchText(name).includes(searchText(this.teamSearchString()));
  }
  protected showCompanyName(teams: readonly Team[]): boolean {
    return teams.some(({ name }) => this.showTeam(name));
  }
  protected onSearchInput(event: Event): void {
    this.teamSearchString.set((event.target as HTMLInputElement).value ?? '');
  }
}
