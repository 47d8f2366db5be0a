import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { addMonths } from '../../core/dates/calendar-day';
import { today } from '../../core/dates/instant';
import { CodeDescription } from '../../core/lists/list-state-helper';
import { FieldMessages } from '../../ui-kit/forms/field-messages';
import { FormMessages } from '../../ui-kit/forms/nested-form.directive';
import { fixedOptions } from '../../ui-kit/selector/fixed-options';
import { OptionSelectorMode, SelectorConfig } from '../../ui-kit/selector/selector.model';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { categoryLabel, docTitleMaxLength, notesMaxLength } from './documents.model';

const YEARS_AHEAD = 5;

export const documentUploadForm = () =>
  new FormGroup({
    /** The name of the chosen file. */
    file: new FormControl('', { nonNullable: true, validators: Validators.required }),
    documentCategory: new FormControl<string | null>(null, Validators.required),
    documentTitle: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, Validators.pattern(/\S/), Validators.maxLength(docTitleMaxLength)],
    }),
    expirationDate: new FormControl<string | null>(null),
    notes: new FormControl('', { nonNullable: true, validators: Validators.maxLength(notesMaxLength) }),
    isViewableByEmployee: new FormControl(false, { nonNullable: true }),
  });

/** A document, and what is to be known of it. */
@Component({
  selector: 'pelx-document-upload-form',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form nestedForm [formGroup]="form()" [messages]="messages()" (ngSubmit)="submit()">
      <div class="file">
        <pxa-form-item>
          <orvo-input-container block noBottomMargin>
            <orvo-label>{{ 'mobile.people.document.file' | transloco }}</orvo-label>
            <orvo-input formControlName="file" readonly required (click)="chooseFile.emit($event)" />
          </orvo-input-container>
          <p>{{ 'mobile.people.document.fileTypes' | transloco: { filetypes: 'jpeg' } }}</p>
        </pxa-form-item>
        <button
          type="button"
          data-automation="document-upload-choose-button"
          [attr.aria-label]="'mobile.people.documentUpload.chooseFile' | transloco"
          (click)="chooseFile.emit($event)"
        >
          <orvo-icon name="folder-open-outline" aria-hidden="true" />
        </button>
      </div>
      <pxa-form-item>
        <pxa-select
          formControlName="documentCategory"
          required
          [label]="'mobile.people.document.documentCategory' | transloco"
          [config]="categories()"
        />
      </pxa-form-item>
      <pxa-text-field
        required
        [control]="form().controls.documentTitle"
        [label]="'mobile.people.document.title' | transloco"
        [maxlength]="docTitleMaxLength"
      />
      <pxa-date-picker
        controlName="expirationDate"
        [clearInput]="true"
        [parentForm]="form()"
        [label]="'mobile.people.document.expirationDate' | transloco"
        [modalTitle]="'mobile.people.document.expirationDate' | transloco"
        [canBackwardsSelected]="false"
        [pickableEndDate]="pickableEndDate"
      />
      <pxa-form-item>
        <orvo-input-container block noBottomMargin>
          <orvo-label>{{ 'mobile.people.document.notes' | transloco }}</orvo-label>
          <orvo-textarea formControlName="notes" rows="3" [maxlength]="notesMaxLength" />
        </orvo-input-container>
        <p class="counter">{{ (form().value.notes ?? '').length }} / {{ notesMaxLength }}</p>
      </pxa-form-item>
      @if (!isMyself()) {
        <orvo-checkbox formControlName="isViewableByEmployee">{{
          'mobile.people.document.viewableByEmployee' | transloco
        }}</orvo-checkbox>
      }
    </form>
  `,
  styles: `
    form {
      display: grid;
      gap: 20px;
    }
    .file {
      display: flex;
      align-items: flex-start;
    }
    .file pxa-form-item {
      flex: 1;
    }
    .file > button {
      /* beside the field, below its label */
      margin-top: 1.5rem;
      width: var(--orvo_sys_touch_target);
      height: var(--orvo_sys_touch_target);
      border: 0;
      background: none;
      font-size: 1.5rem;
      cursor: pointer;
    }
    p {
      margin: 0;
    }
    .counter {
      text-align: end;
    }
  `,
})
export class DocumentUploadFormComponent {
  private readonly say = inject(FieldMessages);

  readonly form = input.required<ReturnType<typeof documentUploadForm>>();
  /** Who uploads something for themselves can see it anyway. */
  readonly isMyself = input(false);
  readonly documentCategories = input<readonly CodeDescription[]>([]);
  readonly addDocument = output();
  readonly chooseFile = output<Event>();

  protected readonly notesMaxLength = notesMaxLength;
  protected readonly docTitleMaxLength = docTitleMaxLength;
  protected readonly pickableEndDate = addMonths(today(), YEARS_AHEAD * 12);

  protected readonly categories = computed((): SelectorConfig => ({
    mode: OptionSelectorMode.SINGLE_SELECT,
    title: { translationKey: 'mobile.people.document.documentCategory' },
    enableSearch: true,
    useClientSearchLogic: true,
    searchPlaceholder: { translationKey: 'pellix.Search' },
    optionsSource: fixedOptions(
      this.documentCategories().map((category) => ({
        value: category.code,
        label: { value: categoryLabel(category) },
      })),
    ),
    actions: [{ label: { translationKey: 'pellix.Apply' }, isPrimary: true }],
  }));

  /** The frame around it sees only forms of its own template. */
  protected submit(): void {
    const form = this.form();
    if (form.invalid) {
      form.markAllAsTouched();
      form.markAllAsDirty();
    }
    this.addDocument.emit();
  }

  protected readonly messages = computed((): FormMessages => {
    const required = (label: string) => ({ required: this.say.required(label), pattern: this.say.required(label) });
    return {
      file: required('mobile.people.document.file'),
      documentCategory: required('mobile.people.document.documentCategory'),
      documentTitle: {
        ...required('mobile.people.document.title'),
        maxlength: this.say.invalid('mobile.people.document.title'),
      },
      notes: { maxlength: this.say.invalid('mobile.people.document.notes') },
    };
  });
}
