const grounds = ['#cfe3e1', '#e6dcc9', '#d5dcea', '#e5d3d3', '#d6e2cc', '#ded5e6'];
const skins = ['#8d5a3c', '#c68863', '#f0c4a0', '#e2a97f', '#6b4430'];
const hairs = ['#2a1d18', '#5b3a23', '#9a6b3f', '#39414d', '#b9b4ad'];
const shirts = ['#2f6f6b', '#3f5f8a', '#8a4f5c', '#54683c', '#5b5076'];

/** A neutral drawn portrait, always the same for the same person. */
export function avatar(eeid: string): Buffer {
  const seed = Number(eeid);
  const pick = (colours: readonly string[], step: number): string | undefined =>
    colours[Math.floor(seed / step) % colours.length];
  const long = seed % 2 === 1;
  return Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96" width="192" height="192">
<rect width="96" height="96" fill="${pick(grounds, 1)}"/>
${long ? `<path d="M26 40a22 22 0 0 1 44 0v24H26z" fill="${pick(hairs, 3)}"/>` : ''}
<path d="M14 96c0-20 15-29 34-29s34 9 34 29z" fill="${pick(shirts, 2)}"/>
<path d="M40 56h16v12a8 8 0 0 1-16 0z" fill="${pick(skins, 1)}"/>
<ellipse cx="48" cy="43" rx="16" ry="19" fill="${pick(skins, 1)}"/>
<path d="M31 41c0-26 34-26 34 0-3-10-12-11-17-11s-14 1-17 11z" fill="${pick(hairs, 3)}"/>
</svg>`);
}
