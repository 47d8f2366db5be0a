import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Holds the place of the first page. The host page draws it, so that the picture stays the same from the first paint on. */
@Component({
  selector: 'app-loading',
  host: { class: 'ion-page no-auth-page', 'aria-busy': 'true' },
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoadingPage {}
