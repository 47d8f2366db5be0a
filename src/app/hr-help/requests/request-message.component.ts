/*
 * Shows one comment of a request as a bubble with author, time, text and attachments. Everything
 * shown is derived from the `comment` input, and comparing its creator with `myEeid` decides the
 * side and colour through the `own` class on the host. Opening an attachment card doesn't show the
 * file here: the attachment is emitted for the parent to preview.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { briefDateFormat } from '../../core/dates/date-format';
import { fullName, initials } from '../../core/employee-data/people/person-name';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { AttachmentReference, HrsdAttachmentKind, HrsdComment } from '../core/hrsd.records';
import { AttachmentCardComponent } from './attachment-card.component';

/** One message, on the side of whoever wrote it. */
@Component({
  selector: 'hrsd-request-message',
  imports: [AttachmentCardComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.own]': 'isOwn()' },
  template: `
    <orvo-avatar aria-hidden="true" size="s" [initials]="getInitials()" />
    <div class="bubble">
      <p class="head">
        <strong>{{ getName() }}</strong>
        <time>{{ comment().created_at | pxaDate: dayFormat() }}, {{ comment().created_at | pxaTime }}</time>
      </p>
      <p class="text">{{ comment().content }}</p>
      @for (attachment of comment().attachments; track attachment.id) {
        <hrsd-attachment-card
          [place]="{ requestId: requestId(), attachmentId: attachment.id, kind, commentId: comment().id }"
          [name]="attachment.name"
          (opened)="previewComments.emit(attachment)"
        />
      }
    </div>
  `,
  styles: `
    :host {
      display: flex;
      align-items: flex-start;
      gap: var(--orvo_sys_space_s);
      padding: var(--orvo_sys_space_s) var(--orvo_sys_space_l);
    }
    :host(.own) {
      flex-direction: row-reverse;
    }
    orvo-avatar {
      flex: none;
    }
    .bubble {
      min-width: 0;
      max-width: 34rem;
      padding: var(--orvo_sys_space_s) var(--orvo_sys_space_m);
      border-radius: var(--orvo_sys_radius_m);
      background: var(--orvo_sys_color_surface_sunken);
      overflow-wrap: anywhere;
    }
    :host(.own) .bubble {
      background: var(--orvo_sys_color_info_soft);
    }
    p {
      margin: 0;
    }
    .head {
      display: flex;
      flex-wrap: wrap;
      column-gap: var(--orvo_sys_space_s);
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
    .text {
      white-space: pre-line;
    }
  `,
})
export class RequestMessageComponent {
  readonly requestId = input.required<string>();
  readonly comment = input.required<HrsdComment>();
  readonly myEeid = input<string | null>();
  readonly previewComments = output<AttachmentReference>();
  /**
   * Templates can't see imported names, so the enum value is put on the class. Together with the
   * ids of request, comment and attachment it tells the card where its file belongs.
   */
  protected readonly kind = HrsdAttachmentKind.COMMENTS;

  /**
   * The check for an author comes first because both ids may be missing: `undefined === undefined`
   * would put a message without a creator on the user's own side.
   */
  protected readonly isOwn = computed(() => {
    const author = this.comment().creator?.external_id;
    return !!author && author === this.myEeid();
  });
  /**
   * The format depends on the date itself, so it is worked out for each comment and handed to the
   * date pipe.
   */
  protected readonly dayFormat = computed(() => briefDateFormat(this.comment().created_at));
  /**
   * A comment without a creator falls back to an empty object, so `fullName` gets two undefined
   * parts instead of the destructuring throwing.
   */
  protected readonly getName = computed(() => {
    const { first_name, last_name } = this.comment().creator ?? {};
    return fullName({ firstName: first_name, lastName: last_name });
  });
  /**
   * Built from the displayed name and not from the raw fields, so avatar and heading can't
   * disagree.
   */
  protected readonly getInitials = computed(() => initials(this.getName()));
}
