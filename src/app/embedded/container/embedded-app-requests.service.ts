import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, catchError, filter, first, mergeMap, merge, of, skip, switchMap, takeUntil } from 'rxjs';
import { WindowMessage } from '../../core/browser/window-messages';
import { showFailure } from '../../core/errors/toast.actions';
import { LoggerService } from '../../core/logging/logger.service';
import { DeviceFiles } from '../../platform';
import { exportedFileName } from '../frame/frame-target';
import { QarnIframeMessagingService } from '../frame/qarn-iframe-messaging.service';
import { QarnIframeService } from '../frame/qarn-iframe.service';
import { QarnPluginService } from '../plugin/qarn-plugin.service';
import { DeviceAnswers } from './device-answers.service';

interface ExportedFile {
  readonly fileName?: string;
  readonly contentType?: string;
  /** In base64. */
  readonly content?: string;
}
const textOf = (value: unknown): string => (typeof value === 'string' ? value : '');
const dataOf = ({ data }: WindowMessage): Readonly<Record<string, unknown>> =>
  (data ?? {}) as Readonly<Record<string, unknown>>;

/** Does for the workforce application what only the app around it can. */
@Injectable()
export class EmbeddedAppRequests {
  private readonly messaging = inject(QarnIframeMessagingService);
  private readonly plugin = inject(QarnPluginService);
  private readonly device = inject(DeviceAnswers);
  private readonly iframes = inject(QarnIframeService);
  private readonly files = inject(DeviceFiles);
  private readonly store = inject(Store);
  private readonly logger = inject(LoggerService);

  /** A page that lies under another one is silent: the one above hears the same messages. */
  answer(origin: string, frame: Window, isInView: () => boolean, end$: Observable<unknown>): void {
    const { messaging, device } = this;
    const on = <T>(messages: Observable<T>, act: (message: T) => unknown) =>
      messages.pipe(filter(isInView), takeUntil(end$)).subscribe(act);
    on(messaging.getGeoCoordinatesRequests(origin, frame), ({ responseCallback }) =>
      device.provideGeolocation(responseCallback, true),
    );
    on(messaging.getIsGeoAvailableMessages(origin, frame), ({ responseCallback }) =>
      device.provideGeolocation((isAvailable) => responseCallback(isAvailable)),
    );
    on(messaging.getRequestLocationPermission(origin, frame), ({ responseCallback }) =>
      device.provideGeolocation((isAvailable) => responseCallback(isAvailable), true),
    );
    on(messaging.getWifiInformationRequests(origin, frame), ({ responseCallback }) =>
      device.provideWifiInformation(responseCallback),
    );
    on(messaging.getChallengeBiometricsRequests(origin, frame), ({ responseCallback }) =>
      device.challengeBiometrics(responseCallback),
    );
    on(messaging.getScanRequest(origin, frame), ({ responseCallback }) => device.doScan(responseCallback));
    on(merge(messaging.getLogs(origin), messaging.logAllWindowMessages(origin)), () => undefined);

    const tried = <T>(call: Observable<T>) =>
      call.pipe(
        catchError(() => {
          this.store.dispatch(showFailure('mobile.core.error'));
          return EMPTY;
        }),
      );
    on(
      messaging.getLaunchNativeMap(origin).pipe(
        mergeMap((message) => {
          const { employees, period } = dataOf(message);
          return tried(this.plugin.launchNativeMap(employees, period));
        }),
      ),
      () => undefined,
    );
    on(
      messaging.getLaunchUniversalLink(origin).pipe(
        mergeMap((message) => {
          const { deepLink, tenantId, vanityUrl } = dataOf(message);
          return tried(this.plugin.openUniversalLink(textOf(deepLink), textOf(tenantId), textOf(vanityUrl)));
        }),
      ),
      () => undefined,
    );
  }

  async saveFile(data: unknown): Promise<void> {
    const { fileName = '', contentType, content = '' } = data as ExportedFile;
    try {
      const bytes = Uint8Array.from(atob(content), (char) => char.charCodeAt(0));
      await this.files.save(exportedFileName(fileName), new Blob([bytes], { type: contentType }));
    } catch (error) {
      this.logger.warn('QarnAppContainerPage: an exported file could not be saved.', { error });
      this.store.dispatch(showFailure('mobile.core.error'));
    }
  }

  /** Emits when the sign-in that has just begun is over. */
  sessionIsBack(): Observable<unknown> {
    return this.iframes.qarnIframe$.pipe(
      switchMap((frame) => (frame ? frame.isLoggingInOrOut$.pipe(skip(1)) : of(true))),
      first((isBusy) => !isBusy),
    );
  }
}
