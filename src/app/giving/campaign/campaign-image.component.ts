import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { SanitizeStylePipe } from '../../ui-kit/pipes/markup.pipes';

/** A campaign's picture, whole, whatever its shape. Without one nothing stands there. */
@Component({
  selector: 'pxa-campaign-image',
  imports: [SanitizeStylePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (imageUrl(); as url) {
      <div [class.ended]="donationsHaveEnded()" [style.background-image]="url | pxaSanitizeStyle"></div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    div {
      aspect-ratio: 100 / 55;
      background: center / contain no-repeat;
    }
    .ended {
      opacity: 0.5;
    }
  `,
})
export class CampaignImageComponent {
  readonly imageUrl = input<string | null>();
  readonly donationsHaveEnded = input(false, { transform: booleanAttribute });
}
