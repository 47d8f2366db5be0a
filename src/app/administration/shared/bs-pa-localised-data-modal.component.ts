import { ChangeDetectionStrategy, Component, Injectable, OnInit, inject, input } from '@angular/core';
import { FormControl, FormRecord, ReactiveFormsModule, Validators } from '@angular/forms';
import { FormDialogs } from '../../core/overlays/form-dialogs.service';
import { ModalController } from '../../core/overlays/modal-controller';
import { OrvoInputContainer } from '../../../ds/orvo-input-container';
import { OrvoLabel } from '../../../ds/orvo-label';
import { OrvoTextarea } from '../../../ds/orvo-textarea';
import { TextValueAccessor } from '../../elements/text-value-accessor';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { requiredMessages } from './required-messages';

export interface LocalisedField {
  /** The key of the field's label. */
  readonly label: string;
  readonly localeCodes: readonly string[];
  /** By code. */
  readonly texts: Readonly<Record<string, string>>;
  readonly maxLength: number;
  readonly requiredCode: string;
  /** Its texts may have several lines. */
  readonly isLong?: boolean;
}

/** One field of a form in each of the company's languages. */
@Component({
  selector: 'bs-pa-localised-data-modal',
  imports: [OrvoInputContainer, OrvoLabel, OrvoTextarea, ReactiveFormsModule, TextValueAccessor, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form
      submitLabel="vemp.positionStructure.saveButtonLabel"
      [title]="field().label | transloco"
      [subtitle]="'vemp.positionStructure.localePreferenceModal.heading' | transloco"
      [hideSubmitButton]="field().localeCodes.length === 0"
    >
      <form nestedForm [formGroup]="form" [messages]="messages()" (ngSubmit)="save()">
        @for (code of field().localeCodes; track code) {
          @if (field().isLong) {
            <pxa-form-item>
              <orvo-input-container block noBottomMargin>
                <orvo-label>{{ nameOf(code) }}</orvo-label>
                <orvo-textarea [formControl]="form.controls[code]!" [maxlength]="field().maxLength" />
              </orvo-input-container>
            </pxa-form-item>
          } @else {
            <pxa-text-field
              [control]="form.controls[code]!"
              [label]="nameOf(code)"
              [maxlength]="field().maxLength"
              [required]="code === field().requiredCode"
            />
          }
        } @empty {
          <p>{{ 'vemp.positionStructure.localePreferenceModal.noLocale' | transloco }}</p>
        }
      </form>
    </pxa-form>
  `,
  styles: `
    form {
      display: grid;
      gap: 20px;
    }
  `,
})
export class BsPaLocalisedDataModalComponent implements OnInit {
  private readonly modals = inject(ModalController);
  readonly field = input.required<LocalisedField>();
  protected readonly form = new FormRecord<FormControl<string>>({});
  protected readonly messages = requiredMessages(() => [this.field().requiredCode]);

  ngOnInit(): void {
    const { localeCodes, texts, requiredCode } = this.field();
    for (const code of localeCodes) {
      const validators = code === requiredCode ? [Validators.required] : [];
      this.form.addControl(code, new FormControl(texts[code] ?? '', { nonNullable: true, validators }));
    }
  }

  /** "English (United States)", in that language. */
  protected nameOf(code: string): string {
    return new Intl.DisplayNames([code], { type: 'language' }).of(code) ?? code;
  }

  protected save(): void {
    if (this.form.valid) void this.modals.dismiss(this.form.getRawValue());
  }
}

@Injectable({ providedIn: 'root' })
export class LocalisedDataDialog {
  private readonly dialogs = inject(FormDialogs);

  /** What was typed, by code; undefined when the user leaves it. */
  open(field: LocalisedField): Promise<Readonly<Record<string, string>> | undefined> {
    return this.dialogs.open(() => Promise.resolve(BsPaLocalisedDataModalComponent), {
      id: 'localised-data',
      componentProps: { field },
    });
  }
}
