import { HttpBackend, HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { catchError, firstValueFrom, map, of, timeout } from 'rxjs';
import { getPhonemeGroupOfArpabet, getPhoneticSyllables } from './arpabet';

/** Suggestions are a help: nobody waits long for them. */
const LONGEST_WAIT = 5_000;
/** Letters that are more than a base letter with a mark. */
const OWN_LETTERS: Readonly<Record<string, string>> = { ø: 'o', ł: 'l', đ: 'd', ı: 'i', ß: 'ss', æ: 'ae', œ: 'oe' };

export const replaceDiacriticsWithBaseLetter = (name: string): string =>
  name
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/[øłđıßæœ]/gi, (letter) => OWN_LETTERS[letter.toLowerCase()]);

/** Both ways to write what the dictionary says: "grAYs" and "grAIs". Nothing for what can't be read. */
function respell(transcription: string): string[] {
  try {
    const parts = getPhoneticSyllables(getPhonemeGroupOfArpabet(transcription));
    return [0, 1].map((way) => parts.map((part) => (typeof part === 'string' ? part : part[way])).join(''));
  } catch {
    return [];
  }
}

/** Knows how English speakers say many names. It is cut into files by the first two letters. */
@Injectable({ providedIn: 'root' })
export class PronouncingDictionary {
  // the app's own files need no token
  private readonly http = new HttpClient(inject(HttpBackend));

  /** Spellings to choose from, the usual one first; none for a name that the dictionary doesn't know. */
  async getPronunciationSuggestions(name: string): Promise<readonly string[]> {
    const words = replaceDiacriticsWithBaseLetter(name)
      .toLowerCase()
      .split(/[\s-]+/)
      .filter(Boolean);
    const spellings = await Promise.all(
      words.map(async (word) => [...new Set((await this.lookUp(word)).flatMap(respell))]),
    );
    if (spellings.some((ways) => ways.length === 0)) return [];
    const count = Math.max(0, ...spellings.map((ways) => ways.length));
    return Array.from({ length: count }, (_, index) => spellings.map((ways) => ways[index] ?? ways[0]).join(' '));
  }

  private lookUp(word: string): Promise<readonly string[]> {
    const letters = word.replace(/[^a-z]/g, '').slice(0, 2);
    if (!letters) return Promise.resolve([]);
    return firstValueFrom(
      this.http.get<Readonly<Record<string, readonly string[]>>>(`assets/pronunciations/${letters}.json`).pipe(
        timeout(LONGEST_WAIT),
        map((words) => (Object.hasOwn(words, word) ? words[word] : [])),
        catchError(() => of([])),
      ),
    );
  }
}
