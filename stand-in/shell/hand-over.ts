import { Answer, html } from '../frame/answer';
import { type Area, onGateway } from '../frame/area';
import { page } from '../frame/page';
import { reportsOf } from '../workforce';

const illustration = (colour: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200"><circle cx="100" cy="100" r="92" fill="#e3efec"/><rect x="58" y="46" width="84" height="116" rx="14" fill="${colour}"/><rect x="70" y="64" width="60" height="10" rx="5" fill="#fff"/><rect x="70" y="86" width="40" height="10" rx="5" fill="#fff"/><circle cx="122" cy="134" r="14" fill="#fff"/></svg>`;

/** Places of the maker's to which the app hands its users over, and pictures that it shows from there. */
export const handOver: Area = {
  flags: ({ eeid }) => ({ CORE_BUSINESS_INTELLIGENCE_VIEW: reportsOf(eeid).length > 0, TALENT_LEARNING_VIEW: true }),
  routes: ({ addresses: { services } }) => [
    onGateway('GET /api/v1/cognos/ssourl', ({ user }) => ({
      ssoUrl: `${services['public-site']}/reporting?ticket=${user.eeid}`,
    })),
    onGateway(
      'GET /api/v1/partner-integration/schoox/token',
      ({ user }) => new Answer(200, { 'content-type': 'text/plain' }, `learning-token-of-${user.eeid}`),
    ),
    {
      service: 'public-site',
      on: 'GET /reporting',
      open: true,
      answer: () =>
        html(page({ title: 'Reports', style: 'main { padding: 2rem; }', body: '<main><h1>Reports</h1></main>' })),
    },
    ...['#005151', '#0176b2', '#7a4f8a'].map(
      (colour, index) =>
        ({
          service: 'public-site',
          on: `GET /zelt-cdn/lumora/v0.3.0/brand/illustrations/mobile-onboarding${index + 1}-spot.svg`,
          open: true,
          answer: () => new Answer(200, { 'content-type': 'image/svg+xml' }, illustration(colour)),
        }) as const,
    ),
  ],
};
