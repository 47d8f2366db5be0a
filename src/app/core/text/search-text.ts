/** What a search compares: "conge" finds "Congé", and each kind of apostrophe the other. */
export const searchText = (text: string): string =>
  text.normalize('NFD').replace(/\p{M}/gu, '').replaceAll('’', "'").toLowerCase();
