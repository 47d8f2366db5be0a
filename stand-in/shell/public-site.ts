import { html } from '../frame/answer';
import type { Area } from '../frame/area';
import { page } from '../frame/page';

/** The maker's own site, as far as the app leads there. */
export const publicSite: Area = {
  routes: () =>
    [
      ['/privacy', 'Privacy notice'],
      ['/terms-of-use', 'Terms of use'],
      ['/benefits-enrollment', 'Benefits enrollment'],
    ].map(([path, title = '']) => ({
      service: 'public-site',
      on: `GET ${path}`,
      open: true,
      answer: () =>
        html(
          page({
            title,
            style: 'main { max-width: 40rem; margin: 0 auto; padding: 2rem 1.25rem; }',
            body: `<main><h1>${title}</h1><p>This machine stands in for the public site. The text itself is there.</p></main>`,
          }),
        ),
    })),
};
