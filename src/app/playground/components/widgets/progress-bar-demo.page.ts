/*
 * Shows a progress bar that preset buttons move, and below it a list item from the talent area
 * that has a progress value of its own. The bar follows the `percentage` signal. The list item
 * needs both the signed-in person and a lazily loaded component, so its section stays out of the
 * page until the two have arrived together in `assigneeRow`.
 */
import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { switchMap } from 'rxjs';
import { MyselfDataService } from '../../../core/employee-data/myself/myself-data.service';
import { loadListItemProgressBar } from '../../../talent';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

/**
 * The row goes through NgComponentOutlet because its class is known only once it is loaded. The
 * keys of `inputs` therefore have to be names of inputs that this class declares; the template
 * compiler does not check them.
 */
@Component({
  selector: 'pxa-progress-bar-demo-page',
  imports: [IonItem, IonLabel, NgComponentOutlet, UiKitSharedModule],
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
    @if (assigneeRow(); as row) {
      <h2>List Item With Progress Bar:</h2>
      <small
        >Note the component below is tied with Talent models, it may not be a good idea to use outside of talent without
        refactoring.</small
      >
      <ul pxaRows>
        <li><ng-container *ngComponentOutlet="row.component; inputs: row.inputs" /></li>
      </ul>
    }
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
  /**
   * Each number is also its track key, so none may occur twice.
   */
  protected readonly presets = [0, 25, 50, 75, 100];
  /**
   * Moves the bar alone: the list item below has a fixed value of 60.
   */
  protected readonly percentage = signal(25);

  /** Only for somebody signed in. It leads nowhere, for it has no goal. */
  protected readonly assigneeRow = toSignal(
    inject(MyselfDataService)
      .getMyself()
      .pipe(
        switchMap(async (assignee) => ({
          component: await loadListItemProgressBar(),
          inputs: { label: assignee.fullName, value: 60, assignee, canSeeAssigneeDetail: false },
        })),
      ),
  );

  protected setPercentage(percent: number): void {
    this.percentage.set(percent);
  }
}
