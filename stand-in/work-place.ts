/** Where the people of the time products work, and how far from it they may punch. */
export const PLANT = { latitude: 43.6532, longitude: -79.3832 };
/** In degrees: a few streets around the plant. */
const FENCE = 0.02;

export const isAtPlant = (latitude: number, longitude: number): boolean =>
  Math.abs(latitude - PLANT.latitude) <= FENCE && Math.abs(longitude - PLANT.longitude) <= FENCE;
