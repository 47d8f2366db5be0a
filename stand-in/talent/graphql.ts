import { problem } from '../frame/answer';
import { type Area, onGateway } from '../frame/area';
import { isRecord } from '../frame/shape';
import { findEmployee } from '../workforce';

/** The gateway's GraphQL endpoint. It knows the signed-in user; what areas ask besides is theirs to add. */
export const graphql: Area = {
  routes: () => [
    onGateway('POST /graphql', ({ body, user }) => {
      const { query, operationName } = isRecord(body) ? body : {};
      if (typeof query !== 'string') throw problem(400, 'The query is missing');
      if (!/\bviewer\b/.test(query)) return { errors: [{ message: `Nobody answers ${String(operationName)}.` }] };
      const employee = findEmployee(user.eeid);
      return { data: { viewer: { __typename: 'Employee', eeid: user.eeid, firstName: employee?.firstName } } };
    }),
  ],
};
