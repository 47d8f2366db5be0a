import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, map, of, switchMap } from 'rxjs';
import { AuthManagementService } from '../../auth/reauthentication/auth-management.service';
import { PersonHubViewMode } from '../../core/employee-data/people/employee.model';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { RouterService } from '../../core/navigation/router.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { HubOption, HubOptionsService, enabledOptions } from './hub-options.service';

/** Shows pay: only to somebody who has signed in lately. */
const HIGH_RISK_PAGE = 'EmploymentPage';

/** The ways to all that can be seen of a person. Managers find first what they look after. */
@Component({
  selector: 'pxa-person-hub',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (options(); as shown) {
      @if (shown.length > 0) {
        <ul pxaRows>
          @for (option of shown; track option.destination.page) {
            <li>
              <button
                pxaRow
                type="button"
                [class.current]="option.destination.page === shownPage()"
                [attr.data-automation]="option.destination.page"
                (click)="linkClicked(option)"
              >
                <orvo-icon rowIcon aria-hidden="true" [name]="option.icon" />
                <span [pxaLocalizedString]="option.label"></span>
                @if (subLabels()?.[$index]; as subLabel) {
                  <span rowLine [pxaLocalizedString]="subLabel"></span>
                }
              </button>
            </li>
          }
        </ul>
      }
    } @else {
      <pxa-list-spinner rows="3" wrapInCard />
    }
  `,
  styles: `
    .current {
      background: color-mix(in srgb, var(--orvo_sys_color_brand_onLight) 10%, transparent);
    }
  `,
})
export class PersonHubComponent {
  private readonly links = inject(HubOptionsService);
  private readonly navigation = inject(NavigationService);
  private readonly auth = inject(AuthManagementService);
  private readonly people = inject(PXEmployeeService);

  /** The complete id. */
  readonly employeeId = input.required<string>();
  readonly tavroEmpId = input<string | null>();

  private readonly person$ = toObservable(
    computed(() => ({ id: this.employeeId(), tavroEmpId: this.tavroEmpId() ?? null })),
  );
  protected readonly managerLinks$ = this.person$.pipe(
    switchMap((person) =>
      this.people
        .getPersonHubViewMode(person.id)
        .pipe(map((mode) => (mode === PersonHubViewMode.MANAGER ? this.links.of(person, true) : []))),
    ),
  );

  protected readonly options = toSignal(
    combineLatest([this.managerLinks$, this.person$]).pipe(
      switchMap(([managerLinks, person]) => enabledOptions([...managerLinks, ...this.links.of(person, false)])),
    ),
  );
  protected readonly subLabels = toSignal(
    toObservable(this.options).pipe(
      switchMap((options) => (options?.length ? combineLatest(options.map(({ subLabel }) => subLabel)) : of([]))),
    ),
  );
  /** What stands beside the hub, where there is room. */
  protected readonly shownPage = toSignal(
    inject(RouterService).componentTree.pipe(map((pages) => pages.at(-1)?.component)),
  );

  protected linkClicked({ destination }: HubOption): void {
    const open = () => this.navigateToCrosslink(destination);
    if (destination.page === HIGH_RISK_PAGE) this.auth.performHighRiskTask(open);
    else open();
  }

  protected navigateToCrosslink({ page, params, queryParams }: HubOption['destination']): void {
    this.navigation.forward(page, { params, queryParams, inSplit: true });
  }
}
