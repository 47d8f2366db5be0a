import {
  Directive,
  ElementRef,
  EventEmitter,
  Output,
  afterNextRender,
  computed,
  effect,
  inject,
  input,
  signal,
} from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { selectEmployee } from '../../core/employee-data/employee-data.selectors';
import { EmploymentStatus } from '../../core/employee-data/people/employee.model';
import { MYSELF } from '../../core/ids/employee-id';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PageStack } from '../../core/navigation/page-stack';
import { ModalController } from '../../core/overlays/modal-controller';
import { runningInQuillon } from '../../core/session/session';
import { PageAction } from '../page-action/page-action';
import { MoreActions } from '../popover/more-actions.service';
import { IS_IN_DETAIL_PANE } from '../split-view/split-view.component';
import { AppBarActionService } from './app-bar-action.service';

/** What every header of a page knows: what the page is called, whose it is, what can be done there, the way back. */
@Directive()
export abstract class PageHeader {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly stack = inject(PageStack);
  private readonly router = inject(Router);
  private readonly modals = inject(ModalController);
  private readonly more = inject(MoreActions);
  protected readonly runningInQuillon = inject(runningInQuillon);
  protected readonly bar = inject(AppBarActionService);

  readonly pageTitle = input<string | null>('');
  /** Where the way back leads when the page was opened by its address. */
  readonly defaultHref = input<string>();
  readonly actions = input<readonly PageAction[] | null>();
  readonly employeeId = input<string | null>();

  /** In a modal: the user wants to leave. Without a listener the header closes the modal itself. */
  @Output() readonly closed = new EventEmitter<void>();

  protected readonly hasActions = computed(() => !!this.actions()?.length);
  protected readonly primaryActions = computed(() => this.actions()?.filter((action) => action.isPrimary) ?? []);
  protected readonly secondaryActions = computed(() => this.actions()?.filter((action) => !action.isPrimary) ?? []);
  protected readonly canUseSecondaryActions = computed(() => this.secondaryActions().some(({ disabled }) => !disabled));
  protected readonly hasSecondaryActions = computed(() => this.secondaryActions().length > 0);

  protected readonly viewedEmployee = computed(() => {
    const id = this.employeeId();
    return id ? this.store.selectSignal(selectEmployee(id))() : undefined;
  });
  /** Nobody needs a picture to know themselves. */
  protected readonly shownFace = computed(() => (this.employeeId() === MYSELF ? undefined : this.viewedEmployee()));
  protected readonly isTerminated = computed(
    () => this.viewedEmployee()?.employmentStatus === (EmploymentStatus.TERMINATED as string),
  );

  protected readonly isInModal = signal(false);
  private readonly hasHistory = signal(false);
  protected readonly isInDetailPane = inject(IS_IN_DETAIL_PANE, { optional: true }) ?? false;
  protected readonly canGoBack = computed(
    () => !this.isInDetailPane && (this.hasHistory() || this.runningInQuillon || !!this.defaultHref()),
  );

  constructor() {
    // where the header stands, and what lies beneath its page, is known once the page is in place
    afterNextRender(() => {
      this.isInModal.set(this.host.closest('ion-modal') !== null);
      this.hasHistory.set(this.stack.canGoBack);
    });
    effect(() => {
      if (this.hasSecondaryActions()) this.more.prepare();
    });
  }

  protected historyBack(): void {
    const fallback = this.defaultHref();
    if (this.stack.canGoBack || !fallback) this.navigation.back();
    else void this.stack.returnTo(this.router.parseUrl(fallback));
  }

  protected dismissModal(): void {
    if (this.closed.observed) this.closed.emit();
    else void this.modals.dismiss();
  }

  protected showActions(event: Event): void {
    void this.more.present(event, this.secondaryActions());
  }
}
