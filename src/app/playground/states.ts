/** Some states of the USA, for selects. */
export const STATES = ['Arizona', 'Texas', 'Washington', 'New Jersey', 'Florida'].map((name, id) => ({ id, name }));
