import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { TranslocoPipe } from '@jsverse/transloco';
import { MoneyPipe, NumberPipe } from '../../ui-kit/pipes/number.pipes';

export interface FigureLine {
  readonly name: string;
  readonly amount: number;
  /** False for a balance that is counted in hours. */
  readonly isMoney?: boolean;
}

/** A headed card of figures, each with what it stands for. */
@Component({
  selector: 'pxa-figure-lines',
  imports: [IonCard, MoneyPipe, NumberPipe, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2>{{ headingKey() | transloco }}</h2>
    <ion-card>
      @if (lines().length > 0) {
        <dl>
          @for (line of lines(); track $index) {
            <div>
              <dt>{{ line.name }}</dt>
              <dd>
                {{
                  line.isMoney === false
                    ? ('mobile.pay.totalHours' | transloco: { hours: line.amount | pxaNumber })
                    : (line.amount | pxaMoney: currencyCode())
                }}
              </dd>
            </div>
          }
        </dl>
      } @else {
        <p>{{ emptyKey() | transloco }}</p>
      }
    </ion-card>
  `,
  styles: `
    h2 {
      margin: var(--orvo_sys_space_xl) var(--orvo_sys_space_l) var(--orvo_sys_space_s);
      font: var(--orvo_sys_type_heading);
    }
    ion-card {
      margin-block: 0;
      padding: var(--orvo_sys_space_xs) var(--orvo_sys_space_l);
    }
    dl,
    p {
      margin: 0;
    }
    div {
      display: flex;
      justify-content: space-between;
      gap: var(--orvo_sys_space_l);
      padding-block: var(--orvo_sys_space_m);
    }
    div + div {
      border-top: 1px solid var(--orvo_sys_color_divider);
    }
    dd {
      margin: 0;
      font-weight: 600;
      font-variant-numeric: tabular-nums;
      white-space: nowrap;
    }
    p {
      padding-block: var(--orvo_sys_space_m);
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
  `,
})
export class FigureLinesComponent {
  readonly headingKey = input.required<string>();
  readonly emptyKey = input.required<string>();
  readonly lines = input<readonly FigureLine[]>([]);
  readonly currencyCode = input<string>();
}
