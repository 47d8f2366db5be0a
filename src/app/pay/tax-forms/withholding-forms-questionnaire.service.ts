import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Subject } from 'rxjs';
import { getQuestionnaireBannerMessage } from './withholding.selectors';

/** What the frame of a form and the modal around it have to do with each other. */
@Injectable({ providedIn: 'root' })
export class WithholdingFormsQuestionnaireService {
  private readonly lostFocus = new Subject<true>();
  readonly formQuestionnaireLostFocus$ = this.lostFocus.asObservable();

  /** What is to be said of the last try to go on, as the key of a text. */
  readonly bannerMessage = inject(Store).selectSignal(getQuestionnaireBannerMessage);

  /** A tap outside a frame leaves its field focused, and the keyboard open. */
  releaseFocus(): void {
    this.lostFocus.next(true);
  }
}
