import { DOCUMENT } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { take } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { LearningLaunchService } from '../../core/hand-over/learning-launch.service';
import { QuillonCommonHelperService } from '../../core/quillon/quillon-common-helper.service';
import { HALVO_SENDER, HostWindow, QuillonCommon } from '../../platform/quillon';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** Hands the user over to the learning app. Whoever comes back from there is where they were before. */
@Component({
  selector: 'pxa-launch-learning-page',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `<pxa-app-bar defaultHref="/home" [pageTitle]="'mobile.menu.learning' | transloco" />`,
})
export class LaunchLearningPage {
  private readonly learning = inject(LearningLaunchService);

  constructor() {
    const host = inject(DOCUMENT).defaultView as HostWindow;
    inject(PageTitleService).setTitleByKey('mobile.menu.learning');
    inject(QuillonCommonHelperService)
      .onAppPause()
      .pipe(take(1), takeUntilDestroyed())
      .subscribe(() => void QuillonCommon.NAV.back(host, HALVO_SENDER).catch(() => undefined));
  }

  ionViewDidEnter(): void {
    this.learning.launchPellixLearningApp();
  }
}
