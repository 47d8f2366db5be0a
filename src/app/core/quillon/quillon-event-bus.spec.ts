import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { LoggerService } from '../logging/logger.service';
import { HostRequest, QuillonEventBusService } from './quillon-event-bus.service';

it('still hears the host after an event that says nothing', () => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ providers: [{ provide: LoggerService, useValue: {} }] });
  const heard: HostRequest[] = [];
  TestBed.inject(QuillonEventBusService)
    .fromMessage('onPause')
    .subscribe((message) => heard.push(message));
  for (const detail of [undefined, { action: 'onPause' }]) {
    document.dispatchEvent(new CustomEvent('OrvoEvent', { detail }));
  }
  expect(heard).toEqual([{ action: 'onPause' }]);
});
