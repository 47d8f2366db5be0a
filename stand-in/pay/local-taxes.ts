/** A local tax, and what it takes of each taxed dollar. */
interface LocalTax {
  /**
   * The key of findLocalTax, which takes the first match, so two different taxes must not share a
   * code.
   */
  readonly taxCode: string;
  readonly description: string;
  readonly isNonResident: boolean;
  /**
   * Such a tax may be asked for, but calculate leaves it out of the employee's taxes and net pay.
   */
  readonly isEmployerTax: boolean;
  /**
   * A fraction, not a percentage: 0.0362 takes $36.20 of $1,000.
   */
  readonly rate: number;
}
/**
 * The rest is spread last so that it can override the two false flags.
 */
const tax = (taxCode: string, description: string, rate: number, rest: Partial<LocalTax> = {}): LocalTax => ({
  taxCode,
  description,
  rate,
  isNonResident: false,
  isEmployerTax: false,
  ...rest,
});

/** By county and by the kind of tax. */
type TaxesOfPlace = Readonly<Record<string, Readonly<Record<string, readonly LocalTax[]>>>>;

const newYorkCity: TaxesOfPlace = {
  'New York City': { 'City income tax': [tax('NY-NYC', 'New York City resident tax', 0.0362)] },
};
/**
 * Resident and nonresident tax are both listed for the one address; calculate charges whichever
 * codes it is sent.
 */
const yonkers: TaxesOfPlace = {
  Westchester: {
    'City income tax': [
      tax('NY-YON', 'Yonkers resident surcharge', 0.0093),
      tax('NY-YON-N', 'Yonkers nonresident earnings tax', 0.005, { isNonResident: true }),
    ],
  },
};
/**
 * On $1,000 taxed, the first two take $15 and $10 from the employee; the transit tax takes nothing
 * from them, being the employer's.
 */
const portland: TaxesOfPlace = {
  Multnomah: {
    'County income tax': [tax('OR-PFA', 'Multnomah County preschool tax', 0.015)],
    'District tax': [tax('OR-SHS', 'Metro supportive housing tax', 0.01)],
    'Transit tax': [tax('OR-TRN', 'Transit district employer tax', 0.0082, { isEmployerTax: true })],
  },
};
const eugene: TaxesOfPlace = {
  Lane: { 'City income tax': [tax('OR-EUG', 'Eugene community safety tax', 0.0044)] },
};

interface Place {
  /**
   * Searched by findPlaces word by word, but compared whole when a candidate is asked for without
   * a key.
   */
  readonly text: string;
  readonly magicKey: string;
  readonly stateAbbreviation: string;
  readonly latitude: number;
  readonly longitude: number;
  readonly taxes: TaxesOfPlace;
}

/**
 * The key is built from the coordinates, as in K42.3636-87.8447, so two places must not share a
 * point. Without taxes a place adds no county to its state.
 */
const place = (
  text: string,
  stateAbbreviation: string,
  latitude: number,
  longitude: number,
  taxes: TaxesOfPlace = {},
): Place => ({ text, magicKey: `K${latitude}${longitude}`, stateAbbreviation, latitude, longitude, taxes });

/**
 * Also the work address in the last pay's settings; one constant keeps that address findable here.
 */
export const PLANT_ADDRESS = '1200 Lakeshore Road, Waukegan, IL 60085';

/** The addresses that can be found. */
export const places: readonly Place[] = [
  place(PLANT_ADDRESS, 'IL', 42.3636, -87.8447),
  place('233 Wacker Drive, Chicago, IL 60606', 'IL', 41.8789, -87.6359),
  place('350 Fifth Avenue, New York, NY 10118', 'NY', 40.7484, -73.9857, newYorkCity),
  place('40 South Broadway, Yonkers, NY 10701', 'NY', 40.9312, -73.8988, yonkers),
  place('65 Niagara Square, Buffalo, NY 14202', 'NY', 42.8867, -78.8784),
  place('1120 Fifth Avenue, Portland, OR 97204', 'OR', 45.5155, -122.679, portland),
  place('101 West 10th Avenue, Eugene, OR 97401', 'OR', 44.0494, -123.0934, eugene),
  place('600 Fourth Avenue, Seattle, WA 98104', 'WA', 47.6038, -122.3301),
  place('451 State Street, Salt Lake City, UT 84111', 'UT', 40.7596, -111.8868),
];

/** All words must stand in the address. */
export function findPlaces(text: string): readonly Place[] {
  // Dropping empty pieces means that a text of blanks and commas leaves no words, and then every
  // place matches.
  const words = text
    .toLowerCase()
    .split(/[\s,]+/)
    .filter(Boolean);
  // Parts of words count too: "fifth ave" finds the addresses in New York and Portland.
  return places.filter((one) => words.every((word) => one.text.toLowerCase().includes(word)));
}

/**
 * Oregon gives Multnomah and Lane. Utah, whose place has no local taxes, gives an empty list, as
 * does an unknown state.
 */
export const countiesOf = (state: string): readonly string[] => [
  ...new Set(places.filter((one) => one.stateAbbreviation === state).flatMap(({ taxes }) => Object.keys(taxes))),
];

/**
 * Flattens places, counties and kinds into one list, once, when the module loads, so it must stand
 * below places.
 */
const all = places.flatMap(({ taxes }) => Object.values(taxes)).flatMap((kinds) => Object.values(kinds).flat());
export const findLocalTax = (taxCode: string): LocalTax | undefined => all.find((one) => one.taxCode === taxCode);
