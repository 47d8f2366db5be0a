/*
 * Answers a manager's search for open jobs with one page of a list computed anew on each request
 * from two companies and the jobs of the day. Nothing is stored, and the counts follow from a
 * job's position, so they stay the same as long as the job list does.
 */
import { demoCompanies } from '../companies';
import { problem } from '../frame/answer';
import { type Area, onGateway } from '../frame/area';
import { type Shape, wrongWith } from '../frame/shape';
import { jobsOn } from '../jobs';
import { reportsOf } from '../workforce';

const places = [
  { city: 'Toledo', state: { name: 'Ohio', code: 'OH' }, country: { name: 'United States' } },
  { city: 'Guelph', state: { name: 'Ontario', code: 'ON' }, country: { name: 'Canada' } },
];
/**
 * At least one digit and nothing else, so the later Number() can't give NaN or a negative start
 * for the slice.
 */
const numberText = (value: unknown): boolean => typeof value === 'string' && /^\d+$/.test(value);
const asked: Shape = {
  search_locale: (value: unknown) => value === 'en_US',
  top: numberText,
  skip: numberText,
  'opportunity-search': 'string',
  'sharing-filter': 'number',
  filters: 'list',
};

/** The jobs that the companies look for people for: more than a page of them. */
export const opportunities: Area = {
  routes: ({ clock }) => [
    onGateway('POST /api/v1/recruiting/opportunities/search', ({ user, body }) => {
      if (reportsOf(user.eeid).length === 0) throw problem(403, 'Only for managers');
      const wrong = wrongWith(body, asked);
      if (wrong) throw problem(400, wrong);
      const { top, skip } = body as { top: string; skip: string };
      // Two companies match the two places by index. The job at position 3 has 21 applicants, 1 of
      // them new; position 0 has none of either.
      const all = demoCompanies.slice(0, 2).flatMap(({ companyId }, company) =>
        jobsOn(clock.today()).map(({ code, description }, at) => ({
          id: `${companyId}-${code}`,
          title: description,
          locations: at % 5 === 0 ? places : [places[company]],
          applicantCount: (at * 7) % 23,
          newApplicantCount: at % 3 === 0 ? (at * 7) % 23 && 1 : 0,
        })),
      );
      return all.slice(Number(skip), Number(skip) + Number(top));
    }),
  ],
};
