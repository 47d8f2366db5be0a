import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  numberAttribute,
  signal,
} from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { TranslocoPipe } from '@jsverse/transloco';
import { OpenQuestion } from '../../core/overlays/open-question';
import { TabPanelDirective } from '../segment-tabs/tab-panel.directive';

/** Whoever has waited for this long wants to know that it still goes on. */
const LONG_WAIT = 10_000;

/** What lists and sections show while they load: the shape of their rows, so that little moves when these come. */
@Component({
  selector: 'pxa-list-spinner',
  imports: [IonCard, NgTemplateOutlet, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.waits-for-user]': 'question.isAsked()' },
  template: `
    <ng-template #shape>
      <div class="rows" role="progressbar" [attr.aria-label]="'mobile.common.loading' | transloco">
        @for (row of places(); track row) {
          <div></div>
        }
      </div>
    </ng-template>
    @if (wrapInCard()) {
      <ion-card><ng-container [ngTemplateOutlet]="shape" /></ion-card>
    } @else {
      <ng-container [ngTemplateOutlet]="shape" />
    }
    <p role="status">{{ takesLong() ? ('mobile.common.takesLonger' | transloco) : '' }}</p>
  `,
  styles: `
    :host {
      display: block;
    }
    :host(.waits-for-user) {
      visibility: hidden;
    }
    .rows > div {
      display: flex;
      flex-direction: column;
      justify-content: center;
      gap: var(--orvo_sys_space_s);
      min-height: 3.5rem;
      padding: var(--orvo_sys_space_s) var(--orvo_sys_space_l);
    }
    .rows > div::before,
    .rows > div::after {
      height: 0.875rem;
      border-radius: var(--orvo_sys_radius_s);
      background: var(--orvo_sys_color_divider);
      content: '';
    }
    .rows > div::before {
      width: 38%;
    }
    .rows > div::after {
      width: 62%;
      height: 0.625rem;
    }
    .rows > div:nth-child(even)::after {
      width: 51%;
    }
    p {
      margin: 0;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
      text-align: center;
    }
    @media (forced-colors: active) {
      .rows > div::before,
      .rows > div::after {
        border: 1px solid;
      }
    }
  `,
})
export class ListSpinnerComponent {
  readonly wrapInCard = input(false, { transform: booleanAttribute });
  readonly rows = input(3, { transform: numberAttribute });

  protected readonly places = computed(() => Array.from({ length: this.rows() }, (_, index) => index));
  protected readonly question = inject(OpenQuestion);
  protected readonly takesLong = signal(false);

  constructor() {
    // what another tab shows is often asked for only when somebody turns to it
    const panel = inject(TabPanelDirective, { optional: true });
    effect((onCleanup) => {
      if ((panel && !panel.isShown()) || this.question.isAsked()) return;
      const wait = setTimeout(() => this.takesLong.set(true), LONG_WAIT);
      onCleanup(() => clearTimeout(wait));
    });
  }
}
