import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, map, of, switchMap, take } from 'rxjs';
import { HAS_ROOM_FOR_DETAIL } from '../../core/navigation/detail-pane';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { PersonRight } from '../../core/flags/person-right';
import { AnalyticsAgentService } from '../../platform';
import { NavigationService } from '../../core/navigation/navigation.service';
import { RouterService } from '../../core/navigation/router.service';
import { shownBeside } from '../../core/navigation/shown-beside';
import { isLeavingPage } from '../../core/navigation/shown-page';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { VIEW_EMERGENCY_CONTACTS } from '../contacts/emergency-contact-rights';
import { VIEW_LICENSES } from '../licenses/licenses.model';
import { PERSON_HUB_PAGE } from '../people.pages';
import { HubOption, HubOptionsService, enabledOptions } from './hub-options.service';

const TAGGED: readonly { readonly name: string; readonly right: PersonRight }[] = [
  { name: 'salary', right: { own: [flag.CORE_MYSELF_SALARY_INFO_VIEW], ofTeam: [flag.CORE_TEAM_SALARY_VIEW] } },
  { name: 'emergency contacts', right: VIEW_EMERGENCY_CONTACTS },
  { name: 'licenses and certifications', right: VIEW_LICENSES },
];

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
                [attr.aria-current]="isBeside(option.destination.page) || null"
                [attr.data-automation]="option.destination.page"
                (click)="linkClicked(option)"
              >
                <orvo-icon rowIcon aria-hidden="true" [name]="option.icon" />
                <span [pxaLocalizedString]="option.label"></span>
                @if (subLabels()?.[$index]; as subLabel) {
                  <span rowLine>{{ subLabel.translationKey | transloco: subLabel.params }}</span>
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
})
export class PersonHubComponent {
  private readonly links = inject(HubOptionsService);
  private readonly navigation = inject(NavigationService);
  private readonly rights = inject(PersonRights);
  private readonly analytics = inject(AnalyticsAgentService);
  private readonly shouldNavigateToSplitView = inject(HAS_ROOM_FOR_DETAIL);

  /** The complete id. */
  readonly employeeId = input.required<string>();
  /** Undefined until it is known. */
  readonly tavroEmpId = input<string | null>();
  /** The person is on the user's team. */
  readonly isForManager = input(false, { transform: booleanAttribute });

  private readonly person = computed(() => ({ id: this.employeeId(), tavroEmpId: this.tavroEmpId() ?? null }));
  private readonly managerLinks = toSignal(
    toObservable(computed(() => (this.isForManager() ? this.links.of(this.person(), true) : []))).pipe(
      switchMap(enabledOptions),
    ),
  );
  private readonly hubOptions = toSignal(
    toObservable(computed(() => this.links.of(this.person(), false))).pipe(switchMap(enabledOptions)),
  );
  /** Undefined until it is known of all whether they are there: rows that come later would push the others down. */
  protected readonly options = computed(() => {
    const [managerLinks, hubOptions] = [this.managerLinks(), this.hubOptions()];
    return managerLinks && hubOptions && [...managerLinks, ...hubOptions];
  });
  protected readonly subLabels = toSignal(
    toObservable(this.options).pipe(
      switchMap((options) => (options?.length ? combineLatest(options.map(({ subLabel }) => subLabel)) : of([]))),
    ),
  );
  protected readonly isBeside = shownBeside();
  private readonly shownPage = toSignal(
    inject(RouterService).componentTree.pipe(map((pages) => pages.at(-1)?.component)),
  );

  constructor() {
    this.tagHubOptions();
    const isLeaving = isLeavingPage();
    let filledFor: string | undefined;
    effect(() => {
      const [first, id] = [this.managerLinks()?.[0], this.employeeId()];
      // once for each person: a further page could ask for a sign-in that nobody has thought of
      if (!first || this.tavroEmpId() === undefined || filledFor === id || !this.shouldNavigateToSplitView()) return;
      // under another page there is no room of its own to fill
      if (this.shownPage() !== PERSON_HUB_PAGE || isLeaving()) return;
      filledFor = id;
      untracked(() => this.linkClicked(first));
    });
  }

  protected linkClicked({ destination: { page, params, queryParams } }: HubOption): void {
    this.navigation.forward(page, { params, queryParams, inSplit: true });
  }

  /** Tells once a visit which of the options that hang on a right were on offer. */
  private tagHubOptions(): void {
    toObservable(this.employeeId)
      .pipe(
        switchMap((id) => combineLatest(TAGGED.map(({ right }) => this.rights.has(id, right)))),
        take(1),
        takeUntilDestroyed(),
      )
      .subscribe((visible) =>
        TAGGED.forEach(({ name }, at) =>
          this.analytics.track({
            eventName: `Mobile - HR - Person hub ${name} ${visible[at] ? 'shown' : 'hidden'}`,
          }),
        ),
      );
  }
}
