/*
 * Leads from choosing a company to signing in. Whether a tenant is in the store decides which of
 * the two is due, and the heading and the focus follow from it. Changing the company asks first
 * and then clears the tenant, which brings the page back to its first step without navigation.
 * Inside the host application a welcome can cover the page for a while.
 */
import { ChangeDetectionStrategy, Component, ElementRef, Signal, computed, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { skip } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { AlertsService } from '../../core/overlays/alerts.service';
import { runningInQuillon } from '../../core/session/session';
import { CaptionPipe } from '../../core/text/caption.pipe';
import { OrvoButton } from '../../../ds/orvo-button';
import { OrvoIcon } from '../../../ds/orvo-icon';
import {
  CUSTOM_BRANDING_LOGO_DATA$,
  LOGIN_PAGE_DYNAMIC_CONTENT_HANDLER,
  SHOW_SUPPORT_MODAL$,
  USE_ACCESS_CODE,
} from '../auth.tokens';
import { fillWithDynamicContent } from '../dynamic-content';
import { TenantAssociationComponent } from '../tenant/tenant-association.component';
import { ClearTenant } from '../tenant/tenant.actions';
import { selectAccessCode, selectHasTenant } from '../tenant/tenant.selectors';
import { PellixOidcLoginComponent } from './pellix-oidc-login.component';
import { QuillonWelcomeCarouselComponent } from './quillon-welcome-carousel.component';

/** The root page of everybody who is not signed in: first the company, then the sign-in. */
@Component({
  selector: 'pxa-login-page',
  imports: [
    CaptionPipe,
    IonContent,
    OrvoButton,
    OrvoIcon,
    PellixOidcLoginComponent,
    QuillonWelcomeCarouselComponent,
    TenantAssociationComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'ion-page no-auth-page',
    '[class.quillon-background]': 'isInHost',
    '[class.halvo-varlen-background]': '!isInHost',
  },
  templateUrl: './sign-in.page.html',
  styleUrl: './sign-in.page.scss',
})
export class LoginPage {
  private readonly store = inject(Store);
  private readonly alerts = inject(AlertsService);
  /**
   * Required queries throw when they are read before the view exists, so neither this nor the next
   * may be read directly in the constructor.
   */
  private readonly title = viewChild.required<ElementRef<HTMLElement>>('title');
  private readonly dynamicContent = viewChild.required<ElementRef<HTMLElement>>('dynamicContent');

  protected readonly isInHost = inject(runningInQuillon);
  /**
   * Optional, unlike the two above: without a welcome in the view this is undefined and the page
   * counts as uncovered. Only isShown is needed from it, hence the narrow type.
   */
  private readonly welcome = viewChild<{ readonly isShown: Signal<boolean> }>('welcome');
  /** The welcome lies over the page. */
  protected readonly isCovered = computed(() => this.welcome()?.isShown() === true);
  protected readonly useAccessCode = inject(USE_ACCESS_CODE);
  /**
   * Null when the application provides no such token, so the template must allow for that.
   */
  protected readonly showSupportModal = inject(SHOW_SUPPORT_MODAL$, { optional: true });
  /**
   * Undefined until the first logo data arrives; the heading can therefore change once while the
   * page is open.
   */
  protected readonly customBrandingLogo = toSignal(inject(CUSTOM_BRANDING_LOGO_DATA$));
  protected readonly companyAccessCode = this.store.selectSignal(selectAccessCode);
  private readonly hasTenant = this.store.selectSignal(selectHasTenant);
  protected readonly needsCompany = computed(() => !this.hasTenant());
  /** The company's own logo welcomes its people. */
  private readonly useWarmHeader = computed(() => !!this.customBrandingLogo());
  /**
   * The logo goes before the company: with a logo the warm text shows even if no tenant is chosen.
   * Without one, a missing tenant gives the plain welcome and a known one "welcomeBack".
   */
  protected readonly heading = computed(() => {
    if (this.useWarmHeader()) return 'mobile.login.welcomeComeOnIn';
    return this.needsCompany() ? 'mobile.login.welcome' : 'mobile.login.welcomeBack';
  });

  constructor() {
    // The constructor is the place for this and the calls below: inject, toObservable and
    // takeUntilDestroyed without arguments need an injection context.
    inject(PageTitleService).setTitleByKey('pellix.SignIn');
    // the field or button that had the focus is gone: whoever can't see the page learns where they are now
    toObservable(this.needsCompany)
      .pipe(skip(1), takeUntilDestroyed())
      .subscribe(() => this.title().nativeElement.focus());
    // Hands over the query itself and not its element, which doesn't exist yet at this point.
    fillWithDynamicContent(inject(LOGIN_PAGE_DYNAMIC_CONTENT_HANDLER), this.dynamicContent);
  }

  /** Another company: what this device knows of the present one is forgotten. */
  protected async openDialog(): Promise<void> {
    const isSure = await this.alerts.ask(
      { header: 'mobile.accessCodeEntry.changeCompany', message: 'mobile.accessCodeEntry.changeCompanyDesc' },
      { cancel: 'pellix.Cancel', confirm: 'mobile.accessCodeEntry.clearCode' },
    );
    // Cancelling changes nothing. The action also resets the stored OpenID configuration, so
    // nothing of the former issuer is used for the next company.
    if (isSure) this.store.dispatch(ClearTenant());
  }
}
