import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

@Component({
  selector: 'pxa-progress-bar-demo-page',
  imports: [IonItem, IonLabel, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-item>
      <ion-label>
        <h2>Progress Bar</h2>
        <pxa-progress-bar aria-label="Progress" [percentComplete]="percentage()" />
      </ion-label>
    </ion-item>
    <p>
      @for (percent of presets; track percent) {
        <orvo-button emphasis="mid" (click)="setPercentage(percent)">{{ percent }}%</orvo-button>
      }
    </p>
  `,
  styles: `
    p {
      display: flex;
      flex-wrap: wrap;
      gap: var(--orvo_sys_space_s);
      margin-block-start: var(--orvo_sys_space_l);
    }
  `,
})
export class ProgressBarDemoPage {
  protected readonly presets = [0, 25, 50, 75, 100];
  protected readonly percentage = signal(25);

  protected setPercentage(percent: number): void {
    this.percentage.set(percent);
  }
}
