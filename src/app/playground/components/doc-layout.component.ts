/*
 * Gives the demo pages their common frame: a responsive grid, and a titled card for each example
 * in it. Both project whatever a page puts inside them. A column is at least 20rem wide, or the
 * full width where there is less; with a gap above zero the 80rem limit leaves room for three
 * columns at most.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** Examples side by side, as many as there is room for. */
@Component({
  selector: 'pxa-doc-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'lum-doc-layout' },
  template: `
    <section class="example-panel">
      <div class="card-examples"><ng-content /></div>
    </section>
  `,
  styles: `
    .card-examples {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(20rem, 100%), 1fr));
      gap: var(--orvo_sys_space_l);
      align-items: start;
      max-width: 80rem;
      margin-inline: auto;
    }
  `,
})
export class DocLayoutComponent {}

/**
 * One cell of the grid. The card is marked as not actionable, since only its content is to be
 * used.
 */
@Component({
  selector: 'pxa-example-card',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-card nonActionable>
      <orvo-card-header [cardTitle]="heading()" />
      <orvo-card-content><ng-content /></orvo-card-content>
    </orvo-card>
  `,
})
export class ExampleCardComponent {
  readonly heading = input.required<string>();
}
