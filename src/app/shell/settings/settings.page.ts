import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../core/browser/page-title.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { runningInQuillon } from '../../core/session/session';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { HostSettings } from './host-settings.service';
import { LanguageChoice } from './language-choice.service';
import { MANAGE_SHORTCUTS_PAGE, TERMS_AND_PRIVACY_PAGE } from './settings.pages';

interface Entry {
  readonly id: string;
  readonly icon: string;
  readonly label: string;
  readonly value?: string;
  readonly isShown: boolean;
  readonly open: () => void;
}

/** What the user can arrange to their liking. Inside the host the company's other products bring entries of their own. */
@Component({
  selector: 'pxa-settings',
  imports: [IonContent, UiKitSharedModule],
  providers: [LanguageChoice, HostSettings],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page no-auth-page' },
  template: `
    <pxa-app-bar defaultHref="/home" [pageTitle]="'pellix.Settings' | transloco" />
    <ion-content class="lum-list">
      <ul pxaRows>
        @for (entry of entries(); track entry.id) {
          <li>
            <button pxaRow type="button" [attr.data-automation]="'settings-' + entry.id" (click)="entry.open()">
              <orvo-icon aria-hidden="true" [name]="entry.icon" />
              {{ entry.label | transloco }}
              @if (entry.value; as value) {
                <span rowValue>{{ value }}</span>
              }
            </button>
          </li>
        }
      </ul>
    </ion-content>
  `,
  styles: `
    orvo-icon {
      margin-inline-end: var(--orvo_sys_space_m);
      font-size: 1.25rem;
      vertical-align: text-bottom;
    }
  `,
})
export class SettingsPage {
  private readonly navigation = inject(NavigationService);
  private readonly languages = inject(LanguageChoice);
  private readonly isInHost = inject(runningInQuillon);
  private readonly host = this.isInHost ? inject(HostSettings) : undefined;
  private readonly mayChangeLanguage = toSignal(inject(FeatureFlagsService).isOn(flag.CHANGE_LANGUAGE_VIEW));

  protected readonly entries = computed(() => {
    const language: Entry = {
      id: 'language',
      icon: 'globe-outline',
      label: 'pellix.Language',
      value: this.languages.currentLabel(),
      isShown: !!this.mayChangeLanguage(),
      open: () => this.languages.open(),
    };
    return (this.host ? this.inHost(this.host, language) : this.inApp(language)).filter(({ isShown }) => isShown);
  });

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.Settings');
  }

  protected goToSettingsPage(pageId: string): void {
    this.navigation.forward(pageId);
  }

  private inApp(language: Entry): readonly Entry[] {
    return [
      {
        id: 'shortcuts',
        icon: 'apps-outline',
        label: 'mobile.home.shortcuts',
        isShown: true,
        open: () => this.goToSettingsPage(MANAGE_SHORTCUTS_PAGE),
      },
      language,
      this.terms(),
    ];
  }

  private inHost(host: HostSettings, language: Entry): readonly Entry[] {
    const profilePage = (id: string, icon: string, label: string, page: string, isShown: boolean): Entry => ({
      id,
      icon,
      label,
      isShown,
      open: () => host.goToEditProfile(label, page),
    });
    const { hasMrdn, hasHalvo } = host.products();
    return [
      profilePage(
        'photo',
        'person-circle-outline',
        'mobile.common.changeProfilePhoto',
        'change-picture',
        hasMrdn && !hasHalvo,
      ),
      language,
      {
        id: 'feedback',
        icon: 'chatbox-outline',
        label: 'mobile.common.shareFeedback',
        isShown: true,
        open: () => void host.sendEmailTo(),
      },
      this.terms(),
      profilePage(
        'job-preferences',
        'location-outline',
        'mobile.common.locationAndJobPreferences',
        'location-preferences',
        host.hasLocationAndJobPreferences(),
      ),
      profilePage(
        'work-preferences',
        'briefcase-outline',
        'mobile.common.workPreferences',
        'work-preferences',
        host.hasWorkPreferences(),
      ),
      profilePage(
        'sync-schedule',
        'sync-outline',
        'mobile.common.syncMySchedule',
        'sync-calendar',
        host.hasScheduleSync(),
      ),
    ];
  }

  private terms(): Entry {
    return {
      id: 'terms',
      icon: 'document-text-outline',
      label: 'mobile.common.termsPrivacy',
      isShown: true,
      open: () => this.goToSettingsPage(TERMS_AND_PRIVACY_PAGE),
    };
  }
}
