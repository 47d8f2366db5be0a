/** The system's own dialog in which users rate an app. */
export abstract class StoreRating {
  /** False where there is none: the page at the store takes its place. */
  abstract promptForRating(): Promise<boolean>;
}
