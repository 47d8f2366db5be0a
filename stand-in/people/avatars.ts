/** What tells one drawn portrait from the next. */
export interface Portrait {
  readonly skin: string;
  readonly hair: string;
  readonly long?: boolean;
  readonly shirt: string;
}

/** A small neutral picture of a person. */
export const avatar = ({ skin, hair, long, shirt }: Portrait): Buffer =>
  Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96" width="192" height="192">
<rect width="96" height="96" fill="#dde5e4"/>
${long ? `<path d="M26 40a22 22 0 0 1 44 0v26H26z" fill="${hair}"/>` : ''}
<path d="M14 96c0-20 15-29 34-29s34 9 34 29z" fill="${shirt}"/>
<path d="M40 56h16v12a8 8 0 0 1-16 0z" fill="${skin}"/>
<ellipse cx="48" cy="43" rx="16" ry="19" fill="${skin}"/>
<path d="M31 41c0-26 34-26 34 0-3-10-12-11-17-11s-14 1-17 11z" fill="${hair}"/>
</svg>`);
