/**
 * How the sounds of a pronouncing dictionary are written in plain letters. Two ways stand for a sound that readers know by
 * either of them.
 */
const phoneticHash: Readonly<Record<string, string | readonly [string, string]>> = {
  AA: ['o', 'ah'],
  AE: ['a', 'ah'],
  AH: ['u', 'uh'],
  AO: 'o',
  AW: ['ou', 'ow'],
  AX: 'ə',
  AY: 'y',
  EH: ['e', 'eh'],
  ER: 'ur',
  EY: ['ay', 'ai'],
  IH: ['i', 'ih'],
  IX: 'ix',
  IY: 'ee',
  OW: 'oh',
  OY: 'oy',
  UH: 'uu',
  UW: 'oo',
  UX: 'ux',
  B: 'b',
  CH: 'ch',
  D: 'd',
  DH: 'dh',
  DX: 'dx',
  F: 'f',
  G: 'g',
  HH: 'h',
  JH: 'j',
  K: 'k',
  L: 'l',
  M: 'm',
  N: 'n',
  NG: 'ng',
  P: 'p',
  Q: 'q',
  R: 'r',
  S: 's',
  SH: 'sh',
  T: 't',
  TH: 'th',
  V: 'v',
  W: 'w',
  WH: 'wh',
  Y: 'y',
  Z: 'z',
  ZH: 'zh',
};
const VOWELS = 'AA AE AH AO AW AX AY EH ER EY IH IX IY OW OY UH UW UX'.split(' ');
/** They never stand at the end of a syllable: where one comes, the syllable before is over. */
const SYLLABLE_ENDERS = ['HH', 'WH'];

export interface Phoneme {
  readonly phoneme: string;
  /** 0, 1 or 2 for a vowel; -1 for a sound that can't be stressed. */
  readonly stress: number;
}

/** Between two syllables. */
export const SYLLABLE_BREAK = '-';
type RespellingPart = string | readonly [string, string];

/** "M AY1 AH0" → its sounds. Whatever follows two blanks or a "#" is a remark. */
export function getPhonemeGroupOfArpabet(transcription: string): readonly Phoneme[] {
  return transcription
    .split(/ {2}| #/)[0]
    .split(' ')
    .map((token) => {
      const [, phoneme, stress] = /^(.+?)(\d)?$/.exec(token) ?? [token, token, undefined];
      return { phoneme, stress: stress === undefined ? -1 : Number(stress) };
    });
}

/** A syllable ends once it has a vowel and the next sound belongs to the one that follows. */
export function toSyllables(phonemes: readonly Phoneme[]): readonly (readonly Phoneme[])[] {
  const syllables: Phoneme[][] = [];
  let hasVowel = true;
  phonemes.forEach((sound, index) => {
    const next = phonemes[index + 1];
    const opensNext = sound.stress > -1 || (next?.stress ?? -1) > -1 || SYLLABLE_ENDERS.includes(sound.phoneme);
    const isVowel = VOWELS.includes(sound.phoneme);
    if (syllables.length === 0 || (hasVowel && opensNext)) {
      syllables.push([sound]);
      hasVowel = isVowel;
    } else {
      syllables.at(-1)?.push(sound);
      hasVowel ||= isVowel;
    }
  });
  return syllables;
}

/** Stressed vowels that can be written in two ways stand in capitals. Fails on a sound that no dictionary has. */
export function getPhoneticSyllables(phonemes: readonly Phoneme[]): readonly RespellingPart[] {
  return toSyllables(phonemes).flatMap((syllable, index) => [
    ...(index > 0 ? [SYLLABLE_BREAK] : []),
    ...syllable.map(({ phoneme, stress }): RespellingPart => {
      const spelling = phoneticHash[phoneme];
      if (spelling === undefined) throw new Error(`No sound is written "${phoneme}".`);
      if (typeof spelling === 'string' || stress < 1) return spelling;
      return [spelling[0].toUpperCase(), spelling[1].toUpperCase()];
    }),
  ]);
}
