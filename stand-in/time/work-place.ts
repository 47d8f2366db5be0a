/** Where the people of the time products work, and how far from it they may punch. */
export const PLANT = { latitude: 43.6532, longitude: -79.3832 };
/** In degrees: a few streets around the plant. */
const FENCE = 0.02;

export const isAtPlant = (latitude: number | null, longitude: number | null): boolean =>
  Math.abs((latitude ?? 0) - PLANT.latitude) <= FENCE && Math.abs((longitude ?? 0) - PLANT.longitude) <= FENCE;
