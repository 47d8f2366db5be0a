import { TestBed } from '@angular/core/testing';
import { Store, combineReducers, provideState } from '@ngrx/store';
import { expect, test, vi } from 'vitest';
import { gatewayForTests } from '../../../../core/http/gateway.fixtures';
import { ModalController } from '../../../../core/overlays/modal-controller';
import { OverlayOpener } from '../../../../core/overlays/overlay-opener.service';
import { provideKeysAsTexts } from '../../../../core/text/text.fixtures';
import { TIME_FEATURE } from '../../../shared/time.state';
import { availabilityActions as actions } from '../availability.actions';
import { Availability } from '../availability.records';
import { scheduleValueActions } from '../schedule-values';
import { wfmScheduleReducer } from '../schedule.reducer';
import { WfmAvailabilityFilter } from './availability-filter';
import { WfmAvailabilityPage } from './availability.page';

test('a range of dates isn’t changed before it has come as it was saved last', async () => {
  const openModal = vi.fn<OverlayOpener['openModal']>();
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideKeysAsTexts(),
      provideState(TIME_FEATURE, combineReducers({ wfm: combineReducers({ schedule: wfmScheduleReducer }) })),
      { provide: ModalController, useValue: {} },
      { provide: OverlayOpener, useValue: { openModal } },
      { provide: WfmAvailabilityFilter, useValue: {} },
    ],
  });
  TestBed.overrideComponent(WfmAvailabilityPage, { set: { template: '', imports: [] } });
  const store = TestBed.inject(Store);
  const arrive = () => {
    const payload = { topic: 'availabilities', owner: null, value: [{ id: 'usual' } as Availability] } as const;
    store.dispatch(scheduleValueActions.loadSuccess({ payload }));
  };
  store.dispatch(actions.loadAvailabilities());
  arrive();
  store.dispatch(actions.loadAvailabilities());

  TestBed.createComponent(WfmAvailabilityPage).componentInstance['editDateRange']('usual');
  const opened = vi.fn();
  const form = openModal.mock.lastCall![0]().then(opened);
  await vi.dynamicImportSettled();
  TestBed.tick();
  expect(opened).not.toHaveBeenCalled();
  arrive();
  TestBed.tick();
  await form;
  expect(opened).toHaveBeenCalledWith(expect.objectContaining({ componentProps: { id: 'usual' } }));
});
