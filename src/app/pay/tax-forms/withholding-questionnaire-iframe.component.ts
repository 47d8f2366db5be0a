/*
 * Shows a tax questionnaire in a frame and links the page inside it to the store and to the parent
 * component. When the store holds a new questionnaire, the page is fetched, filled in and written
 * into a fresh frame; from then on both sides talk through `postMessage`. Messages from the frame
 * become store actions, outputs or a new height, while the saving and cancelling flags of the
 * store become messages to the frame. Two timers cover a page that stays silent, one while it
 * loads and one while it is being left.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  computed,
  effect,
  inject,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslocoService } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { merge } from 'rxjs';
import { DeviceInformation, Keyboard } from '../../platform';
import { runsInNativeShell } from '../../platform/provide-platform';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { FormPagePlatform, fillFormPage } from './form-page';
import { WithholdingFormsQuestionnaireService } from './withholding-forms-questionnaire.service';
import {
  QuestionnaireFormLoadFailed,
  QuestionnaireFormLoaded,
  QuestionnaireInstructionUrlClicked,
  QuestionnaireUnhandledError,
  QuestionnaireValidationFailed,
} from './withholding.actions';
import { FormData, PreviewData, WithholdingQuestionnaire } from './withholding.model';
import {
  getQuestionnaire,
  getQuestionnaireCancelling,
  getQuestionnaireLoadFormError,
  getQuestionnaireLoaded,
  getQuestionnaireLoading,
  getQuestionnairePrefillDataError,
  getQuestionnaireSaving,
} from './withholding.selectors';

/**
 * Fetched as text and written into the frame, never set as its `src`. The frame so keeps the app's
 * origin, which the origin check and the reading of `contentDocument` both depend on.
 */
const PAGE = '/withholding-form-iframe/index.html';
/** The page answers half a second after it was asked. Nobody is kept in a form whose page has died. */
const CANCEL_WITHIN = 1_500;
/**
 * Runs from the start of `renderContent`, so the time for fetching the page counts as well.
 */
const READY_WITHIN = 60_000;

export type SavedQuestionnaire = Pick<WithholdingQuestionnaire, 'taxCode' | 'formId' | 'formPath'> & {
  readonly formData: FormData;
  readonly previewData: PreviewData;
};

/** What the page in the frame tells, as far as it has told it. */
interface FormMessage {
  /**
   * Unknown on purpose, since any window can post anything. `handleMessage` compares it with the
   * names it knows and lets the rest go by.
   */
  readonly eventName?: unknown;
  readonly error?: string;
  readonly instructionUrl?: string;
  readonly validationErrors?: unknown;
  readonly formData?: FormData;
  readonly previewData?: PreviewData;
  readonly shouldHideKeyboard?: boolean;
}

/** The form engine of the tenant, in a frame of the app's own. */
@Component({
  selector: 'pxa-withholding-questionnaire-iframe',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(window:message)': 'handleMessage($event)' },
  template: `
    @if (retryableError(); as error) {
      <pxa-list-placeholder showRetry [error]="error" (retry)="reloadQuestionnaire.emit()">{{
        'mobile.forms.formDidntLoad' | transloco
      }}</pxa-list-placeholder>
    } @else if (showLoading()) {
      <pxa-list-spinner rows="8" />
    }
    <!-- a frame of its own for each try: written anew, the old one waits on for a script whose answer was lost -->
    @for (try of [{ form: questionnaire() }]; track try.form) {
      <iframe
        #frame
        [title]="'mobile.tax.withholdingForm' | transloco"
        [class.hidden]="shouldHideIframe()"
        [style.height.px]="height()"
      ></iframe>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }
    iframe {
      display: block;
      width: 100%;
      border: 0;
    }
    /* it keeps its width: the form is laid out while it loads */
    .hidden {
      position: absolute;
      visibility: hidden;
    }
  `,
})
export class WithholdingQuestionnaireIframeComponent {
  private readonly store = inject(Store);
  private readonly device = inject(DeviceInformation);
  private readonly keyboard = inject(Keyboard);
  private readonly texts = inject(TranslocoService);
  private readonly service = inject(WithholdingFormsQuestionnaireService);
  private readonly frame = viewChild.required<ElementRef<HTMLIFrameElement>>('frame');
  private readonly loading = this.store.selectSignal(getQuestionnaireLoading);
  private readonly loaded = this.store.selectSignal(getQuestionnaireLoaded);
  private readonly saving = this.store.selectSignal(getQuestionnaireSaving);
  private readonly cancelling = this.store.selectSignal(getQuestionnaireCancelling);
  protected readonly questionnaire = this.store.selectSignal(getQuestionnaire);
  private readonly prefillDataError = this.store.selectSignal(getQuestionnairePrefillDataError);
  private readonly loadFormError = this.store.selectSignal(getQuestionnaireLoadFormError);
  /**
   * The questionnaire of the latest `renderContent`. It tells an outdated run that it must not
   * write any more, and it supplies the ids when a save is completed.
   */
  private rendered?: WithholdingQuestionnaire;
  private cancelAnyway?: ReturnType<typeof setTimeout>;
  private waitedEnough?: ReturnType<typeof setTimeout>;

