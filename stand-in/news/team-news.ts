import type { DemoUser } from '../demo-users';
import { problem } from '../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../frame/area';
import { isRecord } from '../frame/shape';
import { employeeOf } from '../people/people';
import { type Employee, findEmployee, leads, reportsOf } from '../workforce';

const DAY = 24 * 3600 * 1000;

interface Task {
  readonly id: number;
  readonly title: string;
  readonly description: string;
  readonly isSystem: boolean;
}
const task = (id: number, title: string, description: string, isSystem = false): Task => ({
  id,
  title,
  description,
  isSystem,
});
const tasks = {
  congratulate: task(
    1,
    'Congratulate in person',
    '<p>A few words mean more than a card. <a href="https://northlake.example/managers/recognition">How others do it</a></p>',
  ),
  lunch: task(
    2,
    'Plan a lunch with the team',
    '<p>The plant pays <b>$15</b> a person. Keep the receipt.</p><script>alert("no")</script>',
  ),
  talk: task(3, 'Talk about the first weeks', '<ul><li>What goes well?</li><li>What is missing?</li></ul>'),
  check: task(4, 'Check the access rights', 'ACCESS_REVIEW_V2', true),
} as const;

interface Event {
  readonly shortTitle: string;
  readonly title: (name: string) => string;
  readonly tasks: readonly Task[];
  readonly dueInDays?: number;
}
const events: readonly Event[] = [
  {
    shortTitle: 'Work anniversary',
    title: (name) => `${name} has been with Northlake Foods for three years today.`,
    tasks: [tasks.congratulate, tasks.lunch],
  },
  {
    shortTitle: 'Performance review is due',
    title: (name) => `The yearly review of ${name} is due soon. Last year’s notes are in the talent area.`,
    tasks: [tasks.talk],
    dueInDays: 11,
  },
  {
    shortTitle: 'New job title',
    title: (name) => `${name} has a new job title. Rights of the former job may have to be taken back.`,
    tasks: [tasks.check, tasks.talk],
  },
  { shortTitle: 'Birthday', title: (name) => `${name} has a birthday this week.`, tasks: [] },
];

interface Entry {
  readonly id: number;
  readonly about: Employee;
  readonly event: Event;
  /** Before today. */
  readonly daysAgo: number;
}

interface Assignment {
  readonly id: number;
  readonly manager: string;
  readonly entry: Entry;
  readonly task: Task;
  readonly assigned: string;
  dueDate: number | null;
  completed: string | null;
  comments: string;
}

/** Everybody’s events, the newest first; each of Leila’s people has two, so that her list has more than one page. */
const entriesFor = (manager: string): Entry[] =>
  reportsOf(manager)
    .filter(({ status }) => status !== 'T')
    .flatMap((about, at) =>
      [at % events.length, (at + 1) % events.length].map((which, round) => ({
        id: Number(about.eeid) * 10 + round,
        about,
        event: events[which]!,
        daysAgo: at + round * 40,
      })),
    )
    .sort((a, b) => a.daysAgo - b.daysAgo);

/** The server writes these days itself. */
const inWords = (day: string): string =>
  new Date(day).toLocaleDateString('en-US', { dateStyle: 'medium', timeZone: 'UTC' });

/** The plant manager has given something to do already. */
function firstAssignments(today: string): Assignment[] {
  const manager = '100112';
  const entry = entriesFor(manager).find(({ event }) => event.tasks.length > 0)!;
  const dueDate = Date.parse(today) + 7 * DAY;
  return [
    {
      ...{ id: 1, manager, entry, dueDate },
      task: entry.event.tasks[0]!,
      assigned: today,
      completed: null,
      comments: '',
    },
  ];
}

const isManager = (user: DemoUser): boolean => reportsOf(user.eeid).length > 0;

