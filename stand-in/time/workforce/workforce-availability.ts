/*
 * Keeps each person's working-time preferences in memory and lets them be read, added to and
 * replaced. The routes go through availabilitiesOf, which checks the company, fills in a starting
 * list on a person's first request and hands out the stored array itself. POST and PUT change that
 * array in place, so later reads see the change.
 */
import { addDays } from '../../../src/app/core/dates/calendar-day';
import type { CalendarDay } from '../../../src/app/core/dates/time-kinds';
import { problem } from '../../frame/answer';
import { onGateway, type Route, type SignedInRequest } from '../../frame/area';
import type { World } from '../../frame/world';
import type { ScheduleBook } from './workforce-schedule-book';
import { ownPersona } from './workforce-time';

interface Availability {
  readonly id: string;
  readonly name: string;
  readonly validFrom: string | null;
  readonly validTo: string | null;
  readonly days: readonly unknown[];
}

const period = (id: string, date: CalendarDay, start: string, end: string, preferred: boolean) => ({
  id,
  startTime: `${date}T${start}:00`,
  endTime: `${date}T${end}:00`,
  preferred,
});
/** Mondays to Fridays by day, never on Sundays; how it was while school was out; and a course that ends today. */
function firstAvailabilities(today: CalendarDay): Availability[] {
  // Days count from Sunday here: 1 is Sunday, 2 to 6 are Monday to Friday, and 7 is Saturday,
  // which gets no window at all. The schedule book counts differently, with Sunday as 7.
  const weekday = (dayOfTheWeek: number) => ({
    week: 1,
    dayOfTheWeek,
    details:
      dayOfTheWeek === 1
        ? [period('window-1', today, '00:00', '00:00', false)]
        : dayOfTheWeek < 7
          ? [period(`window-${dayOfTheWeek}`, today, '07:00', '17:00', true)]
          : [],
  });
  const days = [1, 2, 3, 4, 5, 6, 7].map(weekday);
  return [
    { id: 'availability-usual', name: 'Usual week', validFrom: addDays(today, -200), validTo: null, days },
    {
      id: 'availability-school',
      name: 'While school is out',
      validFrom: addDays(today, -120),
      validTo: addDays(today, -60),
      days: days.slice(1, 6),
    },
    {
      id: 'availability-course',
      name: 'Evening course',
      validFrom: addDays(today, -45),
      validTo: today,
      days: days.slice(1, 6),
    },
  ];
}

/** When people would like to work. */
export function availabilityRoutes({ clock }: World, { newId }: ScheduleBook): readonly Route[] {
  const availabilities = new Map<string, Availability[]>();
  const availabilitiesOf = (request: SignedInRequest): Availability[] => {
    const { id, componentCompany } = ownPersona(request);
    if (componentCompany.coId !== 'C1') throw problem(403, 'Availability isn’t used at this company');
    // The starting list is dated from the day of a person's first request and then kept, so its
    // dates don't move on with the clock.
    const known = availabilities.get(id) ?? firstAvailabilities(clock.today() as CalendarDay);
    availabilities.set(id, known);
    return known;
  };

  return [
    onGateway('GET /api/v1/sched/availabilities', availabilitiesOf),
    onGateway('GET /api/v1/sched/availabilities/configuration', (request) => {
      // Called for its company check; the list isn't used here.
      availabilitiesOf(request);
      return { lockAvailabilityEnabled: true, lockAvailabilityBeforeDays: 14 };
    }),
    onGateway('GET /api/v1/sched/availabilities/:id', (request) => {
      const found = availabilitiesOf(request).find(({ id }) => id === request.params['id']);
      if (!found) throw problem(404, 'No such availability');
      return found;
    }),
    onGateway('POST /api/v1/sched/availabilities', (request) => {
      const body = request.body as Omit<Availability, 'id'>;
      if (!body.name) throw problem(400, 'An availability has a name');
      // The new id comes last, so an id in the body can't take its place. The counter behind newId
      // also numbers the shifts.
      const added = { ...body, id: newId('availability') };
      availabilitiesOf(request).push(added);
      return added;
    }),
    onGateway('PUT /api/v1/sched/availabilities/:id', (request) => {
      const all = availabilitiesOf(request);
      const at = all.findIndex(({ id }) => id === request.params['id']);
      if (at < 0) throw problem(404, 'No such availability');
      // The body replaces the whole entry, not just the fields it names, and the stored id is put
      // back over whatever id it carries.
      all[at] = { ...(request.body as Availability), id: all[at]!.id };
      return all[at];
    }),
  ];
}