  readonly saveCompleted = output<SavedQuestionnaire>();
  readonly cancelCompleted = output();
  readonly reloadQuestionnaire = output();

  protected readonly height = signal(0);
  /**
   * An error of the prefill data goes first; the load error shows only where that one is null or
   * undefined.
   */
  protected readonly retryableError = computed(() => this.prefillDataError() ?? this.loadFormError());
  protected readonly showLoading = computed(() => this.loading() || this.saving());
  /**
   * The frame is hidden and not taken out of the template, because its page has to go on running
   * while it loads or saves. Removing it would throw away the answers typed so far.
   */
  protected readonly shouldHideIframe = computed(() => this.showLoading() || !!this.retryableError());

  constructor() {
    // Runs again for each new questionnaire object, even one with equal content. The template
    // tracks the same object, so a new one also brings a new frame.
    effect(() => {
      const questionnaire = this.questionnaire();
      if (questionnaire) void this.renderContent(questionnaire);
    });
    // Saving takes several messages. The frame is told to blur its active element and to go on
    // with 'FormSaveContinued'; when that name comes back, `handleMessage` sends
    // 'FormSaveInitiated'. 'FormSaveCompleted' then carries the data, or 'FormValidationFailed'
    // the errors.
    effect(() => {
      if (this.saving()) this.send({ eventName: 'BlurActiveElement', continueAction: 'FormSaveContinued' });
    });
    effect(() => {
      if (this.cancelling()) this.startToCancel();
    });
    this.service.formQuestionnaireLostFocus$
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.send({ eventName: 'BlurActiveElement' }));
    merge(this.keyboard.didShow, this.keyboard.didHide)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.fitHeight());
    // Clearing `rendered` stops a `renderContent` that still waits for its fetch: it finds another
    // value than its own and writes nothing.
    inject(DestroyRef).onDestroy(() => {
      clearTimeout(this.cancelAnyway);
      clearTimeout(this.waitedEnough);
      this.rendered = undefined;
    });
  }

  /** Only the page that was written here is heard. A link may have led its frame to somebody else's. */
  protected handleMessage({ source, origin, data }: MessageEvent<FormMessage | null>): void {
    // Both checks are needed. The window object of a frame stays the same when the frame moves to
    // another address, so the source alone would still match; the origin alone would let in
    // messages that the app's own window posts.
    if (source !== this.frame().nativeElement.contentWindow || origin !== window.origin) return;
    switch (data?.eventName) {
      case 'FormLoaded':
        this.store.dispatch(QuestionnaireFormLoaded());
        this.fitHeight();
        break;
      case 'FormLoadFailed':
        this.store.dispatch(QuestionnaireFormLoadFailed({ error: data.error }));
        break;
      case 'FormResized':
        this.fitHeight();
        break;
      case 'InstructionUrlClicked':
        this.store.dispatch(QuestionnaireInstructionUrlClicked({ instructionUrl: data.instructionUrl ?? '' }));
        break;
      case 'FormSaveContinued':
        this.send({ eventName: 'FormSaveInitiated' });
        break;
      case 'FormSaveCompleted':
        this.completeSave(data);
        break;
      case 'FormValidationFailed':
        this.store.dispatch(QuestionnaireValidationFailed({ validationErrors: data.validationErrors }));
        break;
      case 'UnhandledError':
        this.store.dispatch(QuestionnaireUnhandledError({ error: data.error }));
        break;
      case 'FormCancelContinued':
        this.completeCancel();
        break;
      case 'IFrameElementBlurred':
        if (data.shouldHideKeyboard) void this.hideKeyboard();
    }
  }

  private async renderContent(questionnaire: WithholdingQuestionnaire): Promise<void> {
    // Set before the first `await`, so that of two overlapping runs the later one owns the field
    // and the earlier one gives up.
    this.rendered = questionnaire;
    clearTimeout(this.waitedEnough);
    this.waitedEnough = setTimeout(() => this.endWaiting(), READY_WITHIN);
    try {
      const [answer, platform] = await Promise.all([fetch(PAGE), this.platform()]);
      const page = fillFormPage(await answer.text(), questionnaire, platform);
      const content = this.frame().nativeElement.contentDocument;
      // closed meanwhile, or another form was asked for
      if (this.rendered !== questionnaire) return;
      // A browser gives null for the document of a frame from another origin. The check stands
      // behind the one for an outdated run, so a form nobody waits for reports no failure here.
      if (!content) throw new Error('The frame shows a page of somebody else.');
      // `open` empties the document and `write` builds a new root element, so the language can
      // only be set afterwards; set earlier, it would vanish with the old root.
      content.open();
      content.write(page);
      content.close();
      content.documentElement.lang = this.texts.getActiveLang();
    } catch (error) {
      this.store.dispatch(QuestionnaireFormLoadFailed({ error }));
    }
  }

  /** The form engine may fail without a word. */
  private endWaiting(): void {
    // The timer isn't cleared when the form loads, so it also fires 60 seconds after a good start.
    // This check then keeps it from reporting a failure.
    if (!this.loading()) return;
    this.store.dispatch(QuestionnaireFormLoadFailed({ error: new Error('The form was not ready in time.') }));
  }

  private async platform(): Promise<FormPagePlatform> {
    // The device is asked only inside the native shell; there, anything but 'ios' counts as
    // Android.
    if (!runsInNativeShell()) return 'browser';
    return (await this.device.details()).platform === 'ios' ? 'ios' : 'android';
  }

  private send(message: { readonly eventName: string; readonly continueAction?: string }): void {
    // Naming the app's origin as target makes the browser drop the message if the frame has moved
    // to another site.
    this.frame().nativeElement.contentWindow?.postMessage(message, window.origin);
  }

  private completeSave({ formData, previewData }: FormMessage): void {
    if (!this.rendered || !formData || !previewData) return;
    // The ids come from the questionnaire that was rendered and not from the message, so the page
    // can't change which form is saved.
    const { taxCode, formId, formPath } = this.rendered;
    this.saveCompleted.emit({ taxCode, formId, formPath, formData, previewData });
  }

  private startToCancel(): void {
    // Before the form has loaded there is no page that could answer, so leaving needs no exchange
    // and no timer.
    if (!this.loaded()) return this.completeCancel();
    this.send({ eventName: 'BlurActiveElement', continueAction: 'FormCancelContinued' });
    this.cancelAnyway = setTimeout(() => this.completeCancel(), CANCEL_WITHIN);
  }

  private completeCancel(): void {
    // When the page answers within the 1.5 seconds, this stops the timer from completing the
    // cancel a second time.
    clearTimeout(this.cancelAnyway);
    this.cancelCompleted.emit();
  }

  private async hideKeyboard(): Promise<void> {
    if ((await this.platform()) === 'ios') await this.keyboard.hide();
  }

  private fitHeight(): void {
    // Measures the element inside the frame, since a frame doesn't grow with its content. Without
    // a readable document or that element the height is 0.
    this.height.set(this.frame().nativeElement.contentDocument?.getElementById('fe-html')?.scrollHeight ?? 0);
  }
}
