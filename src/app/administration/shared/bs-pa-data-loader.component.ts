import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { OrvoProgressCircular } from '../../../ds/orvo-progress-circular';

/** While the server makes a tree, for a minute or more. */
@Component({
  selector: 'bs-pa-data-loader',
  imports: [OrvoIcon, OrvoProgressCircular, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-icon
      name="git-network-outline"
      role="img"
      [attr.aria-label]="'vemp.positionStructure.structuresDataLoading.imageAltMessage' | transloco"
    />
    <h1>{{ 'vemp.positionStructure.structuresDataLoading.loaderHeading' | transloco }}</h1>
    <p>{{ 'vemp.positionStructure.structuresDataLoading.loaderDescription' | transloco }}</p>
    <orvo-progress-circular indeterminate />
    <p role="status">{{ 'vemp.positionStructure.structuresDataLoading.loaderTextMessage' | transloco }}</p>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--orvo_sys_space_m);
      padding: var(--orvo_sys_space_xl) var(--orvo_sys_space_l);
      text-align: center;
    }
    orvo-icon {
      color: var(--orvo_sys_color_brand_onLight);
      font-size: 4rem;
    }
    h1 {
      margin: 0;
      font: var(--orvo_sys_type_title);
    }
    p {
      max-width: 36rem;
      margin: 0;
    }
  `,
})
export class BsPaDataLoaderComponent {}
