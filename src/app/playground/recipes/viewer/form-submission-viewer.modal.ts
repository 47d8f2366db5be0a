/*
 * Shows the values a form has sent as indented JSON and lets the user choose success or failure.
 * The answer buttons are in the DOM twice, in the header and in the content, and a media query at
 * 600px decides which set is visible. Both sets call the same two methods, which emit `dismissed`
 * first and then the result. The component closes nothing itself: the parent has to act on the
 * outputs.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

/**
 * The tabindex lets the keyboard reach the pre and scroll what overflows it. An empty title leaves
 * out the card's header.
 */
@Component({
  selector: 'pxa-json-viewer',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-card nonActionable>
      @if (title(); as text) {
        <orvo-card-header [cardTitle]="text" />
      }
      <orvo-card-content>
        <pre tabindex="0">{{ json() }}</pre>
      </orvo-card-content>
    </orvo-card>
  `,
  styles: `
    pre {
      overflow: auto;
      margin: 0;
    }
  `,
})
export class JsonViewerComponent {
  readonly title = input('JSON');
  readonly object = input<unknown>();
  /**
   * The indent of two puts each property on its own line, so { size: 'Small' } takes three lines.
   * Without an object stringify returns undefined and the pre stays empty; a circular object would
   * throw.
   */
  protected readonly json = computed(() => JSON.stringify(this.object(), null, 2));
}

/** What a form has sent, and the choice what the server answers. A phone has its buttons in the header. */
@Component({
  selector: 'pxa-form-submission-viewer-modal',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, JsonViewerComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-header>
      <ion-toolbar color="primary">
        <ion-buttons slot="start">
          <ion-button aria-label="Close" data-automation="form-close-button" (click)="dismissed.emit()">
            <orvo-icon slot="icon-only" name="close-sharp" />
          </ion-button>
        </ion-buttons>
        <ion-title role="heading" aria-level="1" data-automation="form-title">{{ title }}</ion-title>
        <ion-buttons slot="end" class="narrow">
          <ion-button data-automation="form-submit-button" (click)="submitSuccess()">Success</ion-button>
          <ion-button data-automation="form-submit-button" (click)="submitError()">Error</ion-button>
        </ion-buttons>
      </ion-toolbar>
      <ion-toolbar color="primary" class="narrow">
        <p data-automation="form-header-subtitle">{{ subtitle }}</p>
      </ion-toolbar>
    </ion-header>
    <ion-content class="ion-padding">
      <div class="wide">
        <h2 data-automation="form-title">{{ title }}</h2>
        <p data-automation="form-content-subtitle">{{ subtitle }}</p>
        <div class="pxa-form-actions">
          <ion-button shape="round" color="secondary" data-automation="form-submit-button" (click)="submitSuccess()"
            >Success Response</ion-button
          >
          <ion-button shape="round" color="secondary" data-automation="form-cancel-button" (click)="submitError()"
            >Error Response</ion-button
          >
        </div>
      </div>
      <pxa-json-viewer title="Form Data" [object]="formData()" />
    </ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }
    ion-toolbar p {
      margin: 0 var(--orvo_sys_space_l) var(--orvo_sys_space_s);
    }
    .pxa-form-actions {
      margin-block-end: var(--orvo_sys_space_l);
    }
    .wide {
      display: none;
    }
    @media (min-width: 600px) {
      .wide {
        display: block;
      }
      .narrow {
        display: none;
      }
    }
  `,
})
export class FormSubmissionViewerModal {
  readonly formData = input.required<object>();
  /**
   * Emitted by the close button and by both answers, so on its own it doesn't tell which of them
   * was pressed.
   */
  readonly dismissed = output();
  readonly succeeded = output();
  readonly failed = output();

  protected readonly title = 'Form Submission';
  protected readonly subtitle = 'Simulate Success & Error Responses';

  /**
   * The order matters to the recipe form viewer: `dismissed` empties its submission, and only then
   * does `succeeded` show the toast and close the modal. The second emit still arrives, because
   * clearing that signal removes this component at the next change detection and not at once.
   */
  protected submitSuccess(): void {
    this.dismissed.emit();
    this.succeeded.emit();
  }

  /**
   * With `dismissed` first, the submission is already cleared when the error dialog is asked for,
   * so the dialog comes up over the form and not over this view.
   */
  protected submitError(): void {
    this.dismissed.emit();
    this.failed.emit();
  }
}
