import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { OpenQuestion } from '../../../core/overlays/open-question';
import { OrvoIcon } from '../../../../ds/orvo-icon';
import { OrvoProgressCircular } from '../../../../ds/orvo-progress-circular';

/** How much is left of one kind of time off, first on the hub. A tap offers the others; below it stands what can be done. */
@Component({
  selector: 'pxa-time-off-figure',
  imports: [OrvoIcon, OrvoProgressCircular, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.loading]': 'loading()' },
  template: `
    @if (loading()) {
      @if (!question.isAsked()) {
        <orvo-progress-circular indeterminate size="small" [description]="'mobile.common.loading' | transloco" />
      }
    } @else {
      @if (name()) {
        <button type="button" aria-haspopup="menu" [attr.data-automation]="daKey()" (click)="choose.emit($event)">
          <span class="figure"
            >{{ value() }} <small>{{ unit() }}</small>
          </span>
          <span class="plan">{{ name() }} <orvo-icon name="caret-down" aria-hidden="true" /></span>
        </button>
      }
      <ng-content />
    }
  `,
  styleUrl: './hub-fact.css',
  styles: `
    :host ::ng-deep > ion-button {
      width: min(100%, 22rem);
    }
    :host ::ng-deep > p {
      margin: 0;
    }
  `,
})
export class TimeOffFigureComponent {
  protected readonly question = inject(OpenQuestion);

  /** Keeps the place of the figure and of the button below it. */
  readonly loading = input(false, { transform: booleanAttribute });
  readonly value = input<string | null>();
  readonly unit = input<string | null>();
  /** Of the kind on show. */
  readonly name = input<string | null>();
  /** The automation key of the picker. */
  readonly daKey = input('time-off-plan-picker');
  readonly choose = output<Event>();
}
