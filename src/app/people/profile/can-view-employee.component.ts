import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { HttpErrorResponse } from '@angular/common/http';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { switchMap } from 'rxjs';
import { selectWhyHidden } from '../../core/employee-data/employee-data.selectors';
import { EmployeeDataService } from '../../core/employee-data/people/employee-data.service';
import { ShownTexts } from '../../core/text/shown-texts';
import { BannerData } from '../../ui-kit/banner/banner.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** Shows what belongs to a person, unless the user may not see that person. */
@Component({
  selector: 'pxa-can-view-employee',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (!error()) {
      <ng-content />
    } @else if (bannerData()) {
      <pxa-banner [bindToFormDirective]="false" [data]="bannerData()" />
    } @else {
      <pxa-list-placeholder showRetry [error]="error()" (retry)="employees.loadEmployee(id())" />
    }
  `,
  styles: `
    pxa-banner {
      display: block;
      margin: 0 var(--orvo_sys_page_side);
    }
  `,
})
export class CanViewEmployeeComponent {
  private readonly store = inject(Store);
  private readonly texts = inject(ShownTexts);
  protected readonly employees = inject(EmployeeDataService);
  readonly id = input.required<string>();

  protected readonly error = toSignal(
    toObservable(this.id).pipe(switchMap((id) => this.store.select(selectWhyHidden(id)))),
  );
  protected readonly bannerData = computed((): BannerData | null => {
    const error = this.error();
    if (!(error instanceof HttpErrorResponse) || error.status !== 403) return null;
    const messages = [this.texts.translate('mobile.profile.noPermission')];
    return { mode: 'error', messages, actions: [], showFixIt: false, scrollIntoView: false };
  });
}
