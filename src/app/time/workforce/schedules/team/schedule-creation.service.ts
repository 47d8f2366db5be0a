/*
 * Lets a manager start a team schedule and turns the choice into store actions. createSchedule
 * opens a sheet with the ways that can be used at that moment, and each row carries the callback
 * that runs once it is chosen. The blank way dispatches at once, the template way goes through a
 * selector first, and the copy way hands over to a modal. Nothing here waits for the creation
 * itself; its progress shows through isRunning.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { map, of } from 'rxjs';
import { ChoiceSheet } from '../../../../core/overlays/choice-sheet.service';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { OptionSelectorMode } from '../../../../ui-kit/selector/selector.model';
import { SelectorService } from '../../../../ui-kit/selector/selector.service';
import { teamScheduleActions as actions } from '../schedule.actions';
import * as select from '../team-schedule.state';
import { TeamScheduleModals } from './team-schedule-modals.service';
import { Changes } from '../../../../core/changes/changes.service';
import { CREATES_TEAM_SCHEDULE } from '../team-schedule.effects';

/** The ways to a schedule for a week that has none. */
@Injectable()
export class ScheduleCreation {
  private readonly store = inject(Store);
  private readonly sheet = inject(ChoiceSheet);
  private readonly selector = inject(SelectorService);
  private readonly modals = inject(TeamScheduleModals);
  private readonly texts = inject(ShownTexts);
  /** Whoever chose a second way meanwhile would be told that it failed. */
  readonly isRunning = inject(Changes).isRunning(CREATES_TEAM_SCHEDULE);

  private readonly templates = this.store.selectSignal(select.getScheduleTemplates);
  private readonly schedulesAvailableForCopy = this.store.selectSignal(select.getSchedulesAvailableForCopy);
  private readonly selectedTeam = this.store.selectSignal(select.getSelectedScheduleTeam);

  async createSchedule(): Promise<void> {
    // The third place is tested for truth only, so a list that is not loaded (undefined) and an
    // empty one (0) both drop their row. The blank way has a constant true, which keeps the sheet
    // from being empty.
    const offered: readonly [string, () => void, unknown][] = [
      ['wfm.sched.page.schedule.create.blank', () => this.createBlankSchedule(), true],
      ['wfm.sched.page.schedule.create.template', () => this.showTemplateSelector(), this.templates()?.length],
      ['wfm.sched.page.schedule.create.copy', () => this.showCopyModal(), this.schedulesAvailableForCopy()?.length],
    ];
    const choices = offered
      .filter(([, , isThere]) => isThere)
      .map(([key, value]) => ({ value, label: this.texts.translate(key) }));
    // The sheet hands back the callback itself, and the optional call covers a sheet left without
    // a choice.
    const chosen = await this.sheet.choose(choices, 'wfm.sched.page.schedule.create.title');
    chosen?.();
  }

  private createBlankSchedule(): void {
    this.store.dispatch(actions.createSchedule({ payload: {} }));
  }

  private showCopyModal(): void {
    void this.modals.openCopy();
  }

  private showTemplateSelector(): void {
    // The promise is not awaited, because the result arrives through the handler of the action
    // below.
    void this.selector.show({
      mode: OptionSelectorMode.SINGLE_SELECT,
      title: { translationKey: 'wfm.sched.page.schedule.create.template' },
      enableSearch: true,
      forceClientSearch: true,
      searchPlaceholder: { translationKey: 'wfm.sched.page.scheduleTemplate.search' },
      optionsSource: {
        // The name goes in as a plain value, not as a translation key, and a list that is still
        // null shows as empty.
        items: () =>
          this.store
            .select(select.getScheduleTemplates)
            .pipe(map((templates) => (templates ?? []).map(({ id, name }) => ({ value: id, label: { value: name } })))),
        loading: () => this.store.select(select.selectScheduleTeamTemplatesLoading),
        error: () => this.store.select(select.selectScheduleTeamTemplatesError),
        // The store holds the whole list, so there is no further page and loadMore has nothing to
        // do.
        hasMore: () => of(false),
        loadMore: () => undefined,
        // Templates are loaded by team, so without a selected team a refresh does nothing.
        refreshData: () => {
          const scheduleTeamId = this.selectedTeam()?.id;
          if (scheduleTeamId) this.store.dispatch(actions.loadScheduleTemplates({ payload: { scheduleTeamId } }));
        },
      },
      actions: [
        {
          label: { translationKey: 'mobile.time.teamTimeOff.select' },
          isPrimary: true,
          // Single select leaves at most one option to read; with none, nothing is dispatched.
          handler: ([option]) => {
            const templateId = option?.value as string | undefined;
            if (templateId) this.store.dispatch(actions.createSchedule({ payload: { templateId } }));
          },
        },
      ],
    });
  }
}
