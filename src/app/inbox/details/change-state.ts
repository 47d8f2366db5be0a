import { InboxChange } from '../../core/changes/inbox-item';

/** The workflow of a new photo. */
export const PICTURE_JOB = 'Picture';
const PHOTO_FIELD = 'Photo';
export const DELETED_FIELD = 'Deleted';

/** What the row of a changed field shows. */
export enum InboxDetailChangeState {
  DISPLAY_PHOTO = 'photo',
  /** The field was empty and still is. */
  PLACE_HOLDER = 'nothing',
  DISPLAY_CHANGE = 'new and old value',
  /** The field has been emptied. */
  DISPLAY_BLANK_CHANGE = 'old value',
  DISPLAY_JUST_NEW = 'new value',
}

type Values = Pick<InboxChange, 'type' | 'oldValue' | 'newValue'>;

export function changeStateOf({ type, oldValue, newValue }: Values, jobCode?: string): InboxDetailChangeState {
  if (type === PHOTO_FIELD && jobCode === PICTURE_JOB) return InboxDetailChangeState.DISPLAY_PHOTO;
  if (!oldValue && !newValue) return InboxDetailChangeState.PLACE_HOLDER;
  if (!oldValue || oldValue === newValue) return InboxDetailChangeState.DISPLAY_JUST_NEW;
  return newValue ? InboxDetailChangeState.DISPLAY_CHANGE : InboxDetailChangeState.DISPLAY_BLANK_CHANGE;
}

/** Of a value with a link in it only the link's text can be shown. */
export function withoutLink(value: string | null | undefined): string {
  if (!value?.includes('<a') || !value.includes('</a>')) return value ?? '';
  return value.slice(value.indexOf('>') + 1, value.indexOf('</a>'));
}
