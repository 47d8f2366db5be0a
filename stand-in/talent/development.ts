/*
 * Connects the routes for goals, competencies and notes to the stores behind them and decides who
 * may use them. Routes under an employee first pass through personOf, which admits the person and
 * those who may look after them; team routes start from the signed-in user instead. Goals and
 * notes live in one instance each, shared by all handlers, so a note with a percentage can move
 * the progress of its goal.
 */
import { problem } from '../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../frame/area';
import { pageOf } from '../frame/paging';
import { employeeOf, mayLookAfter } from '../people/people';
import { type Employee, reportsOf } from '../workforce';
import { competencies, competencyWith } from './competencies';
import { Goals } from './goals';
import { Notes, noteFlags, told } from './notes';

/** Goals, competencies and notes of people, for themselves and for those who lead them. */
export const development: Area = {
  flags: noteFlags,
  routes: ({ clock }) => {
    // The stores get functions and not values, so they can ask for the date whenever they need it
    // instead of keeping that of the start.
    const goals = new Goals(() => clock.today());
    const notes = new Notes(() => clock.now());

    const personOf = (request: SignedInRequest): Employee => {
      const employee = employeeOf(request);
      if (!mayLookAfter(request.user, employee)) throw problem(403, 'Only for oneself and one’s team');
      return employee;
    };
    // Searches only the goals of the user's own team, so a goal of another team gives the same 404
    // as an unknown id.
    const teamGoalOf = ({ user, params }: SignedInRequest) => {
      const found = goals.ofTeam(user.eeid).find(({ id }) => id === Number(params['id']));
      if (!found) throw problem(404, 'No such team goal');
      return found;
    };
    const [person, team] = ['/api/v1/talent/employees/:eeid', '/api/v1/talent/team-goals'];

    return [
      onGateway(`GET ${person}/goals`, (request) => pageOf(goals.of(personOf(request)), request.query)),
      onGateway(`GET ${person}/goals/:id`, (request) => goals.find(personOf(request), request.params['id'])),
      onGateway(`GET ${person}/competencies`, (request) => {
        // Called for its 403 alone: the list is the same for everybody, but access still depends
        // on the person in the path.
        personOf(request);
        // This route takes the size as pageSize, while pageOf is handed it as limit.
        const query = new URLSearchParams({
          page: request.query.get('page') ?? '',
          limit: request.query.get('pageSize') ?? '',
        });
        return pageOf(competencies, query);
      }),
      onGateway(`GET ${person}/competencies/:id`, (request) => {
        personOf(request);
        return competencyWith(request.params['id']);
      }),

      onGateway(`GET ${person}/notes`, (request) => {
        // Several types can be given at once, as in type=G,C. Without type or parentId the
        // matching filter lets everything through.
        const [types, parentId] = [request.query.get('type')?.split(','), request.query.get('parentId')];
        const found = notes
          .about(request.user, personOf(request))
          .filter((note) => !types || types.includes(note.type))
          .filter((note) => !parentId || note.parentId === Number(parentId));
        return pageOf(found.map(told), request.query);
      }),
      onGateway(`GET ${person}/notes/:id`, (request) =>
        told(notes.find(request.user, personOf(request), request.params['id'], request.query.get('type'))),
      ),
      onGateway(`POST ${person}/notes`, (request) => {
        const employee = personOf(request);
        // The fallback keeps a request without a body from failing at the destructuring.
        const { type, parentId } = (request.body ?? {}) as { type?: string; parentId?: string };
        // The results are not used. These lookups run before create so that a failed one, such as
        // the 404 for an unknown competency, leaves no note behind.
        if (type === 'G') goals.find(employee, parentId);
        if (type === 'C') competencyWith(parentId);
        const note = notes.create(request.user, employee, request.body);
        // Compared with null and not by truthiness, so that 0 percent also reaches the goal.
        if (note.parentId !== null && note.percentComplete !== null) {
          goals.setProgress(employee, note.parentId, note.percentComplete);
        }
        return told(note);
      }),
      onGateway(`PUT ${person}/notes/:id`, (request) =>
        told(notes.update(request.user, personOf(request), request.params['id'], request.body)),
      ),
      onGateway(`DELETE ${person}/notes/:id`, (request) =>
        notes.delete(request.user, personOf(request), request.params['id'], request.query.get('type')),
      ),

      onGateway(`GET ${team}`, ({ user, query }) => pageOf(goals.ofTeam(user.eeid), query)),
      onGateway(`GET ${team}/:id`, teamGoalOf),
      onGateway(`GET ${team}/:id/assignees`, (request) => {
        teamGoalOf(request);
        // A request without orderBy is refused as well.
        if (request.query.get('orderBy') !== 'name') throw problem(400, 'Assignees are ordered by name');
        return pageOf(goals.assignees(request.user.eeid), request.query);
      }),
      onGateway(`GET ${team}/:id/notes`, (request) => {
        const { id } = teamGoalOf(request);
        // Collects the notes about each report as far as about hands them to this user, keeps
        // those on this goal, and puts the newest first across the whole team. Sorting has to come
        // after flatMap, which would otherwise leave them grouped by person.
        const found = reportsOf(request.user.eeid)
          .flatMap((employee) => notes.about(request.user, employee))
          .filter(({ type, parentId }) => type === 'G' && parentId === id)
          .sort((a, b) => b.createDate.localeCompare(a.createDate));
        return pageOf(found.map(told), request.query);
      }),
    ];
  },
};
