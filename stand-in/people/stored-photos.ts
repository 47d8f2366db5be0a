import type { Employee } from '../workforce';
import type { Portrait } from './avatars';

export interface Picture {
  readonly type: string;
  readonly content: Buffer;
}

/** Kept for the whole process, so that every area can tell who has a photo: it runs one world at a time. */
const changed = new Map<string, (Picture & { readonly id: string }) | null>();
let version = 1;

export const forgetPhotos = (): void => changed.clear();

export function setPhoto(eeid: string, picture: Picture | null): void {
  changed.set(eeid, picture && { ...picture, id: `photo-${eeid}-${++version}` });
}

export function photoOf({
  eeid,
  photo,
}: Employee): (Picture & { readonly id: string }) | { readonly id: string; readonly portrait: Portrait } | null {
  const known = changed.get(eeid);
  if (known !== undefined) return known;
  return photo ? { id: `photo-${eeid}-1`, portrait: photo } : null;
}
