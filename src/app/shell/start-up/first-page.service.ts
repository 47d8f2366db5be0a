import { Injectable, inject } from '@angular/core';
import { delay, first, firstValueFrom } from 'rxjs';
import { whenIdle } from '../../core/browser/when-idle';
import { LOADING_PAGE } from '../../core/navigation/navigation.model';
import { NavigationService } from '../../core/navigation/navigation.service';

/** Its elements are drawn when their scripts have come. */
const TIME_TO_DRAW = 1_000;

@Injectable({ providedIn: 'root' })
export class FirstPage {
  /** Settles when the first page stands and the phone has time for what may be needed next. */
  readonly stands = firstValueFrom(
    inject(NavigationService)
      .onPagePushed()
      .pipe(
        first((pageId) => pageId !== LOADING_PAGE),
        delay(TIME_TO_DRAW),
      ),
  ).then(whenIdle);
}
