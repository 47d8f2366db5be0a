/*
 * Mounts the landing component with a stored pronunciation and suggestions that the test delivers
 * by hand. The form is submitted twice: while both answers are pending, when nothing may be
 * dispatched, and after they arrived, when the stored spellings must go out unchanged.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideMockStore } from '@ngrx/store/testing';
import { EMPTY } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { Changes } from '../../core/changes/changes.service';
import { PxProfile } from '../../core/employee-data/people/employee.model';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { AnalyticsAgentService } from '../../platform';
import { NamePronunciationLandingComponent } from './name-pronunciation-landing.component';
import { PronouncingDictionary } from './pronouncing-dictionary.service';

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen

test('what is stored can’t be wiped while the suggestions are on their way', async () => {
  // `deliver` collects the resolvers of the pending promises, so the test decides when each answer
  // arrives. `EMPTY` completes without a value, which is enough for a caller that subscribes to
  // the dispatch.
  const [deliver, dispatch] = [[] as ((options: readonly string[]) => void)[], vi.fn(() => EMPTY)];
  const getPronunciationSuggestions = () => new Promise((resolve) => deliver.push(resolve));
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideKeysAsTexts(),
      provideMockStore({ initialState: {} }),
      { provide: PronouncingDictionary, useValue: { getPronunciationSuggestions } },
      { provide: AnalyticsAgentService, useValue: { track: vi.fn() } },
      { provide: Changes, useValue: { dispatch } },
    ],
  });
  const fixture = TestBed.createComponent(NamePronunciationLandingComponent);
  const namePronunciation = { phoneticFirstOrPreferredName: 'MY-uh', phoneticLastName: 'LIND-kvist' };
  const profile = { firstName: 'Maya', lastName: 'Lindqvist', namePronunciation } as PxProfile;
  fixture.componentRef.setInput('profile', profile);
  fixture.autoDetectChanges();
  const submit = () => (fixture.nativeElement as HTMLElement).querySelector('form')!.dispatchEvent(new Event('submit'));
  // Both lookups must be pending before the first submit; `deliver[0]` and `deliver[1]` don't
  // exist earlier.
  await vi.waitFor(() => expect(deliver).toHaveLength(2));
  submit();
  expect(dispatch).not.toHaveBeenCalled();

  // "LIND-kvist" is in neither answer, so it can come back only as the user's own spelling, not as
  // a chosen suggestion.
  deliver[0](['MY-uh']);
  deliver[1]([]);
  await fixture.whenStable();
  submit();
  expect(dispatch).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ payload: { profile: expect.objectContaining({ namePronunciation }) as unknown } }),
  );
});
