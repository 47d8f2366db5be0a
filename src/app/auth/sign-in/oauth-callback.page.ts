/*
 * Draws an empty page with no logic; the callback's code isn't handled here.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'pxa-oauth-callback-page',
  host: { class: 'ion-page no-auth-page' },
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OAuthCallbackPage {}
