import { CodeDescription } from '../../core/lists/list-state-helper';

export const AddDocumentModal = 'add-document-modal';

export const notesMaxLength = 4000;
export const docTitleMaxLength = 50;

export interface EmployeeDocument {
  readonly id: string;
  readonly title: string;
  readonly category?: CodeDescription | null;
}

/** What is sent beside the file. */
export interface EmployeeDocumentInfo {
  readonly documentCategory: string;
  readonly title: string;
  /** A calendar day. */
  readonly expirationDate: string | null;
  readonly notes: string;
  readonly isViewableByEmployee: boolean;
}

/** A category without words goes by its code. */
export const categoryLabel = ({ code, description }: CodeDescription): string => description || code || '';
