export const PORTRAIT_COUNT = 7;

/** Invented people have invented faces, which come with the app. */
export const portrait = (index: number): string =>
  `./assets/images/playground-images/portrait-${(index % PORTRAIT_COUNT) + 1}.svg`;
