import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { formChange } from '../../core/changes/form-change';
import { ShownTexts } from '../../core/text/shown-texts';
import { AnalyticsAgentService } from '../../platform';
import { FieldMessages } from '../../ui-kit/forms/field-messages';
import { FormMenu } from '../../ui-kit/forms/form.component';
import { FormMessages } from '../../ui-kit/forms/nested-form.directive';
import { fixedOptions } from '../../ui-kit/selector/fixed-options';
import { OptionSelectorMode, SelectorConfig } from '../../ui-kit/selector/selector.model';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { HrsdAnalyticsEvents } from '../core/hrsd-analytics-events';
import { hrsdDraftActions, hrsdRequestActions } from '../core/hrsd.actions';
import { HrsdFieldType, HrsdRequestForm, HrsdRequestSubmission, MOBILE_APP } from '../core/request-form.records';
import { getDraftsLoading, getOpenRequestsLoading } from '../core/requests.state';
import { HrsdFieldMessages } from './field-messages';
import { formUploads } from './form-uploads';
import { HrsdFileUploadComponent } from './hrsd-file-upload.component';
import { validatorsOf } from './request-form-model';
import { UploadWarningComponent } from './upload-warning.component';

export interface CategoryChoice {
  readonly id: string;
  readonly displayName: string;
  readonly slug: string;
}

const FREE_TEXTS: readonly HrsdFieldType[] = [HrsdFieldType.TEXT, HrsdFieldType.PARAGRAPH];

/** A question for which there is no form of its own: free texts, sent to the category that the user chooses. */
@Component({
  selector: 'hrsd-category-request-form',
  imports: [HrsdFileUploadComponent, UiKitSharedModule, UploadWarningComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form
      [title]="'hrsd.hr.request' | transloco"
      [saving]="change.isSaving()"
      [actionMenuOptions]="actionMenuOptions()"
      (actionMenuItem)="submitRequest(true)"
    >
      @if (isBannerOpen() && uploads.isUploading()) {
        <hrsd-upload-warning />
      }
      <form nestedForm [formGroup]="form" [messages]="messages()" (ngSubmit)="submitRequest()">
        <pxa-form-item>
          <pxa-select
            required
            formControlName="category"
            [label]="'hrsd.category' | transloco"
            [config]="getSelectedCategoryConfig()"
          />
        </pxa-form-item>
        <ng-container formGroupName="fields">
          @for (field of fields(); track field.slug) {
            <pxa-form-item>
              <orvo-input-container block noBottomMargin>
                <orvo-label [id]="'hrsd-category-form-' + field.type_id + '-label-' + field.position">{{
                  field.label
                }}</orvo-label>
                <orvo-textarea
                  required
                  [formControlName]="field.slug"
                  [rows]="field.type_id === paragraph ? 4 : 1"
                  [placeholder]="field.placeholder ?? ''"
                />
              </orvo-input-container>
            </pxa-form-item>
          }
        </ng-container>
        <hrsd-file-upload
          [files]="uploads.files()"
          [isUploading]="uploads.isUploading()"
          (uploadFile)="form.markAsDirty(); uploads.upload($event)"
          (deleteFile)="uploads.remove($event)"
          (giveUp)="uploads.giveUp()"
        />
      </form>
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
    form {
      display: grid;
      gap: 20px;
    }
  `,
})
export class HrsdCategoryRequestFormComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly texts = inject(ShownTexts);
  private readonly say = inject(FieldMessages);
  private readonly fieldMessages = inject(HrsdFieldMessages);
  private readonly analytics = inject(AnalyticsAgentService);

  readonly categories = input.required<readonly CategoryChoice[]>();
  readonly currentCategory = input.required<CategoryChoice>();
  readonly requestFormDetail = input.required<HrsdRequestForm>();

  protected readonly paragraph = HrsdFieldType.PARAGRAPH;
  protected readonly uploads = formUploads();
  protected readonly isBannerOpen = signal(false);
  private readonly openLoading = this.store.selectSignal(getOpenRequestsLoading);
  private readonly draftsLoading = this.store.selectSignal(getDraftsLoading);
  protected readonly change = formChange({ loadingAnew: computed(() => this.openLoading() || this.draftsLoading()) });

  protected readonly form = new FormGroup({
    /** Its slug. */
    category: new FormControl<string | null>(null, Validators.required),
    /** Apart, for their slugs are the server's. */
    fields: new FormGroup<Record<string, FormControl<string>>>({}),
  });
  /** What isn't on the screen has no control: it would block the form unseen. */
  protected readonly fields = computed(() =>
    this.requestFormDetail()
      .form_definition.fields.map((field, position) => ({ ...field, position, required: true }))
      .filter(({ type_id }) => FREE_TEXTS.includes(type_id)),
  );
  protected readonly messages = computed((): FormMessages => {
    const ofFields = this.fields().flatMap((field) => Object.entries(this.fieldMessages.of(field)));
    return {
      category: this.say.of('hrsd.category'),
      ...Object.fromEntries(ofFields.map(([slug, messages]) => [`fields.${slug}`, messages])),
    };
  });
  protected readonly actionMenuOptions = computed((): FormMenu => ({
    cancelOptionTitle: this.texts.translate('mobile.common.cancel'),
    menuOptions: [{ title: this.texts.translate('hrsd.saveAsDraft'), icon: 'save', uid: 'CREATE_DRAFT' }],
  }));
  protected readonly getSelectedCategoryConfig = computed((): SelectorConfig => ({
    mode: OptionSelectorMode.SINGLE_SELECT,
    title: { translationKey: 'hrsd.category' },
    enableSearch: true,
    useClientSearchLogic: true,
    searchPlaceholder: { translationKey: 'pellix.Search' },
    optionsSource: fixedOptions(
      this.categories().map(({ slug, displayName }) => ({ value: slug, label: { value: displayName } })),
    ),
  }));

  ngOnInit(): void {
    const { slug } = this.currentCategory();
    if (this.categories().some((category) => category.slug === slug)) this.form.controls.category.setValue(slug);
    for (const field of this.fields()) {
      this.form.controls.fields.addControl(
        field.slug,
        new FormControl('', { nonNullable: true, validators: validatorsOf(field) }),
      );
    }
  }

  protected submitRequest(asDraft = false): void {
    if (this.change.isSaving()) return;
    this.isBannerOpen.set(this.uploads.isUploading());
    if (this.uploads.isUploading()) return;
    if (!asDraft && this.form.invalid) {
      this.analytics.track({ eventName: HrsdAnalyticsEvents.RequestFormSubmitErrorEvent });
      return;
    }
    const payload = { request: this.buildRequest() };
    if (asDraft) this.analytics.track({ eventName: HrsdAnalyticsEvents.RequestFormSaveDraftEvent });
    this.change.dispatch(
      asDraft ? hrsdDraftActions.createDraft({ payload }) : hrsdRequestActions.createRequest({ payload }),
    );
  }

  private buildRequest(): HrsdRequestSubmission {
    const { category, fields: values } = this.form.getRawValue();
    return {
      attachment_upload_ids: this.uploads.files().map(({ id }) => id),
      origin: MOBILE_APP,
      form_id: this.requestFormDetail().id,
      form_data: this.fields().map(({ slug }) => ({ field_id: slug, values: [values[slug]] })),
      ...(category && { category_id: category }),
    };
  }
}
