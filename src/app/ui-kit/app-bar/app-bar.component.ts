import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonMenuButton } from '@ionic/angular/ion-menu-button';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { PersonAvatarComponent } from '../person-avatar/person-avatar.component';
import { ResponsiveService } from '../responsive/responsive.service';
import { APP_MENU } from './app-menu';
import { PageHeader } from './page-header';

/** The header of nearly every page. */
@Component({
  selector: 'pxa-app-bar',
  imports: [
    IonButton,
    IonButtons,
    IonHeader,
    IonMenuButton,
    IonTitle,
    IonToolbar,
    NgTemplateOutlet,
    OrvoIcon,
    PersonAvatarComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './app-bar.component.html',
  styleUrl: './app-bar.component.scss',
})
export class AppBarComponent extends PageHeader {
  readonly hideMenuButton = input(false, { transform: booleanAttribute });
  readonly hideCloseButton = input(false, { transform: booleanAttribute });
  readonly closeIcon = input('close-sharp');
  readonly color = input<string>();

  protected readonly menuId = APP_MENU;
  private readonly responsive = inject(ResponsiveService);
  /** Two texts leave no room for the title on a phone: they get a row of their own. */
  protected readonly isCrowded = computed(
    () => !this.responsive.isAtLeast('s') && this.primaryActions().filter(({ label }) => label).length > 1,
  );
}