/** What has happened to the people of a manager, and the tasks that come of it. */
export const teamNews: Area = {
  flags: (user) => ({ TALENT_TEAM_NEWS_VIEW: isManager(user) }),
  routes: ({ clock }) => {
    const read = new Set<string>();
    const assignments: Assignment[] = firstAssignments(clock.today());
    const dayAgo = (days: number): string =>
      new Date(Date.parse(clock.today()) - days * DAY).toISOString().slice(0, 10);

    const mine = ({ user }: SignedInRequest): readonly Entry[] => {
      if (!isManager(user)) throw problem(403, 'Only for managers');
      return entriesFor(user.eeid);
    };
    const about = (request: SignedInRequest): readonly Entry[] => {
      const { eeid } = employeeOf(request);
      if (!leads(request.user.eeid, eeid)) throw problem(403, 'Only for one’s team');
      return mine(request).filter((entry) => entry.about.eeid === eeid);
    };
    const openTasks = (user: DemoUser, { id, event }: Entry): readonly Task[] =>
      event.tasks.filter(
        (one) =>
          !assignments.some(({ manager, entry, task }) => manager === user.eeid && entry.id === id && task === one),
      );
    const summary = ({ id, about: { eeid, coids, firstName, lastName }, event, daysAgo }: Entry) => ({
      teamNewsId: id,
      eeid,
      coid: coids[0],
      employeeName: `${firstName} ${lastName}`,
      shortTitle: event.shortTitle,
      title: event.title(firstName),
      date: dayAgo(daysAgo),
      dueDate: event.dueInDays ? dayAgo(daysAgo - event.dueInDays) : null,
    });
    const entryOf = (request: SignedInRequest, id: unknown): Entry => {
      const found = mine(request).find((entry) => entry.id === Number(id));
      if (!found) throw problem(404, 'No such team news');
      return found;
    };
    const unread = ({ user }: SignedInRequest, entries: readonly Entry[]) => ({
      count: entries.filter(({ id, daysAgo }) => daysAgo < 14 && !read.has(`${user.eeid} ${id}`)).length,
    });
    const markRead = ({ user }: SignedInRequest, entries: readonly Entry[]): void => {
      for (const { id } of entries) read.add(`${user.eeid} ${id}`);
    };
    const limitOf = ({ query }: SignedInRequest): number => {
      const limit = Number(query.get('limit'));
      if (!(limit > 0)) throw problem(400, 'limit is missing');
      return limit;
    };
    const assignmentOf = ({ user, params }: SignedInRequest): Assignment => {
      const found = assignments.find(({ id, manager }) => manager === user.eeid && id === Number(params['id']));
      if (!found) throw problem(404, 'No such assignment');
      return found;
    };

    const [news, suggested] = ['/api/v1/team-news', '/api/v1/suggested-tasks'];
    return [
      onGateway(`GET ${news}/unread/count`, (request) => unread(request, mine(request))),
      // the app asks on the hub of everybody
      onGateway(`GET ${news}/employee/:eeid/unread/count`, (request) =>
        leads(request.user.eeid, employeeOf(request).eeid) ? unread(request, about(request)) : { count: 0 },
      ),
      onGateway(`POST ${news}/read`, (request) => markRead(request, mine(request))),
      onGateway(`POST ${news}/employee/:eeid/read`, (request) => markRead(request, about(request))),
      onGateway(`GET ${news}/`, (request) => {
        const [all, limit, start] = [mine(request), limitOf(request), Number(request.query.get('cursor') ?? 0)];
        const end = start + limit;
        return { items: all.slice(start, end).map(summary), nextCursor: end < all.length ? String(end) : null };
      }),
      onGateway(`GET ${news}/employee/:eeid`, (request) => {
        const end = Number(request.query.get('page') ?? 1) * limitOf(request);
        return about(request)
          .slice(end - limitOf(request), end)
          .map(summary);
      }),
      onGateway(`GET ${news}/:id`, (request) => {
        const entry = entryOf(request, request.params['id']);
        const suggestedTasks = openTasks(request.user, entry).map(({ id, title }) => ({ id, title }));
        return { ...summary(entry), suggestedTasks };
      }),
      onGateway(`GET ${news}/:id/suggested-tasks/:task`, (request) => {
        const { event } = entryOf(request, request.params['id']);
        const found = event.tasks.find(({ id }) => id === Number(request.params['task']));
        if (!found) throw problem(404, 'No such task');
        return found;
      }),
      onGateway(`POST ${suggested}/:task/assignment`, (request) => {
        const { body, user, params } = request;
        if (!isRecord(body)) throw problem(400, 'The body is missing');
        const { teamNewsId, eeid, dueDate = null, completionDate, comments = '' } = body;
        const entry = entryOf(request, teamNewsId);
        const found = openTasks(user, entry).find(({ id }) => id === Number(params['task']));
        if (!found) throw problem(409, 'Somebody has this task already');
        if (entry.about.eeid !== eeid || !findEmployee(eeid)) throw problem(400, 'The news is about somebody else');
        if (dueDate !== null && !Number.isSafeInteger(dueDate)) throw problem(400, 'dueDate counts milliseconds');
        const id = assignments.length + 1;
        assignments.push({
          ...{ id, entry, task: found, manager: user.eeid, assigned: clock.today(), comments: String(comments) },
          dueDate: dueDate as number | null,
          completed: completionDate === undefined ? null : clock.today(),
        });
        return { assignmentId: id };
      }),
      onGateway(`GET ${suggested}/assignments/:id`, (request) => {
        const { id, entry, task, assigned, completed, dueDate, comments } = assignmentOf(request);
        const { eeid, employeeName } = summary(entry);
        return {
          ...{ assignmentId: id, eeid, employeeName, dueDate, comments },
          actionName: task.title,
          actionDesc: task.isSystem ? null : task.description,
          actionDescText: task.isSystem ? null : task.description.replace(/<[^>]*>/g, ''),
          assignedDateStr: inWords(assigned),
          completionDateStr: completed && inWords(completed),
        };
      }),
      onGateway(`PUT ${suggested}/assignments/:id`, (request) => {
        const [assignment, { body }] = [assignmentOf(request), request];
        if (!isRecord(body) || typeof body['completionDate'] !== 'number')
          throw problem(400, 'completionDate is missing');
        Object.assign(assignment, { completed: clock.today(), comments: String(body['comment'] ?? '') });
      }),
      onGateway(`PUT ${suggested}/assignments/:id/due-date`, (request) => {
        const [assignment, { body }] = [assignmentOf(request), request];
        if (!isRecord(body)) throw problem(400, 'dueDate is missing');
        assignment.dueDate = Number(body['dueDate']);
      }),
      onGateway(`DELETE ${suggested}/assignments/:id`, (request) => {
        assignments.splice(assignments.indexOf(assignmentOf(request)), 1);
      }),
    ];
  },
};
