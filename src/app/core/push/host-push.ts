import { Injectable, inject } from '@angular/core';
import { Observable, filter, map, merge } from 'rxjs';
import { PushEvent, PushFacility } from '../../platform';
import { QuillonStorageKey } from '../../platform/quillon';
import { QuillonCommonHelperService } from '../quillon/quillon-common-helper.service';
import { QuillonDataService } from '../quillon/quillon-data.service';

/** One for each system; a device has only its own. */
const TOKENS = [QuillonStorageKey.FCM_TOKEN, QuillonStorageKey.APNS_TOKEN];

/** Inside the host application, which shows the notifications itself and opens what they are about. */
@Injectable({ providedIn: 'root' })
export class HostPush extends PushFacility {
  private readonly helper = inject(QuillonCommonHelperService);
  private readonly data = inject(QuillonDataService);

  register(): Observable<PushEvent> {
    return merge(...TOKENS.map((key) => this.helper.watchUserData(key))).pipe(
      filter((token): token is string => typeof token === 'string' && token !== ''),
      map((token) => ({ token })),
    );
  }

  /** The host has a token only where the user lets it notify them. One that doesn't answer has none either. */
  async hasPermission(): Promise<boolean> {
    const tokens = await Promise.allSettled(TOKENS.map((key) => this.data.getUserData<unknown>(key)));
    return tokens.some((token) => token.status === 'fulfilled' && !!token.value);
  }
}
