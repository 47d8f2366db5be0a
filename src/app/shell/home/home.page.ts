import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { CompanyDataFacade } from '../../core/employee-data/company-data.facade';
import { selectMyself } from '../../core/employee-data/employee-data.selectors';
import { MyselfDataService } from '../../core/employee-data/myself-data.service';
import { AppBarComponent } from '../../ui-kit/app-bar/app-bar.component';
import { PersonAvatarComponent } from '../../ui-kit/person-avatar/person-avatar.component';
import { ResponsiveService } from '../../ui-kit/responsive/responsive.service';
import { SlideDotsComponent } from '../../ui-kit/swipe/slide-dots.component';
import { SwipeTrackDirective } from '../../ui-kit/swipe/swipe-track.directive';
import { Quicklink } from './quicklink';
import { QuicklinkTileComponent } from './quicklink-tile.component';
import { QuicklinksService } from './quicklinks.service';
import { SHORTCUT_COLUMNS, greetingAt, tilePages } from './tile-pages';

/** Where everybody lands: who they are, and one tap to what they use most. */
@Component({
  selector: 'pxa-home',
  imports: [
    AppBarComponent,
    IonContent,
    PersonAvatarComponent,
    QuicklinkTileComponent,
    SlideDotsComponent,
    SwipeTrackDirective,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  templateUrl: './home.page.html',
  styleUrl: './home.page.scss',
})
export class HomePage {
  private readonly responsive = inject(ResponsiveService);
  // the add tile stays away until there is a page on which to choose shortcuts
  private readonly tiles = toSignal(inject(QuicklinksService).getEnabledQuicklinks(false));

  protected readonly myself = inject(Store).selectSignal(selectMyself);
  protected readonly company = toSignal(inject(CompanyDataFacade).getMyHomeCompany());
  protected readonly greeting = greetingAt(new Date().getHours());
  /** On a phone the greeting is the header: every line counts there. */
  protected readonly showAppBar = computed(() => this.responsive.isAtLeast('m'));
  protected readonly columns = computed(() => SHORTCUT_COLUMNS[this.responsive.current()]);
  protected readonly pages = computed(() => {
    const tiles = this.tiles();
    return tiles && tilePages(tiles, this.columns());
  });
  protected readonly hasMultiplePages = computed(() => (this.pages()?.length ?? 0) > 1);
  protected readonly currentSlide = signal(0);

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.HomePageShort');
    inject(MyselfDataService).homePageInit();
  }

  protected onClick(quicklink: Quicklink): void {
    quicklink.action?.();
  }
}
