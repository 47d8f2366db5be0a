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
import { TranslocoPipe } from '@jsverse/transloco';
import { MYSELF } from '../../core/ids/employee-id';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { PersonAvatarComponent } from '../person-avatar/person-avatar.component';
import { PageHeader } from './page-header';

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
export class AppBarComponent extends PageHeader {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly hideMenuButton = input(false, { transform: booleanAttribute });
  readonly color = input<string>();

  protected readonly menuId = 'app-menu';
  protected readonly myself = MYSELF;
  protected readonly isInModal = signal(false);
  private readonly hasHistory = signal(false);
  protected readonly canGoBack = computed(() => this.hasHistory() || !!this.defaultHref());

  constructor() {
    super();
    // where the bar stands, and what lies beneath its page, is known once the page is in place
    afterNextRender(() => {
      this.isInModal.set(this.host.closest('ion-modal') !== null);
      this.hasHistory.set(this.stack.canGoBack);
    });
  }
}
