/** Drawn scenes of 800 by 440, the shape in which campaigns show their picture. */
const scenes = {
  pantry: `<rect width="800" height="440" fill="#f6e3c5"/><rect y="330" width="800" height="110" fill="#b98a52"/><path d="M230 190h340l-40 170H270z" fill="#7a4f2a"/><g fill="#c8503f"><circle cx="320" cy="170" r="48"/><circle cx="470" cy="160" r="52"/></g><circle cx="395" cy="150" r="56" fill="#e8a33c"/><path d="M395 98q10-34 44-34-8 34-44 34z" fill="#5f8a3f"/>`,
  trees: `<rect width="800" height="440" fill="#cfe6ea"/><path d="M0 330q200-70 400 0t400 0v110H0z" fill="#7fa65a"/><g fill="#6b4a30"><rect x="190" y="250" width="22" height="100"/><rect x="390" y="220" width="26" height="130"/><rect x="600" y="255" width="20" height="95"/></g><g fill="#3f6f45"><circle cx="201" cy="215" r="66"/><circle cx="403" cy="175" r="82"/><circle cx="610" cy="225" r="58"/></g>`,
  books: `<rect width="800" height="440" fill="#e9e3f2"/><rect y="350" width="800" height="90" fill="#8a6f9c"/><g><rect x="220" y="130" width="60" height="220" fill="#2f6f6b"/><rect x="290" y="160" width="46" height="190" fill="#e8a33c"/><rect x="346" y="110" width="70" height="240" fill="#8a4f5c"/><rect x="426" y="150" width="52" height="200" fill="#3f5f8a"/><path d="M492 166l58-18 60 196-58 18z" fill="#c8503f"/></g>`,
  water: `<rect width="800" height="440" fill="#dff0f5"/><path d="M0 320q100-40 200 0t200 0 200 0 200 0v120H0z" fill="#5aa3bf"/><path d="M400 70c70 90 96 132 96 172a96 96 0 0 1-192 0c0-40 26-82 96-172z" fill="#2f7f9e"/><path d="M346 244a54 54 0 0 0 54 54" fill="none" stroke="#fff" stroke-width="12" stroke-linecap="round"/>`,
  shelter: `<rect width="800" height="440" fill="#fbe9df"/><rect y="350" width="800" height="90" fill="#c59b7b"/><path d="M220 210 400 90l180 120v140H220z" fill="#fff"/><path d="M190 222 400 80l210 142" fill="none" stroke="#8a4f5c" stroke-width="26" stroke-linejoin="round"/><path d="M400 310c-60-42-70-62-70-84 0-38 52-46 70-12 18-34 70-26 70 12 0 22-10 42-70 84z" fill="#c8503f"/>`,
  bikes: `<rect width="800" height="440" fill="#e4efdc"/><rect y="340" width="800" height="100" fill="#9a9f94"/><g fill="none" stroke="#2a2f3a" stroke-width="14"><circle cx="290" cy="280" r="72"/><circle cx="520" cy="280" r="72"/></g><path d="M290 280l70-110h120l40 110M360 170l50 110h-120m120 0 70-110m-130-24h40m90 24-10-34h34" fill="none" stroke="#c8503f" stroke-width="14" stroke-linejoin="round" stroke-linecap="round"/>`,
  music: `<rect width="800" height="440" fill="#23395b"/><g fill="#f2b84b"><ellipse cx="310" cy="310" rx="52" ry="38"/><ellipse cx="520" cy="270" rx="52" ry="38"/><path d="M344 310V130l226-42v182h-18V158l-190 36v116z"/></g><g fill="#fff" opacity=".5"><circle cx="130" cy="90" r="6"/><circle cx="680" cy="130" r="7"/><circle cx="200" cy="210" r="5"/><circle cx="650" cy="330" r="6"/></g>`,
} as const;

/**
 * Derived from the keys of `scenes`, so a new drawing can be used by its key without a second list
 * to keep up. Taking a drawing away makes a campaign that still names it fail to compile, instead
 * of showing an empty picture at run time.
 */
export type CampaignPicture = keyof typeof scenes;

/** As a whole CSS background image. */
export function campaignPicture(name: CampaignPicture): string {
  // A scene holds just its inner shapes, with coordinates that count on an 800 by 440 canvas, and
  // the frame is added here once. The namespace has to stay: a browser doesn't draw an SVG loaded
  // as an image without it. Width and height equal the viewBox, so one unit of a drawing is one
  // pixel at its natural size.
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 800 440" width="800" height="440">${scenes[name]}</svg>`;
  // Base64 keeps the quotes and the `#` of the colours out of the address. Put in as it is,
  // `fill="#f6e3c5"` would end the quoted `url("` at its first quote, and `#` would start a
  // fragment. The result already has `url(...)` around it, so it fits a CSS property and not the
  // `src` of an image.
  return `url("data:image/svg+xml;base64,${Buffer.from(drawing).toString('base64')}")`;
}
