import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { Observable, Subscription, concat, defer, tap } from 'rxjs';
import { Poller } from '../../../core/http/poll';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { shownPage } from '../../../core/navigation/shown-page';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { BsPaDataLoaderComponent } from '../../shared/bs-pa-data-loader.component';
import { BsPaErrorBannerComponent } from '../../shared/bs-pa-error-banner.component';
import { BsPaFeatureFlagsService, MAY_VIEW } from '../../shared/rights/bs-pa-feature-flags.service';
import { RightsFrameComponent } from '../../shared/rights/rights-frame.component';
import { Side, StructureDataService } from '../../shared/structure-data.service';
import { StructureGeneration, hasFailed, isInMaking } from '../../shared/structure-generation.service';
import { ACTIVE_TENANT, StructureRecord, StructureStatus, isSettled } from '../../shared/structure-records';
import { StructureChanges } from '../structure-changes.service';
import { BS_TREE_LIST } from '../structures.pages';

const { GEN_IN_PROGRESS, SYNC_IN_PROGRESS, SYNC_IN_WAIT } = StructureStatus;
const isWaiting = ({ status }: StructureRecord) => [GEN_IN_PROGRESS, SYNC_IN_PROGRESS, SYNC_IN_WAIT].includes(status);

/** Where a company begins with structures. Once one is settled, the list takes this page's place. */
@Component({
  selector: 'bs-pa-home-page',
  imports: [BsPaDataLoaderComponent, BsPaErrorBannerComponent, RightsFrameComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <kelq-page contentPadding [pageTitle]="'vemp.positionStructure' | transloco">
      <bs-rights-frame [rights]="flags.rights()" [isAllowed]="flags.isOn(...mayView)" [retry]="loadRights">
        <ng-template>
          @if (hasError()) {
            <bs-pa-error-banner
              message="vemp.positionStructure.structuresDataError.errorTextMessage"
              (refreshClickEvent)="refresh()"
            />
          }
          @if (canBegin()) {
            <section>
              <orvo-icon
                name="git-network-outline"
                role="img"
                [attr.aria-label]="'vemp.positionStructure.structuresHomePage.imageAltMessage' | transloco"
              />
              <h1>{{ 'vemp.positionStructure.structuresHomePage.heading' | transloco }}</h1>
              <h2>{{ 'vemp.positionStructure.structuresHomePage.description' | transloco }}</h2>
              <orvo-button [disabled]="!flags.canAddEditBSTree()" (click)="activate()">{{
                'vemp.positionStructure.structuresHomePage.createStructureButton' | transloco
              }}</orvo-button>
            </section>
          } @else if (isAtWork()) {
            <bs-pa-data-loader />
          } @else if (!hasError()) {
            <pxa-list-spinner rows="6" wrapInCard />
          }
        </ng-template>
      </bs-rights-frame>
    </kelq-page>
  `,
  styles: `
    section {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--orvo_sys_space_m);
      max-width: 36rem;
      margin: var(--orvo_sys_space_xl) auto;
      text-align: center;
    }
    orvo-icon {
      color: var(--orvo_sys_color_brand_onLight);
      font-size: 4rem;
    }
    h1 {
      margin: 0;
      font: var(--orvo_sys_type_title);
    }
    h2 {
      margin: 0;
      font: var(--orvo_sys_type_body);
    }
  `,
})
export class StructureHomePage {
  private readonly data = inject(StructureDataService);
  private readonly changes = inject(StructureChanges);
  private readonly generation = inject(StructureGeneration);
  private readonly poller = inject(Poller);
  private readonly navigation = inject(NavigationService);
  protected readonly flags = inject(BsPaFeatureFlagsService);
  protected readonly mayView = MAY_VIEW;

  private readonly tenant = this.data.signal('tenant');
  private readonly structures = this.data.signal('structures');
  private readonly isActive = computed(() => this.tenant().value?.statusCode === ACTIVE_TENANT);
  private readonly isInactive = computed(() => !!this.tenant().value && !this.isActive());
  private readonly isOnPage = shownPage();
  private readonly isShown = signal(false);
  /** One side can be active when the other has failed. */
  private readonly activeSides = new Set<Side>();
  private hasActivated = false;
  private readonly isActivating = signal(false);
  private readonly following = signal<Subscription | null>(null);
  /** From the tap on, also while the company's new state is still on its way. */
  protected readonly isAtWork = computed(
    () => !!this.following() || this.isActivating() || (this.isInactive() && this.tenant().loading),
  );
  protected readonly canBegin = computed(() => this.isInactive() && !this.isAtWork());
  private readonly failure = signal<'activate' | 'generate' | 'follow' | null>(null);
  protected readonly hasError = computed(() => !!this.failure() || !!this.tenant().error || !!this.structures().error);

  constructor() {
    for (const name of ['rights', 'tenant'] as const) this.data.want(name);
    effect(() => {
      const { value, loading } = this.structures();
      if (!this.isShown() || !this.isActive() || !value || loading) return;
      untracked(() => {
        if (value.some(isSettled)) this.openList();
        else if (!this.following() && !this.failure()) this.follow();
      });
    });
  }

  /** Beneath another page it must lead nowhere. */
  ionViewWillEnter(): void {
    this.data.load('structures');
    this.isShown.set(true);
  }
  ionViewWillLeave(): void {
    this.isShown.set(false);
    this.following()?.unsubscribe();
    this.following.set(null);
  }

  protected readonly loadRights = (): void => this.data.load('rights');

  protected activate(): void {
    if (this.isActivating()) return;
    this.isActivating.set(true);
    this.failure.set(null);
    this.changes.activate(this.activeSides).subscribe(({ kind }) => {
      this.isActivating.set(false);
      if (kind === 'saved') {
        this.activeSides.clear();
        this.hasActivated = true;
      }
      if (kind === 'refused') this.failure.set('activate');
    });
  }

  /** Repeats the first step that has failed, and every load that has. */
  protected refresh(): void {
    const failure = this.failure();
    this.failure.set(null);
    if (this.tenant().error) this.data.load('tenant');
    if (this.structures().error) this.data.load('structures');
    if (failure === 'activate') this.activate();
    if (failure === 'follow') this.follow();
    const [starter] = this.structures().value ?? [];
    if (failure !== 'generate' || !starter) return;
    this.changes.regenerate(starter.id).subscribe(({ kind }) => {
      if (kind === 'refused') this.failure.set('generate');
      else if (this.isOnPage()) this.follow(starter);
    });
  }

  /** The server brings both sides together, makes the first tree, and puts positions on it. */
  private follow(madeAnew?: StructureRecord): void {
    // the positions' side waits for a tree that is made anew, and says nothing of it
    let first = madeAnew ?? (this.hasActivated ? undefined : this.structures().value?.find(isInMaking));
    let hasNone = false;
    const side = (which: Side): Observable<unknown> =>
      this.poller
        .follow({
          read: () => this.data.readSync(which),
          // right after the activation the first one can still be missing
          until: (structures) => !structures.some(isWaiting) && (structures.length > 0 || !this.hasActivated),
        })
        .pipe(
          tap((structures) => {
            [first] = structures;
            hasNone = !first;
          }),
        );
    const settle = defer(() => (first ? this.generation.follow(first.id).pipe(tap((one) => (first = one))) : []));
    this.following.set(
      (first ? settle : concat(side('pa'), side('bs'), settle)).subscribe({
        error: () => this.end('follow'),
        complete: () => {
          // also where all were removed: in the list a new one begins
          if (hasNone || isSettled(first)) this.openList();
          else this.end(hasFailed(first) ? 'generate' : null);
        },
      }),
    );
  }

  private openList(): void {
    if (this.isOnPage()) this.navigation.forward(BS_TREE_LIST, { replaceUrl: true });
  }

  private end(failure: 'generate' | 'follow' | null): void {
    this.following.set(null);
    this.failure.set(failure);
    this.data.load('structures');
  }
}
