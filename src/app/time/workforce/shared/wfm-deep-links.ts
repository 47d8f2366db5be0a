/*
 * Maps the path of a link to the WfmDeeplinkService method that opens it; time off first waits for
 * one API base URL, as the address of its inbox item is built from it.
 */
import { Injector } from '@angular/core';
import { take } from 'rxjs';
import { DeepLinkHandler } from '../../../core/pages/app-area';
import { ApiBaseUrlToken } from '../../../core/session/session';
import { WfmDeeplinkService } from './wfm-deeplink.service';

type Query = Parameters<DeepLinkHandler>[0];
/**
 * The handlers parse the text again with URLSearchParams, so special characters survive: "x y"
 * travels as "x+y".
 */
const textOf = (query: Query): string => new URLSearchParams({ ...query }).toString();

/** What links of the workforce product open, by path. */
export const wfmDeepLinks = {
  'wfm/time-off': (query: Query, injector: Injector) =>
    injector
      .get(ApiBaseUrlToken)
      .pipe(take(1))
      .subscribe((url) => injector.get(WfmDeeplinkService).handleTimeOffDeeplink(textOf(query), url)),
  'wfm/timesheets': (query: Query, injector: Injector) =>
    injector.get(WfmDeeplinkService).handleTimesheetsDeeplink(textOf(query)),
  'wfm/schedule': (_: Query, injector: Injector) => injector.get(WfmDeeplinkService).handleScheduleDeeplink(),
} as const satisfies Readonly<Record<string, DeepLinkHandler>>;
