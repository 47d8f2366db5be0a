/*
 * Builds the hub without its template and starts it while an overlay is open, then closes the
 * overlay and checks that the pledge is asked for once, and only then.
 */
import { TestBed } from '@angular/core/testing';
import { Subject, of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { ModalController } from '../../../core/overlays/modal-controller';
import { performanceForTests } from '../../performance/performance.fixtures';
import { FeedbackDialogs } from '../shared/feedback-dialogs.service';
import { FeedbackTexts } from '../shared/feedback-texts.service';
import { PerformancePersonSettingsService } from '../shared/performance-person-settings.service';
import { FeedbackAboutMeHubComponent } from './feedback-about-me-hub.page';
import { FeedbackCards } from './feedback-cards.service';

test('the pledge waits until an answer that was begun meanwhile has closed', async () => {
  performanceForTests();
  const [closed, askForPledge] = [new Subject<void>(), vi.fn()];
  // Stands for the open overlay. Its promise ends when the subject fires, and getTop reads the
  // variable anew at each call.
  let open: object | undefined = { onDidDismiss: () => new Promise<void>((end) => closed.subscribe(() => end())) };
  TestBed.configureTestingModule({
    providers: [
      { provide: FeedbackCards, useValue: {} },
      { provide: FeedbackDialogs, useValue: { askForPledge } },
      { provide: FeedbackTexts, useValue: {} },
      { provide: ModalController, useValue: { getTop: () => Promise.resolve(open) } },
      { provide: PageTitleService, useValue: { setTitleByKey: vi.fn() } },
      { provide: PerformancePersonSettingsService, useValue: { getPersonFeedbackSettingsById: () => of({}) } },
    ],
  });
  // The class injects in its field initialisers, so creating it by hand needs an injection
  // context.
  const hub = TestBed.runInInjectionContext(() => new FeedbackAboutMeHubComponent());
  // Brackets reach the private method without a type error.
  hub['start']('P1');
  // A timer fires after all promise callbacks that are already queued, so each chain has gone as
  // far as it can.
  const settled = () => new Promise((end) => setTimeout(end));
  await settled();
  expect(askForPledge).not.toHaveBeenCalled();
  // Has to come before the subject fires: whoever looks for the top overlay afterwards must find
  // none.
  open = undefined;
  closed.next();
  await settled();
  // The settings were an empty object, without id or pledge, hence false.
  expect(askForPledge).toHaveBeenCalledExactlyOnceWith('P1', false);
});
