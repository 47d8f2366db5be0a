/*
 * Serves the performance service through a single GraphQL route. Each request first passes the
 * header and body checks, then graphql runs the query against the schema, with an object of
 * functions made for the signed-in user as its root. Those functions translate arguments and pass
 * the work on to the meetings, action items and feedback, which are created once with the routes
 * and so carry their state from one request to the next.
 */
import { graphql } from 'graphql';
import { randomUUID } from 'node:crypto';
import { problem } from '../frame/answer';
import type { Area, SignedInRequest } from '../frame/area';
import { isRecord } from '../frame/shape';
import { findEmployee } from '../workforce';
import { ActionItems } from './action-items';
import { Meetings, pageInfo } from './check-in-meetings';
import { FeedbackRounds } from './feedback';
import {
  BUSINESS_ID,
  employeeWithId,
  findPeople,
  performanceId,
  performancePerson,
  permissionsOf,
} from './performance-people';
import { performanceSchema } from './performance-schema';

/** Whose company uses check-ins. */
const users = ['100245', '100112', '100311', '100318', '200087'];

/**
 * A value of type never fits any parameter, so arguments can be passed on without casts. The real
 * check of their types is done by the schema before a function here is called.
 */
type Args = Readonly<Record<string, never>>;
const known = (eeid: string, coid?: string) => {
  const employee = findEmployee(eeid, coid);
  return employee ? performancePerson(employee) : null;
};

/** The performance service: check-ins, action items, feedback, and who people are there. */
export const performance: Area = {
  flags: ({ eeid }) => ({ PERFORMANCE_CHECKINS: users.includes(eeid) }),
  routes: ({ clock }) => {
    const [meetings, items, feedback] = [new Meetings(clock), new ActionItems(clock), new FeedbackRounds(clock)];

    // Graphql calls the function whose name equals the root field and hands it the arguments as
    // one object, so these names must match the schema. The user's id is bound here and isn't
    // taken from the query.
    const answersFor = (eeid: string) => {
      const me = performanceId(eeid);
      return {
        currentUser: () => known(eeid),
        userByEeidAndCoid: (args: Args) => known(args['eeid']!, args['coid']),
        performancePersonById: ({ id }: Args) => known(employeeWithId(id!)?.eeid ?? ''),
        searchPerformancePersons: ({
          query,
          feature,
          page = 0,
          size = 20,
        }: Args & { page?: number; size?: number }) => {
          // Pages count from 0: page 1 of size 20 is slice(20, 40). The page info gets the length
          // before the cut, so it describes all matches.
          const found = findPeople(query!, feature!).map(performancePerson);
          return { people: found.slice(page * size, (page + 1) * size), page: pageInfo(found.length, page, size) };
        },
        // Each id asked for gets an entry, and an unknown one has an empty list of permissions.
        permissionsByUserIds: ({ userUuids }: { userUuids: string[] }) => ({
          permissionsList: userUuids.map((id) => ({ id, permissions: permissionsOf(id) })),
        }),
        getTenantConfig: ({ id }: Args) => {
          // An error thrown in one of these functions doesn't reject the request: graphql lists it
          // under errors and sets the field to null.
          if (id !== BUSINESS_ID) throw new Error('No such company');
          return {
            continuousPerformanceConfig: { continuousPerformanceEnabled: true },
            toxicWordsConfig: { warnEnabled: true, blockEnabled: true },
          };
        },
        ...feedback.answersFor(eeid),

        checkIn: ({ id }: Args) => meetings.find(me, id!),
        checkIns: ({ participant, page, size }: Args) => meetings.with(me, participant, page, size),
        myCheckIns: ({ viewType }: Args) => meetings.nearest(me, viewType!),
        getCheckinLock: ({ checkinId }: Args) => meetings.lockOf(me, checkinId!),
        createCheckInV2: (change: Parameters<Meetings['create']>[1]) => meetings.create(me, change),
        // The id and the time are split off so that the change holds just the fields to be
        // written.
        updateCheckInV2: ({ id, updatedAtOrBefore, ...change }: Args & Parameters<Meetings['update']>[2]) =>
          meetings.update(me, id!, change, updatedAtOrBefore!),
        deleteCheckIn: ({ id }: Args) => meetings.delete(me, id!),
        updateCheckinLock: ({ checkinId }: Args) => meetings.lock(me, checkinId!),
        deleteCheckinLock: ({ checkinId }: Args) => meetings.unlock(me, checkinId!),
        checkInsEmail: ({ id, subjectId }: Args) => {
          // The check comes before the answer, so somebody who isn't a participant gets an error
          // and no message id.
          if (!meetings.find(me, id!).participants.includes(subjectId!)) throw new Error('Only to who was there');
          return { messageId: randomUUID() };
        },

        actionItems: (filter: Parameters<ActionItems['list']>[1]) => items.list(me, filter),
        createActionItem: (change: Parameters<ActionItems['create']>[1]) => items.create(me, change),
        updateActionItem: ({ id, ...change }: { id: string } & Parameters<ActionItems['create']>[1]) =>
          items.update(me, id, change),
        // The argument is called delete in the schema, a reserved word that can't name a variable,
        // hence the renaming.
        deleteActionItem: ({ id, delete: isDeleted }: { id: string; delete: boolean }) =>
          items.delete(me, id, isDeleted),
      };
    };

    return [
      {
        service: 'performance',
        on: 'POST /graphql',
        answer: ({ body, headers, session, user }: SignedInRequest) => {
          if (headers['x-application'] !== 'PERF') throw problem(400, 'X-Application is missing');
          if (headers['x-tenant'] !== session.tenant.id) throw problem(400, 'X-Tenant is another company');
          // A body that isn't an object becomes an empty one, so it ends in the 400 for the
          // missing query instead of failing on the destructuring.
          const { query, operationName, variables } = isRecord(body) ? body : {};
          if (typeof query !== 'string') throw problem(400, 'The query is missing');
          // A query that doesn't parse or doesn't fit the schema also resolves to an answer with
          // errors, unlike the problems thrown above.
          return graphql({
            schema: performanceSchema,
            source: query,
            operationName: operationName as string,
            variableValues: variables as Record<string, unknown>,
            rootValue: answersFor(user.eeid),
          });
        },
      },
    ];
  },
};
