import { Pipe, PipeTransform, inject } from '@angular/core';
import { ShownTexts } from '../../core/text/shown-texts';
import { HrsdRequestStatus } from './hrsd.records';

/** The words for the states in which a request is shown. */
export const STATUS_KEYS: Readonly<Partial<Record<HrsdRequestStatus, string>>> = {
  [HrsdRequestStatus.CREATED]: 'hrsd.new',
  [HrsdRequestStatus.OPENED]: 'hrsd.inProgress',
  [HrsdRequestStatus.PENDING]: 'hrsd.pending',
  [HrsdRequestStatus.DRAFT]: 'hrsd.draft',
};

/** What a request is about. Not all have a subject, and blanks are none. */
@Pipe({ name: 'hrsdSubject', pure: false })
export class SubjectPipe implements PipeTransform {
  private readonly texts = inject(ShownTexts);

  transform({ name }: { readonly name?: string | null }): string {
    return name?.trim() ? name : this.texts.translate('hrsd.draft.noSubject');
  }
}
