import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { PageTitleService } from '../../core/browser/page-title.service';
import { LearningLaunchService } from '../../core/hand-over/learning-launch.service';
import { QuillonCommonHelperService } from '../../core/quillon/quillon-common-helper.service';
import { QuillonCommon } from '../../platform/quillon';
import { LaunchLearningPage } from './launch-learning.page';

test('each visit opens the learning app; the host goes back once, and for no page that is gone', () => {
  const [paused, launchPellixLearningApp] = [new Subject<void>(), vi.fn()];
  const back = vi.spyOn(QuillonCommon.NAV, 'back').mockResolvedValue(undefined as never);
  const open = () => {
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        { provide: LearningLaunchService, useValue: { launchPellixLearningApp } },
        { provide: QuillonCommonHelperService, useValue: { onAppPause: () => paused } },
        { provide: PageTitleService, useValue: { setTitleByKey: vi.fn() } },
      ],
    });
    TestBed.runInInjectionContext(() => new LaunchLearningPage()).ionViewDidEnter();
  };
  open();
  open();
  expect(launchPellixLearningApp).toHaveBeenCalledTimes(2);
  paused.next();
  paused.next();
  expect(back).toHaveBeenCalledOnce();
});
