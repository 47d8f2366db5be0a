import { DOCUMENT, Injectable, inject } from '@angular/core';
import { EMPTY, Observable, Subject, catchError, defer, filter, finalize, map, merge } from 'rxjs';
import {
  FireEvents,
  HALVO_SENDER,
  HostWindow,
  QuillonCommon,
  QuillonMessageType,
  orvoReady,
} from '../../platform/quillon';
import { LoggerService } from '../logging/logger.service';
import { QuillonEventBusService } from './quillon-event-bus.service';

interface Entry {
  readonly key: string;
  readonly value: unknown;
}

/** Values lie in the host's user data as base64 of JSON, which is also how its other web applications write a flag. */
const decode = (value: string | undefined): unknown => {
  if (!value) return undefined;
  try {
    return QuillonCommon.UTIL.b64DecodeJSON(value);
  } catch {
    return undefined;
  }
};

@Injectable({ providedIn: 'root' })
export class QuillonCommonHelperService {
  private readonly window = inject(DOCUMENT).defaultView as HostWindow;
  private readonly bus = inject(QuillonEventBusService);
  private readonly logger = inject(LoggerService);
  private readonly written = new Subject<Entry>();

  getIsInBackground(): Observable<boolean> {
    return merge(
      this.bus.fromMessage(QuillonMessageType.OnPause).pipe(map(() => true)),
      this.bus.fromMessage(QuillonMessageType.OnResume).pipe(map(() => false)),
    );
  }

  onAppPause(): Observable<void> {
    return this.bus.fromMessage(QuillonMessageType.OnPause).pipe(map(() => undefined));
  }

  setUserData({ key, value }: Entry): void {
    orvoReady(this.window)
      .then(() =>
        QuillonCommon.DATA.setUserData(this.window, HALVO_SENDER, {
          key,
          value: QuillonCommon.UTIL.b64EncodeJSON(value),
        }),
      )
      .then(() => this.written.next({ key, value }))
      .catch((error: unknown) =>
        this.logger.warn('QuillonCommonHelperService.setUserData() failed.', { context: { key, error } }),
      );
  }

  /** The stored value, then each new one, whoever writes it. */
  watchUserData(key: string): Observable<unknown> {
    const current = defer(async () => {
      await orvoReady(this.window);
      await QuillonCommon.DATA.getUserDataSubscription(this.window, HALVO_SENDER, { key });
      return QuillonCommon.DATA.getUserData(this.window, HALVO_SENDER, { key });
    }).pipe(
      map(({ data }) => decode(data?.value)),
      catchError((error: unknown) => {
        this.logger.warn('QuillonCommonHelperService.watchUserData() failed.', { context: { key, error } });
        return EMPTY;
      }),
    );
    const byOthers = this.bus.fromMessage<{ key: string; value?: string }>(FireEvents.GET_USER_DATA_SUB).pipe(
      filter(({ data }) => data?.key === key),
      map(({ data }) => decode(data?.value)),
    );
    const byUs = this.written.pipe(
      filter((entry) => entry.key === key),
      map(({ value }) => value),
    );
    return merge(current, byOthers, byUs).pipe(
      finalize(() => {
        try {
          QuillonCommon.DATA.cancelUserDataSub(this.window, HALVO_SENDER, { key }).catch(() => {});
        } catch {
          // the host never came
        }
      }),
    );
  }
}
