import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { ModalController } from '../../core/overlays/modal-controller';
import { OrvoButton } from '../../../ds/orvo-button';

/** Shows that the new icon on the device's screen is still this app. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the name by which guides for users find it
  selector: 'orvo-rebrand-welcome',
  imports: [OrvoButton, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2>{{ 'mobile.rebranding.postRebranding.title' | transloco }}</h2>
    <div class="icons">
      <img src="assets/icons/icon.png" [alt]="'mobile.rebranding.pellixIcon' | transloco" />
      <span aria-hidden="true">→</span>
      <img src="assets/icons/Orvo-Halvo.png" [alt]="'mobile.rebranding.zaveRuvozIcon' | transloco" />
    </div>
    <p>{{ 'mobile.rebranding.postRebranding.message' | transloco }}</p>
    <orvo-button expand (click)="dismiss()">{{ 'mobile.common.okGotIt' | transloco }}</orvo-button>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--orvo_sys_space_xl);
      text-align: center;
    }
    .icons {
      display: flex;
      align-items: center;
      justify-content: center;
      gap: var(--orvo_sys_space_l);
      margin-block: var(--orvo_sys_space_l);
      font: var(--orvo_sys_type_figure);
    }
    img {
      width: 4.5rem;
      height: 4.5rem;
      border-radius: var(--orvo_sys_radius_l);
    }
  `,
})
export class RebrandWelcomeModalComponent {
  private readonly modals = inject(ModalController);

  dismiss(): void {
    void this.modals.dismiss();
  }
}
