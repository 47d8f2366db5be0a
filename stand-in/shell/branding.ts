import type { Area } from '../frame/area';

/** A lake below a hill, in the company's own colours. */
const logo = `<svg xmlns="http://www.w3.org/2000/svg" width="220" height="48" viewBox="0 0 220 48" role="img" aria-label="Northlake Foods"><circle cx="24" cy="24" r="22" fill="#1d3f72"/><path d="M8 28 20 13l7 8 4-4 9 11z" fill="#fff"/><path d="M8 33q4-3 8 0t8 0 8 0 8 0" fill="none" stroke="#f2b84b" stroke-width="3" stroke-linecap="round"/><text x="56" y="31" font-family="system-ui,sans-serif" font-size="21" font-weight="700" textLength="160" lengthAdjust="spacingAndGlyphs" fill="#1d3f72">Northlake Foods</text></svg>`;

export const branding: Area = {
  routes: () => [
    {
      service: 'gateway',
      on: 'GET /api/v1/branding',
      open: true,
      answer: ({ tenant }) =>
        tenant.branded
          ? {
              colors: { '--orvo-brand': '#1d3f72', '--orvo-brand-contrast': '#ffffff' },
              logo: `data:image/svg+xml;base64,${Buffer.from(logo).toString('base64')}`,
            }
          : { colors: {}, logo: null },
    },
  ],
};
