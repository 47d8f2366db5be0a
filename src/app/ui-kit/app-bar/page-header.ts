import { Directive, computed, inject, input } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { Store } from '@ngrx/store';
import { selectEmployee } from '../../core/employee-data/employee-data.selectors';
import { EmploymentStatus } from '../../core/employee-data/employee.model';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PageStack } from '../../core/navigation/page-stack';
import { PagesService } from '../../core/pages/pages.service';
import { PageAction } from '../page-action/page-action';
import { MoreActionsPresenter } from '../popover/more-actions-presenter';
import { AppBarActionService } from './app-bar-action.service';

/** What the headers of pages have in common, whatever they look like. */
@Directive()
export abstract class PageHeader {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly pages = inject(PagesService);
  private readonly modals = inject(ModalController);
  private readonly more = inject(MoreActionsPresenter);
  protected readonly stack = inject(PageStack);
  protected readonly bar = inject(AppBarActionService);

  readonly pageTitle = input<string | null>('');
  /** Where the way back leads when the page was opened by its address. */
  readonly defaultHref = input<string>();
  readonly actions = input<readonly PageAction[] | null>();
  readonly employeeId = input<string>();

  protected readonly primaryActions = computed(() => this.actions()?.filter((action) => action.isPrimary) ?? []);
  protected readonly secondaryActions = computed(() => this.actions()?.filter((action) => !action.isPrimary) ?? []);
  protected readonly viewedEmployee = computed(() => {
    const id = this.employeeId();
    return id ? this.store.selectSignal(selectEmployee(id))() : undefined;
  });
  protected readonly isTerminated = computed(
    () => this.viewedEmployee()?.employmentStatus === (EmploymentStatus.TERMINATED as string),
  );

  protected historyBack(): void {
    const fallback = this.pages.getPageByPageName((this.defaultHref() ?? '').replace(/^\//, ''));
    this.navigation.back(fallback?.id);
  }

  protected dismissModal(): void {
    void this.modals.dismiss();
  }

  protected showActions(event: Event): void {
    void this.more.present(event, this.secondaryActions());
  }
}
