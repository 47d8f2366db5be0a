import {
  ChangeDetectionStrategy,
  Component,
  OnDestroy,
  OnInit,
  computed,
  effect,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { refusalOf } from '../../core/changes/change-toasts';
import { isUnanswered } from '../../core/http/retry-with-backoff';
import { ModalController } from '../../core/overlays/modal-controller';
import { TenantIdToken } from '../../core/session/session';
import { LocalizedString } from '../../core/text/localized-string';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { PdfViewerComponent } from '../../ui-kit/pdf-viewer/pdf-viewer.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { WithholdingFormPdfPreviewToolbarComponent } from './withholding-form-pdf-preview-toolbar.component';
import { WithholdingFormsQuestionnaireService } from './withholding-forms-questionnaire.service';
import {
  SavedQuestionnaire,
  WithholdingQuestionnaireIframeComponent,
} from './withholding-questionnaire-iframe.component';
import { ShowPerjuryStatementDialog, questionnaireActions, taxFormsActions } from './withholding.actions';
import { FORM_LABELS, TypeOfTax } from './withholding.model';
import {
  getActiveWithholdingFormsLoading,
  getQuestionnaireLoaded,
  getQuestionnaireSaving,
  getWithholdingFormPreview,
} from './withholding.selectors';

/** A new withholding form: fill it in, read it as a document, sign it. */
@Component({
  selector: 'pxa-withholding-form-update',
  imports: [
    IonContent,
    PdfViewerComponent,
    UiKitSharedModule,
    WithholdingFormPdfPreviewToolbarComponent,
    WithholdingQuestionnaireIframeComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // nobody outside the frame knows whether something was answered in it
  host: {
    class: 'ion-page',
    '[class.has-changes]': 'loaded()',
    '[attr.aria-busy]': "preview().step === 'submitting' || null",
  },
  template: `
    <!-- the answers stay in their frame while the document is read -->
    <div class="answers" [class.covered]="saved()">
      <pxa-app-bar
        [pageTitle]="title() | transloco"
        [actions]="actions()"
        (closed)="cancel()"
        (pointerdown)="releaseFocus()"
      />
      <ion-content class="form-page">
        @if (bannerMessage(); as message) {
          <orvo-banner type="important" inline isOpen data-automation="questionnaire-banner">{{
            message | transloco
          }}</orvo-banner>
        }
        <pxa-withholding-questionnaire-iframe
          (saveCompleted)="showPreview($event)"
          (cancelCompleted)="close()"
          (reloadQuestionnaire)="load()"
        />
      </ion-content>
    </div>
    @if (saved(); as form) {
      <pxa-withholding-form-pdf-preview-toolbar
        [pdfBuffer]="preview().pdf.value?.buffer"
        [pdfTitle]="form.previewData.title"
        [isSigning]="preview().step === 'signing'"
        [isSubmitting]="preview().step === 'submitting' || isLookingForForm()"
        [isSubmitted]="preview().step === 'submitted'"
        (cancelled)="backToAnswers()"
        (submitted)="sign(form)"
      />
      @if (submitError(); as message) {
        <orvo-banner type="important" inline isOpen data-automation="submit-banner">{{
          message | pxaLocalizedString
        }}</orvo-banner>
      }
      <pxa-pdf-viewer
        errorLabel="mobile.pdf.pdfError"
        [pdfSource]="preview().pdf.value?.buffer"
        [showRetry]="!!preview().pdf.error"
        [error]="preview().pdf.error"
        (retry)="showPreview(form)"
      />
    }
  `,
  styles: `
    .answers {
      display: contents;
    }
    .covered {
      display: none;
    }
    orvo-banner {
      display: block;
      margin: var(--orvo_sys_space_m) var(--orvo_sys_page_side);
    }
    pxa-pdf-viewer {
      flex: 1;
      min-height: 0;
    }
  `,
})
export class WithholdingFormUpdateModal implements OnInit, OnDestroy {
  private readonly store = inject(Store);
  private readonly modals = inject(ModalController);
  private readonly questionnaire = inject(WithholdingFormsQuestionnaireService);
  private readonly tenantId = toSignal(inject(TenantIdToken));
  protected readonly loaded = this.store.selectSignal(getQuestionnaireLoaded);
  private readonly saving = this.store.selectSignal(getQuestionnaireSaving);
  private readonly listsLoading = this.store.selectSignal(getActiveWithholdingFormsLoading);
  private readonly content = viewChild.required(IonContent);
  readonly typeOfTax = input.required<TypeOfTax>();

  protected readonly title = computed(() => FORM_LABELS[this.typeOfTax()]);
  protected readonly bannerMessage = this.questionnaire.bannerMessage;
  protected readonly preview = this.store.selectSignal(getWithholdingFormPreview);
  /** The answers that are being read as a document. */
  protected readonly saved = signal<SavedQuestionnaire | undefined>(undefined);
  protected readonly actions = computed((): readonly PageAction[] => [
    {
      label: { translationKey: 'pellix.Continue' },
      isPrimary: true,
      daKey: 'questionnaire-continue',
      disabled: !this.loaded() || this.saving(),
      handler: () => this.store.dispatch(questionnaireActions.save()),
    },
  ]);
  /** In the server's words, if it has any. */
  protected readonly submitError = computed((): LocalizedString | null => {
    const error = this.preview().submitError;
    if (!error) return null;
    if (isUnanswered(error)) return { translationKey: 'mobile.forms.noAnswer' };
    const words = refusalOf({ refused: 'mobile.forms.notSubmitted' }, error);
    return typeof words === 'string' ? { translationKey: words } : words;
  });

  /** Nobody knows whether the form has arrived: before it can be sent again, the lists say what the office has. */
  protected readonly isLookingForForm = computed(() => isUnanswered(this.preview().submitError) && this.listsLoading());

  constructor() {
    effect(() => {
      if (this.preview().step === 'submitted') this.close();
    });
    // the message stands above the form, of which the user sees the end
    effect(() => {
      if (this.bannerMessage()) void this.content().scrollToTop();
    });
  }

  ngOnInit(): void {
    this.load();
  }

  ngOnDestroy(): void {
    this.store.dispatch(questionnaireActions.close());
  }

  protected load(): void {
    this.store.dispatch(questionnaireActions.load({ payload: { typeOfTax: this.typeOfTax() } }));
  }

  protected releaseFocus(): void {
    this.questionnaire.releaseFocus();
  }

  protected cancel(): void {
    this.store.dispatch(questionnaireActions.cancel());
  }

  protected close(): void {
    void this.modals.dismiss();
  }

  protected showPreview(form: SavedQuestionnaire): void {
    this.saved.set(form);
    const tenantId = this.tenantId() ?? '';
    this.store.dispatch(taxFormsActions.loadWithholdingFormPreviewPDF({ payload: { ...form, tenantId } }));
  }

  protected backToAnswers(): void {
    this.saved.set(undefined);
    this.store.dispatch(questionnaireActions.reopen());
  }

  protected sign({ taxCode, formId, formData, previewData: { perjuryStatement } }: SavedQuestionnaire): void {
    const form = { taxCode, formId, formData };
    this.store.dispatch(ShowPerjuryStatementDialog({ payload: { perjuryStatement, form } }));
  }
}
