/*
 * Shows the design system's grid with three numbered cells: two with a width of four columns at
 * each of three breakpoints and a fluid one. The cells may wrap, and their minimum width keeps
 * them visible with so little content.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

@Component({
  selector: 'pxa-grid-page',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-grid-container>
      <orvo-grid wrap="wrap">
        <div class="orvo-col-lg-4 orvo-col-md-4 orvo-col-sm-4">1</div>
        <div class="orvo-col-lg-4 orvo-col-md-4 orvo-col-sm-4">2</div>
        <div class="orvo-col-fluid">3</div>
      </orvo-grid>
    </orvo-grid-container>
  `,
  styles: `
    div {
      display: grid;
      place-items: center;
      min-width: 6rem;
      height: 6rem;
      border-radius: var(--orvo_sys_radius_m);
      background: var(--orvo_sys_color_brand_soft);
    }
  `,
})
export class GridPage {}
