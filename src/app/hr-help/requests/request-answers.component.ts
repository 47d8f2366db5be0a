import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { formatDate } from '../../core/dates/date-format';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { AttachmentReference, HrsdAttachmentKind } from '../core/hrsd.records';
import { HrsdFieldType, HrsdFormField, HrsdRequestForm, HrsdUpload } from '../core/request-form.records';
import { shownFields } from '../request-form/display-rules';
import { AnswerTexts, kindOf } from '../request-form/field-types';
import { AttachmentCardComponent } from './attachment-card.component';

/** What was answered in a request's form. */
@Component({
  selector: 'hrsd-request-answers',
  imports: [AttachmentCardComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <dl>
      @for (answer of answers(); track answer.field.slug) {
        <div>
          <dt [attr.data-automation]="'hrsd-request-detail-field-label-' + answer.position">
            {{ answer.field.label }}
          </dt>
          <dd [attr.data-automation]="'hrsd-request-detail-field-value-' + answer.position">
            @if (answer.file; as file) {
              <hrsd-attachment-card
                [place]="{ requestId: requestId(), attachmentId: file.id, kind: files }"
                [name]="file.name"
                (opened)="previewFile.emit(file)"
              />
            } @else {
              {{ answer.value || '—' }}
            }
          </dd>
        </div>
      }
    </dl>
  `,
  styles: `
    dl {
      margin: 0;
      padding: var(--orvo_sys_space_xs) var(--orvo_sys_space_l);
    }
    div {
      padding-block: var(--orvo_sys_space_s);
      overflow-wrap: anywhere;
    }
    dt {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
    dd {
      margin: 0;
      white-space: pre-line;
    }
  `,
})
export class RequestAnswersComponent {
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();

  readonly requestId = input.required<string>();
  readonly form = input.required<HrsdRequestForm>();
  readonly previewFile = output<AttachmentReference>();
  protected readonly files = HrsdAttachmentKind.FILES;

  /** An answer that a later one has hidden stays with HR, and isn't shown. */
  protected readonly answers = computed(() => {
    const form = this.form();
    const shown = shownFields(form, (field) => kindOf(field)?.toControl(field.values ?? []));
    return form.form_definition.fields
      .map((field, position) => ({ field, position, value: this.getFieldValue(field), file: fileOf(field) }))
      .filter(({ field }) => kindOf(field) && shown.has(field.slug));
  });

  private getFieldValue(field: HrsdFormField): string {
    const words: AnswerTexts = {
      yes: this.texts.translate('pellix.Yes'),
      no: this.texts.translate('pellix.No'),
      day: (day) => formatDate(day, this.language(), 'longDate'),
    };
    return kindOf(field)?.show(field.values ?? [], field, words) ?? '';
  }
}

function fileOf({ type_id, values }: HrsdFormField): AttachmentReference | null {
  const [file] = type_id === HrsdFieldType.FILE ? ((values ?? []) as readonly HrsdUpload[]) : [];
  return file ? { id: file.id, name: file.filename } : null;
}
