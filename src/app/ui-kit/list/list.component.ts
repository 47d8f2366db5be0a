import { ChangeDetectionStrategy, Component, Signal, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonCard } from '@ionic/angular/ion-card';
import { IonList } from '@ionic/angular/ion-list';
import { TranslocoPipe } from '@jsverse/transloco';
import { Observable, of, switchMap } from 'rxjs';
import { ListPlaceholderComponent } from './list-placeholder.component';
import { ListSpinnerComponent } from './list-spinner.component';

/** A list that comes whole, over streams. The page supplies the rows. */
@Component({
  selector: 'pxa-list',
  imports: [IonCard, IonList, ListPlaceholderComponent, ListSpinnerComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (items()?.length) {
      <ion-card>
        <ion-list lines="none"><ng-content /></ion-list>
        <ng-content select="[pxa-list-footer]" />
      </ion-card>
    } @else if (loading()) {
      <pxa-list-spinner wrapInCard />
    } @else if (error()) {
      <pxa-list-placeholder role="alert" showRetry (retry)="reload.emit()">{{
        lblErrorToken() || 'mobile.error.landingErrorMessage' | transloco
      }}</pxa-list-placeholder>
    } @else if (items()) {
      <pxa-list-placeholder
        [showAction]="enableActionButton()"
        [lblActionButton]="lblActionButton() ?? ''"
        (action)="action.emit()"
        >{{ lblEmptyToken() ?? '' | transloco }}</pxa-list-placeholder
      >
    } @else {
      <pxa-list-spinner wrapInCard />
    }
  `,
})
export class ListComponent {
  readonly items$ = input<Observable<readonly unknown[] | null | undefined>>();
  readonly loading$ = input<Observable<boolean | null | undefined>>();
  readonly error$ = input<Observable<unknown>>();
  readonly lblEmptyToken = input<string>();
  readonly lblErrorToken = input<string>();
  readonly lblActionButton = input<string>();
  readonly enableActionButton = input(false);
  readonly reload = output();
  readonly action = output();

  protected readonly items = this.latest(this.items$);
  protected readonly loading = this.latest(this.loading$);
  protected readonly error = this.latest(this.error$);

  private latest<T>(stream: Signal<Observable<T> | undefined>) {
    return toSignal(toObservable(stream).pipe(switchMap((source) => source ?? of(undefined))));
  }
}
