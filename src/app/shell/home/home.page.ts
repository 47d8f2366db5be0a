import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { getAppIsOffline } from '../../core/app-state';
import { PageTitleService } from '../../core/browser/page-title.service';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';
import { selectMyself } from '../../core/employee-data/employee-data.selectors';
import { GotoMyselfService } from '../../core/employee-data/myself/goto-myself.service';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { HOME_BANNERS } from '../../core/pages/home-banner';
import { ResponsiveService } from '../../ui-kit/responsive/responsive.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { MANAGE_SHORTCUTS_PAGE } from '../settings/settings.pages';
import { HomeBannersComponent } from './home-banners.component';
import { ADD_TILE, Quicklink } from './quicklink';
import { QuicklinkTileComponent } from './quicklink-tile.component';
import { QuicklinksService } from './quicklinks.service';
import { columnsFor, greetingAt, tilePages } from './tile-pages';

/** Where everybody lands: who they are, and one tap to what they use most. */
@Component({
  selector: 'pxa-home',
  imports: [HomeBannersComponent, IonContent, IonToolbar, QuicklinkTileComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page', '(document:visibilitychange)': 'refresh()' },
  templateUrl: './home.page.html',
  styleUrl: './home.page.scss',
})
export class HomePage {
  private readonly store = inject(Store);
  private readonly responsive = inject(ResponsiveService);
  private readonly myselfData = inject(MyselfDataService);
  private readonly myPages = inject(GotoMyselfService);
  private readonly isOffline = this.store.selectSignal(getAppIsOffline);
  private readonly navigation = inject(NavigationService);
  private readonly tiles = toSignal(inject(QuicklinksService).getEnabledQuicklinks());

  protected readonly hasBanners = (inject(HOME_BANNERS, { optional: true }) ?? []).flat().length > 0;
  protected readonly myself = this.store.selectSignal(selectMyself);
  protected readonly name = computed(() => this.myself()?.preferredName || this.myself()?.firstName);
  protected readonly mayOpenMyself = toSignal(this.myPages.isAvailable$);
  protected readonly company = toSignal(inject(CompanyDataFacade).getMyHomeCompany());
  protected readonly greeting = signal(greetingAt(new Date().getHours()));
  protected readonly columns = computed(() => columnsFor(this.tiles()?.length ?? 0, this.responsive.current()));
  protected readonly pages = computed(() => {
    const tiles = this.tiles();
    return tiles && tilePages(tiles, this.columns());
  });
  protected readonly hasMultiplePages = computed(() => (this.pages()?.length ?? 0) > 1);
  protected readonly currentSlide = signal(0);

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.HomePageShort');
    // whoever could not be asked about while offline is asked about now
    effect(() => {
      if (!this.isOffline()) untracked(() => this.myselfData.homePageInit());
    });
  }

  ionViewWillEnter(): void {
    this.refresh();
  }

  /** The page stays in place for days: the greeting has to keep up, and a record that didn't come is missing still. */
  protected refresh(): void {
    this.greeting.set(greetingAt(new Date().getHours()));
    this.myselfData.homePageInit();
  }

  protected gotoMyself(): void {
    this.myPages.gotoMyself();
  }

  protected onClick(quicklink: Quicklink): void {
    if (quicklink.id === ADD_TILE.id) this.navigation.forward(MANAGE_SHORTCUTS_PAGE);
    else quicklink.action?.();
  }

  /** Whoever holds a tile wants to move it or take it away. */
  protected onPress(): void {
    this.navigation.forward(MANAGE_SHORTCUTS_PAGE);
  }
}
