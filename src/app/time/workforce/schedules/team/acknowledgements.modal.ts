import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { RowComponent } from '../../../../ui-kit/rows/row.component';
import { RowsComponent } from '../../../../ui-kit/rows/rows.component';
import { SegmentTabsComponent } from '../../../../ui-kit/segment-tabs/segment-tabs.component';
import { TabPanelDirective } from '../../../../ui-kit/segment-tabs/tab-panel.directive';
import { SheetComponent } from '../../../../ui-kit/sheet/sheet.component';
import { SwipeTrackDirective } from '../../../../ui-kit/swipe/swipe-track.directive';
import { getPersonasByAcknowledgedStatus } from '../team-schedule.state';
import { SchedulePersonAvatarComponent } from './schedule-person-avatar.component';
import { ScheduledPeople } from './scheduled-people.service';

/** Who has said that they have seen their posted schedule, and who hasn't. */
@Component({
  selector: 'wfm-schedule-acknowledgements',
  imports: [
    RowComponent,
    RowsComponent,
    SchedulePersonAvatarComponent,
    SegmentTabsComponent,
    SheetComponent,
    SwipeTrackDirective,
    TabPanelDirective,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet [sheetTitle]="'wfm.sched.page.settings.setup.scheduleTeams.acknowledgements' | transloco">
      <pxa-segment-tabs name="wfm-schedule" [tabs]="tabs()" [(selected)]="selectedView" />
      <div fitsPanel [(pxaSwipeTrack)]="selectedView">
        @for (status of acknowledgementStatus; track status.view; let i = $index) {
          <section pxaTabPanel="wfm-schedule" [index]="i">
            <ul pxaRows>
              @for (persona of status.personas; track persona.eeId) {
                <li>
                  <div pxaRow>
                    <wfm-schedule-person-avatar rowIcon [eeId]="persona.eeId" [name]="persona.preferredName" />
                    {{ persona.preferredName }}
                  </div>
                </li>
              } @empty {
                <li>
                  <div pxaRow>{{ 'wfm.sched.controls.table.empty' | transloco }}</div>
                </li>
              }
            </ul>
          </section>
        }
      </div>
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
    pxa-segment-tabs {
      margin: var(--orvo_sys_space_l) var(--orvo_sys_page_side) 0;
    }
    section {
      padding-bottom: var(--orvo_sys_space_l);
    }
  `,
})
export class WfmScheduleAcknowledgementsComponent {
  private readonly texts = inject(ShownTexts);
  /** As it is now: nobody changes places while the list is read. */
  private readonly personas = inject(Store).selectSignal(getPersonasByAcknowledgedStatus)();

  protected readonly acknowledgementStatus = [
    { view: 'PENDING', header: 'wfm.sched.page.request.list.status.pending', personas: this.personas.pending },
    {
      view: 'ACKNOWLEDGED',
      header: 'wfm.sched.page.request.list.status.acknowledged',
      personas: this.personas.acknowledged,
    },
  ] as const;
  constructor() {
    const { pending, acknowledged } = this.personas;
    inject(ScheduledPeople).load([...pending, ...acknowledged].map(({ eeId }) => eeId));
  }

  protected readonly selectedView = signal(0);
  protected readonly tabs = computed(() =>
    this.acknowledgementStatus.map(({ header, personas }) => ({
      header: `${this.texts.translate(header)} (${personas.length})`,
    })),
  );
}
