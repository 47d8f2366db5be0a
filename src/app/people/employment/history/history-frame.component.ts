import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { CanViewEmployeeComponent } from '../../profile/can-view-employee.component';
import { HistoryOfPage } from './history-of-page';

/** Shows what a page makes of a history once that is there, and until then what stands in the way. */
@Component({
  selector: 'pxa-history-frame',
  imports: [CanViewEmployeeComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-can-view-employee [id]="page().id">
      @if (page().items()) {
        <ng-content />
      } @else if (page().problem(); as problem) {
        <pxa-list-placeholder showRetry [error]="page().error()" (retry)="page().load()">{{
          problem | transloco
        }}</pxa-list-placeholder>
      } @else {
        <pxa-list-spinner rows="5" wrapInCard />
      }
    </pxa-can-view-employee>
  `,
})
export class HistoryFrameComponent {
  readonly page = input.required<HistoryOfPage>();
}
