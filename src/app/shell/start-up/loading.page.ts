import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Holds the place of the first page; what the user sees meanwhile belongs to the app shell. */
@Component({
  selector: 'app-loading',
  host: { class: 'ion-page no-auth-page', 'aria-busy': 'true' },
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoadingPage {}
