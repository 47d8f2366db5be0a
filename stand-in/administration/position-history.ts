/*
 * Answers in which years something happened to a position, and what it was, grouped by year. Both
 * routes have `eventsOf` derive the events anew from the versions, holders and last move of the
 * position, newest first. Filtering and grouping keep that order, so nothing is sorted again
 * later. No state is held here.
 */
import { problem } from '../frame/answer';
import type { World } from '../frame/world';
import { findEmployee } from '../workforce';
import type { Position, PositionVersion } from './position-book';
import type { On } from './structure-tenants';

/** By the key of the filter that finds it. */
const types = {
  CREATE: 'CREATE_POSITION',
  VERSION: 'CREATE_POSITION_VERSION',
  ASSIGN: 'ASSIGN_EMPLOYEES',
  MOVE: 'MOVE_POSITION',
} as const;
/**
 * These keys are what the `filters` parameter has to contain; the longer values appear in the
 * answer alone.
 */
type Type = keyof typeof types;

/**
 * `day` is a date as text, year first, so comparing two of them as strings puts them in order of
 * time.
 */
interface Event {
  readonly type: Type;
  readonly day: string;
  readonly title: string;
  readonly detail: object;
}

const detailOf = (version: PositionVersion) => ({
  currentPositionNumber: version.positionNumber,
  alternatePositionNumber: version.alternatePositionNumber,
  fte: version.fte,
  statusCode: version.statusCode,
  notes: version.notes['en-US'],
});

/** Read off the position itself: nothing is kept beside it. One that is only proposed has no history yet. */
function eventsOf({ versions, holders, movedFrom }: Position, path: string): readonly Event[] {
  // The filter runs before the counting. If a proposed version comes first and an active one
  // second, the active one gets index 0 and counts as the creation.
  const made = versions
    .filter(({ statusCode }) => statusCode !== 'PROPOSED')
    .map((version, at): Event => ({
      type: at === 0 ? 'CREATE' : 'VERSION',
      day: version.start,
      title: version.titles['en-US'] ?? '',
      detail: detailOf(version),
    }));
  // People who start on the same day share one event: three holders with two different start days
  // give two events.
  const days = [...new Set(holders.map(({ from }) => from))];
  const assigned = days.map((day): Event => {
    const people = holders.filter(({ from }) => from === day).map(({ eeid }) => findEmployee(eeid));
    const names = people.map((one) => `${one?.firstName} ${one?.lastName}`).join(', ');
    return { type: 'ASSIGN', day, title: names, detail: { employees: names } };
  });
  // A position remembers a single move, so there is at most one such event. The new path isn't
  // stored with it and comes in from the caller.
  const moved = movedFrom
    ? [
        {
          type: 'MOVE' as const,
          day: movedFrom.day,
          title: versions[0]?.titles['en-US'] ?? '',
          detail: { currentPositionPath: path, previousPositionPath: movedFrom.path },
        },
      ]
    : [];
  return [...made, ...assigned, ...moved].sort((a, b) => (a.day < b.day ? 1 : -1));
}

export function positionHistoryRoutes<Route>(_: World, on: (...args: Parameters<On>) => Route): readonly Route[] {
  // Relies on the order in which the units were put into the record.
  const pathOf = ({ units }: Position) =>
    Object.values(units)
      .map(({ orgUnitTitle }) => orgUnitTitle)
      .join('/');
  const yearOf = ({ day }: Event) => Number(day.slice(0, 4));
  return [
    on('GET /api/pa/v1/position-history/years', ({ query }, { positions }) => {
      const position = positions.find(query.get('position-id') ?? undefined);
      // A set keeps the order of first appearance, so the years come out newest first, each once.
      return [...new Set(eventsOf(position, pathOf(position)).map(yearOf))];
    }),
    on('GET /api/pa/v1/position-history', ({ query }, { positions, features }) => {
      // Fails both ways: when a company with effective dating leaves the day out, and when another
      // one sends it.
      if (features.includes('EFFECTIVE_DATING') !== query.has('effective-date')) {
        throw problem(400, 'effective-date belongs to companies with effective dating');
      }
      const position = positions.find(query.get('position-id') ?? undefined);
      const version = positions.versionOn(position);
      // 'CREATE,,MOVE' gives two entries, as empty ones are dropped. A missing or empty parameter
      // gives an empty list, which lets all types through.
      const wanted = query.get('filters')?.split(',').filter(Boolean) ?? [];
      const [from, to] = [query.get('startDate'), query.get('endDate')];
      // Conditions that weren't sent let everything pass. Both end days are included.
      const events = eventsOf(position, pathOf(position)).filter(
        (event) =>
          (!query.get('year') || String(yearOf(event)) === query.get('year')) &&
          (wanted.length === 0 || wanted.includes(event.type)) &&
          (!from || event.day >= from) &&
          (!to || event.day <= to),
      );
      // The years are taken from the events that are left, so a year emptied by the filters
      // doesn't show up.
      return {
        title: version.titles['en-US'],
        positionNumber: version.positionNumber,
        historyRecords: [...new Set(events.map(yearOf))].map((year) => ({
          year,
          recordDetails: events
            .filter((event) => yearOf(event) === year)
            .map((event) => ({
              positionHistoryId: `${event.type}-${event.day}`,
              metaData: { changeEventType: types[event.type], effectiveDate: event.day },
              header: { headerTitle: event.title, createdDate: `${event.day}T14:30:00Z` },
              detail: event.detail,
            })),
        })),
      };
    }),
  ];
}
