/*
 * Lists the steps for people who have trouble signing in, inside the shared explanation frame. It
 * has no state and takes no input: the sign-in component loads it on demand and opens it as a
 * modal, under the same heading as its button.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { ExplanationComponent } from './explanation.component';

@Component({
  selector: 'pxa-sign-in-help',
  imports: [ExplanationComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-explanation [heading]="'mobile.login.troubleSigningIn' | transloco">
      <h2>{{ 'mobile.login.helpMessage' | transloco }}</h2>
      <ol>
        <li>{{ 'mobile.login.helpStepOne' | transloco }}</li>
        <li>{{ 'mobile.login.helpStepTwo' | transloco }}</li>
        <li>{{ 'mobile.login.helpStepThree' | transloco }}</li>
      </ol>
    </pxa-explanation>
  `,
  styles: `
    ol {
      padding-inline-start: 1.25rem;
    }
    li {
      margin-block-end: var(--orvo_sys_space_m);
    }
  `,
})
export class SignInHelpComponent {}
