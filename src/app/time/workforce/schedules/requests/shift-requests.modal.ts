import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { OrvoProgressCircular } from '../../../../../ds/orvo-progress-circular';
import { ListPlaceholderComponent } from '../../../../ui-kit/list/list-placeholder.component';
import { RowComponent } from '../../../../ui-kit/rows/row.component';
import { RowsComponent } from '../../../../ui-kit/rows/rows.component';
import { SectionHeadingComponent } from '../../../../ui-kit/section/section-heading.component';
import { SheetComponent } from '../../../../ui-kit/sheet/sheet.component';
import { getCurrentSchedPersona } from '../../shared/personas.state';
import { shiftRequestActions as actions } from '../shift-request.actions';
import {
  getShiftRequestsError,
  getShiftRequestsLoading,
  getShiftSwapFilteredApprovals,
  getShiftSwapRequestMap,
} from '../shift-requests.state';
import { RequestDetails } from './request-details.service';
import { requestTurns } from './request-turns';
import { RequestWords } from './request-words';

/** Changes that the viewer has asked for, or is asked about. */
@Component({
  selector: 'wfm-view-shift-swap-requests',
  imports: [
    ListPlaceholderComponent,
    OrvoProgressCircular,
    RowComponent,
    RowsComponent,
    SectionHeadingComponent,
    SheetComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet [sheetTitle]="'wfm.sched.controls.menu.changeRequests' | transloco">
      @if (sections(); as list) {
        <div data-automation="requests-container">
          @for (section of list; track section.title) {
            <pxa-section-heading [label]="section.title | transloco" />
            <ul pxaRows>
              @for (row of section.rows; track row.requestId) {
                <li>
                  <button
                    pxaRow
                    type="button"
                    [attr.data-automation]="row.automation + '-list-item'"
                    (click)="viewRequest(row.requestId)"
                  >
                    {{ row.details.name | transloco }}
                    <span rowLine>{{ row.details.time }}</span>
                    <span rowLine
                      >{{ row.details.type | transloco }}
                      @if (row.list === 'completed') {
                        - {{ row.details.status | transloco }}
                      }
                    </span>
                  </button>
                </li>
              } @empty {
                <li>
                  <pxa-list-placeholder kind="empty">{{ section.empty | transloco }}</pxa-list-placeholder>
                </li>
              }
            </ul>
          }
        </div>
      } @else if (error()) {
        <pxa-list-placeholder showRetry [error]="error()" (retry)="load()" />
      } @else {
        <orvo-progress-circular
          size="small"
          data-automation="loading-spinner"
          [attr.aria-label]="'mobile.common.loading' | transloco"
        />
      }
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
    div {
      padding-bottom: var(--orvo_sys_space_l);
    }
    orvo-progress-circular {
      display: block;
      margin: var(--orvo_sys_space_xl) auto;
    }
  `,
})
export class WfmViewShiftSwapRequestsModal {
  private readonly store = inject(Store);
  private readonly words = inject(RequestWords);
  private readonly details = inject(RequestDetails);

  readonly teamManagerships = input<readonly string[]>([]);
  readonly isManagerApprovalRequired = input(false);
  readonly timezone = input.required<string>();

  private readonly persona = this.store.selectSignal(getCurrentSchedPersona);
  private readonly requests = this.store.selectSignal(getShiftSwapRequestMap);
  private readonly approvals = this.store.selectSignal(getShiftSwapFilteredApprovals);
  private readonly isLoading = this.store.selectSignal(getShiftRequestsLoading);
  private readonly loadError = this.store.selectSignal(getShiftRequestsError);
  protected readonly error = computed(() => !this.isLoading() && this.loadError());

  /** What is shown stays while it is asked for again, and with it the user's place. */
  protected readonly sections = computed(() => {
    const requests = this.requests();
    if (!requests) return null;
    const personaId = this.persona()?.id ?? null;
    const turns = requestTurns(this.approvals() ?? [], requests, personaId, this.teamManagerships());
    const rowsOf = (list: keyof typeof turns) =>
      turns[list].map(({ request }) => ({
        list,
        automation: list === 'waitingOnManagers' ? 'waitingOnManager' : list,
        requestId: request.id,
        details: this.words.summaryOf(request, personaId, this.timezone()),
      }));
    return [
      {
        title: 'wfm.sched.page.request.list.waitingOnYou',
        empty: 'wfm.sched.page.request.list.waitingOnYou.empty',
        rows: [...rowsOf('waitingOnYou'), ...rowsOf('waitingOnManagers')],
      },
      {
        title: 'wfm.sched.page.request.list.waitingOnOthers',
        empty: 'wfm.sched.page.request.list.waitingOnOthers.empty',
        rows: rowsOf('waitingOnOthers'),
      },
      {
        title: 'wfm.sched.page.request.list.completed',
        empty: 'wfm.sched.page.request.list.completed.empty',
        rows: rowsOf('completed'),
      },
    ];
  });

  constructor() {
    this.load();
  }

  protected load(): void {
    this.store.dispatch(actions.loadShiftRequests({ payload: { pendingOnly: false } }));
  }

  protected viewRequest(requestId: string): void {
    const [teamManagerships, timezone] = [this.teamManagerships(), this.timezone()];
    const isManagerApprovalRequired = this.isManagerApprovalRequired();
    void this.details.viewRequest({ requestId, teamManagerships, isManagerApprovalRequired, timezone });
  }
}
