import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  booleanAttribute,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonMenuButton } from '@ionic/angular/ion-menu-button';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { selectEmployee } from '../../core/employee-data/employee-data.selectors';
import { EmploymentStatus } from '../../core/employee-data/employee.model';
import { MYSELF } from '../../core/ids/employee-id';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PageStack } from '../../core/navigation/page-stack';
import { PagesService } from '../../core/pages/pages.service';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { PageAction } from '../page-action/page-action';
import { PersonAvatarComponent } from '../person-avatar/person-avatar.component';
import { MoreActionsPresenter } from '../popover/more-actions-presenter';
import { AppBarActionService } from './app-bar-action.service';

/** The header of a page: the way back, what the page is called, whose it is, and what can be done there. */
@Component({
  selector: 'pxa-app-bar',
  imports: [
    IonButton,
    IonButtons,
    IonHeader,
    IonMenuButton,
    IonTitle,
    IonToolbar,
    OrvoIcon,
    PersonAvatarComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './app-bar.component.html',
  styleUrl: './app-bar.component.scss',
})
export class AppBarComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly stack = inject(PageStack);
  private readonly pages = inject(PagesService);
  private readonly modals = inject(ModalController);
  private readonly more = inject(MoreActionsPresenter);
  protected readonly bar = inject(AppBarActionService);

  readonly pageTitle = input<string | null>('');
  /** Where the way back leads when the page was opened by its address. */
  readonly defaultHref = input<string>();
  readonly actions = input<readonly PageAction[] | null>();
  readonly employeeId = input<string>();
  readonly hideMenuButton = input(false, { transform: booleanAttribute });
  readonly color = input<string>();

  protected readonly menuId = 'app-menu';
  protected readonly myself = MYSELF;
  protected readonly primaryActions = computed(() => this.actions()?.filter((action) => action.isPrimary) ?? []);
  protected readonly secondaryActions = computed(() => this.actions()?.filter((action) => !action.isPrimary) ?? []);
  protected readonly viewedEmployee = computed(() => {
    const id = this.employeeId();
    return id ? this.store.selectSignal(selectEmployee(id))() : undefined;
  });
  protected readonly isTerminated = computed(
    () => this.viewedEmployee()?.employmentStatus === (EmploymentStatus.TERMINATED as string),
  );
  protected readonly isInModal = signal(false);
  private readonly hasHistory = signal(false);
  protected readonly canGoBack = computed(() => this.hasHistory() || !!this.defaultHref());

  constructor() {
    // where the bar stands, and what lies beneath its page, is known once the page is in place
    afterNextRender(() => {
      this.isInModal.set(this.host.closest('ion-modal') !== null);
      this.hasHistory.set(this.stack.canGoBack);
    });
  }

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
