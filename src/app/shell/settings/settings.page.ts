import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { Store } from '@ngrx/store';
import { BiometricsIconComponent } from '../../auth/local-auth/biometrics-icon.component';
import { getAppIsNativeShell } from '../../core/app-state';
import { PageTitleService } from '../../core/browser/page-title.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { runningInQuillon } from '../../core/session/session';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CHANGE_PASSWORD_PAGE } from '../account/account.pages';
import { NOTIFICATION_SETTINGS_PAGE } from '../notifications/notifications.pages';
import { RESET_SETTINGS_PAGE } from '../reset-settings/reset-settings.pages';
import { BiometricChoice } from './biometric-choice.service';
import { HostSettings } from './host-settings.service';
import { LanguageChoice } from './language-choice.service';
import { MeridaneLanguages } from './meridane-languages.service';
import { MANAGE_SHORTCUTS_PAGE, TERMS_AND_PRIVACY_PAGE } from './settings.pages';

interface Entry {
  readonly id: string;
  readonly icon: string;
  readonly label: string;
  readonly value?: string;
  readonly isShown: boolean;
  /** Of an entry that is a switch. */
  readonly isOn?: boolean;
  readonly open: (isOn?: boolean) => void;
}

/** What the user can arrange to their liking. Inside the host the company's other products bring entries of their own. */
@Component({
  selector: 'pxa-settings',
  imports: [BiometricsIconComponent, IonContent, IonToggle, UiKitSharedModule],
  providers: [BiometricChoice, HostSettings, LanguageChoice, MeridaneLanguages],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page no-auth-page' },
  template: `
    <pxa-app-bar defaultHref="/home" [pageTitle]="'pellix.Settings' | transloco" />
    <ion-content class="lum-list">
      <ul pxaRows>
        @for (entry of entries(); track entry.id) {
          <li>
            @if (entry.isOn !== undefined) {
              <div pxaRow>
                <ion-toggle
                  justify="space-between"
                  [attr.data-automation]="'settings-' + entry.id"
                  [checked]="entry.isOn"
                  (ionChange)="entry.open($event.detail.checked)"
                >
                  <pxa-biometrics-icon color="primary" size="xs" />
                  {{ entry.label | transloco }}
                </ion-toggle>
              </div>
            } @else {
              <button pxaRow type="button" [attr.data-automation]="'settings-' + entry.id" (click)="entry.open()">
                <orvo-icon rowIcon aria-hidden="true" [name]="entry.icon" />
                {{ entry.label | transloco }}
                @if (entry.value; as value) {
                  <span rowValue>{{ value }}</span>
                }
              </button>
            }
          </li>
        }
      </ul>
    </ion-content>
  `,
  styles: `
    ion-toggle {
      width: 100%;
    }
    pxa-biometrics-icon {
      /* in line with the icons of the other rows */
      margin-inline: 0.125rem calc(0.125rem + 2 * var(--orvo_sys_space_s));
      vertical-align: text-bottom;
    }
  `,
})
export class SettingsPage {
  private readonly navigation = inject(NavigationService);
  private readonly languages = inject(LanguageChoice);
  private readonly isNativeShell = inject(Store).selectSignal(getAppIsNativeShell);
  private readonly biometrics = inject(BiometricChoice);
  private readonly isInHost = inject(runningInQuillon);
  private readonly host = this.isInHost ? inject(HostSettings) : undefined;
  private readonly meridaneLanguages = this.isInHost ? inject(MeridaneLanguages) : undefined;
  private readonly mayChangeLanguage = toSignal(inject(FeatureFlagsService).isOn(flag.CHANGE_LANGUAGE_VIEW));

  protected readonly entries = computed(() => {
    const ofProduct = this.meridaneLanguages?.isUsed() ? this.meridaneLanguages : undefined;
    const languages = ofProduct ?? this.languages;
    const language: Entry = {
      id: 'language',
      icon: 'globe-outline',
      label: 'pellix.Language',
      value: languages.currentLabel(),
      isShown: !!ofProduct || !!this.mayChangeLanguage(),
      open: () => languages.open(),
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
      this.page(
        'notifications',
        'notifications-outline',
        'pellix.Notifications',
        NOTIFICATION_SETTINGS_PAGE,
        this.isNativeShell(),
      ),
      this.biometricSwitch(this.biometrics.isAvailable()),
      this.page('shortcuts', 'apps-outline', 'mobile.home.shortcuts', MANAGE_SHORTCUTS_PAGE),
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
    const { hasMrdn, hasHalvo, hasChatwell } = host.products();
    return [
      this.page(
        'notifications',
        'notifications-outline',
        'pellix.Notifications',
        NOTIFICATION_SETTINGS_PAGE,
        hasHalvo || hasChatwell,
      ),
      profilePage(
        'photo',
        'person-circle-outline',
        'mobile.common.changeProfilePhoto',
        'change-picture',
        hasMrdn && !hasHalvo,
      ),
      this.page('password', 'key-outline', 'mobile.common.changePassword', CHANGE_PASSWORD_PAGE, hasMrdn && !hasHalvo),
      this.biometricSwitch(hasHalvo && this.biometrics.isAvailable()),
      this.page('reset', 'refresh-outline', 'mobile.common.resetSettings', RESET_SETTINGS_PAGE, hasMrdn),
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

  private biometricSwitch(isShown: boolean): Entry {
    return {
      id: 'biometrics',
      icon: '',
      label: this.biometrics.label(),
      isShown,
      isOn: this.biometrics.isEnabled(),
      open: (isOn) => this.biometrics.toggle(isOn === true),
    };
  }

  private terms(): Entry {
    return this.page('terms', 'document-text-outline', 'mobile.common.termsPrivacy', TERMS_AND_PRIVACY_PAGE);
  }

  private page(id: string, icon: string, label: string, pageId: string, isShown = true): Entry {
    return { id, icon, label, isShown, open: () => this.goToSettingsPage(pageId) };
  }
}
