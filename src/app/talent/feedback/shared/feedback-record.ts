import { FeedbackTexts } from './feedback-texts.service';

/** What pages know of a record of the service. Its texts follow the language. */
export abstract class RecordModel<T, Given = undefined> {
  constructor(
    protected readonly record: T,
    protected readonly texts: FeedbackTexts,
    protected readonly given?: Given,
  ) {}
}
