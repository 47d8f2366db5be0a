import { isRecord, type Shape, wrongWith } from './shape';

/** What a test or a person may turn while the stand-in runs (`POST /settings`); a reset brings the first values back. */
export interface Settings {
  accessTokenSeconds: number;
  refreshTokenSeconds: number;
  /** Refresh tokens are texts that say nothing to the app, and no JSON Web Tokens. */
  opaqueRefreshTokens: boolean;
  /** Id tokens don't say when their user signed in. */
  idTokensWithoutTime: boolean;
  /** How long the gateway's reads lag behind its saves, in milliseconds. */
  readLag: number;
  /** How many statements somebody who works at both companies has. */
  payStatements: number;
  /** Feature flags, laid over what the areas grant. */
  flags: Readonly<Record<string, boolean>>;
  /** How changes to people's data end: by the company's own rule, or all in one way. */
  changes: (typeof changeModes)[number];
  /** What the identity service does with a browser in which somebody signed in: a request can wish for the password. */
  knownUsers: (typeof knownUserModes)[number];
  /** How the workforce web application behaves towards the app around it. */
  workforceApp: (typeof workforceAppModes)[number];
  /** How the tree of a structure comes out. */
  structureGeneration: (typeof generationModes)[number];
  /** Whether positions are being imported into the structures. */
  positionImport: (typeof importModes)[number];
}

const changeModes = ['by company', 'applied', 'pending', 'refused', 'approvers first'] as const;
const knownUserModes = ['sign in again', 'are let in', 'are let in against the wish'] as const;
const workforceAppModes = [
  'works',
  'never answers',
  'refuses the sign-in',
  'keeps the user',
  'tells no capabilities',
  'refuses a punch',
] as const;

const generationModes = ['works', 'fails'] as const;
const importModes = ['none', 'in progress', 'finished'] as const;

const first: Settings = {
  accessTokenSeconds: 1800,
  refreshTokenSeconds: 30 * 24 * 3600,
  opaqueRefreshTokens: false,
  idTokensWithoutTime: false,
  readLag: 0,
  payStatements: 66,
  flags: {},
  changes: 'by company',
  knownUsers: 'sign in again',
  workforceApp: 'works',
  structureGeneration: 'works',
  positionImport: 'none',
};

const positive = (value: unknown): boolean => Number.isInteger(value) && Number(value) > 0;
const shape: Shape = {
  'accessTokenSeconds?': positive,
  'refreshTokenSeconds?': positive,
  'opaqueRefreshTokens?': 'boolean',
  'idTokensWithoutTime?': 'boolean',
  'readLag?': (value: unknown) => value === 0 || positive(value),
  'payStatements?': positive,
  'flags?': (value: unknown) => isRecord(value) && Object.values(value).every((on) => typeof on === 'boolean'),
  'changes?': (value: unknown) => (changeModes as readonly unknown[]).includes(value),
  'knownUsers?': (value: unknown) => (knownUserModes as readonly unknown[]).includes(value),
  'workforceApp?': (value: unknown) => (workforceAppModes as readonly unknown[]).includes(value),
  'structureGeneration?': (value: unknown) => (generationModes as readonly unknown[]).includes(value),
  'positionImport?': (value: unknown) => (importModes as readonly unknown[]).includes(value),
} satisfies Record<`${keyof Settings}?`, Shape[string]>;

export const newSettings = (): Settings => ({ ...first });

/** Gives what is wrong with the change, in words, instead of making it. */
export function changeSettings(settings: Settings, change: unknown): string | undefined {
  const wrong = wrongWith(change, shape);
  if (!wrong) Object.assign(settings, change);
  return wrong;
}
