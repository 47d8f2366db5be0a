/*
 * Renders the form component it is given and acts out a round trip to a server. The form calls the
 * onSubmit it got as an input; a valid group goes into `sent`, waits two seconds, and its values
 * land in `submission`. While that signal is set, the form is hidden but not destroyed, and the
 * submission viewer takes its place. The viewer's outputs clear the signal and lead either to a
 * toast and the end of this modal, or to an error dialog.
 */
import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, Type, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup } from '@angular/forms';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { Store } from '@ngrx/store';
import { Subject, exhaustMap, map, timer } from 'rxjs';
import { ShowToastMessage } from '../../../core/errors/toast.actions';
import { AppLoadingService } from '../../../core/overlays/app-loading.service';
import { ModalController } from '../../../core/overlays/modal-controller';
import { MessageDialogService } from '../../../ui-kit/dialogs/message-dialog.service';
import { FormSubmissionViewerModal } from './form-submission-viewer.modal';

const SERVER_TIME = 2_000;

/** Shows the form of a recipe, and plays the server to which it is sent. */
@Component({
  selector: 'pxa-recipe-form-viewer-modal',
  imports: [FormSubmissionViewerModal, IonProgressBar, NgComponentOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div [hidden]="submission()">
      <ng-container *ngComponentOutlet="formRecipe(); inputs: recipeInputs" />
    </div>
    <!-- the app's own indicator lies beneath the modal -->
    @if (loading.isLoading()) {
      <ion-progress-bar type="indeterminate" aria-label="Sending" />
    }
    @if (submission(); as value) {
      <pxa-form-submission-viewer-modal
        [formData]="value"
        (dismissed)="submission.set(null)"
        (succeeded)="handleSuccessfulSubmission()"
        (failed)="handleSubmissionError()"
      />
    }
  `,
  styles: `
    :host,
    div:not([hidden]) {
      display: contents;
    }
    ion-progress-bar {
      position: absolute;
      z-index: 11;
      inset: auto 0 0;
    }
  `,
})
export class RecipeFormViewerModal {
  private readonly store = inject(Store);
  private readonly dialogs = inject(MessageDialogService);
  protected readonly loading = inject(AppLoadingService);
  private readonly modals = inject(ModalController);

  readonly formRecipe = input.required<Type<unknown>>();

  /**
   * An arrow function, because the form calls it detached from this component. The object is made
   * once, so the outlet sees the same inputs at each check.
   */
  protected readonly recipeInputs = { onSubmit: (form?: FormGroup) => this.onSubmitCallback(form) };
  /** Lies over the form, which keeps what was typed. */
  protected readonly submission = signal<object | null>(null);
  private readonly sent = new Subject<FormGroup>();

  constructor() {
    // The values are read when the timer fires, so they include what was changed during the wait.
    // takeUntilDestroyed stands last, so destroying the modal also ends a running timer; called
    // without an argument, it needs the injection context of the constructor.
    this.sent
      .pipe(
        // exhaustMap: the second tap of a double tap sends nothing
        exhaustMap((form) =>
          this.loading.watchObservable(
            timer(SERVER_TIME).pipe(map(() => form.value as object)),
            'RecipeFormViewerModal.onSubmitCallback',
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((value) => this.submission.set(value));
  }

  /**
   * A missing or invalid form is dropped silently. RecipeForm passes its group on unchecked, so
   * validity is decided here.
   */
  onSubmitCallback(form?: FormGroup): void {
    if (form?.valid) this.sent.next(form);
  }

  protected handleSuccessfulSubmission(): void {
    const message = 'Tip: Close form and use a toast to let the user know the submission was successful.';
    // A fresh id keeps two toasts with the same message apart.
    this.store.dispatch(ShowToastMessage({ payload: { id: crypto.randomUUID(), message } }));
    void this.modals.dismiss();
  }

  /**
   * The modal stays open, so the form can be corrected and sent again.
   */
  protected handleSubmissionError(): void {
    void this.dialogs.show('Tip: Use a dialog to describe what went wrong.', 'Submission Error');
  }
}
