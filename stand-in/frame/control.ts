import { createServer, type Server } from 'node:http';
import { demoUsers, findUser, PASSWORD } from '../demo-users';
import { badCodes, tenants } from '../tenants';
import { Answer, html, json } from './answer';
import { controlPage } from './control-page';
import { type Frame, parseBody, readBody } from './service';
import { changeSettings } from './settings';
import { isRecord, type Shape, wrongWith } from './shape';

const accounts = ({ world }: Frame) => ({
  app: world.addresses.app,
  control: world.addresses.control,
  today: world.clock.today(),
  password: PASSWORD,
  companies: tenants.map(({ accessCode, what }) => ({ accessCode, what })),
  badCodes: badCodes.map(({ code, what }) => ({ accessCode: code, what })),
  users: demoUsers.map(({ username, can }) => ({ username, password: PASSWORD, can })),
});
export type Accounts = ReturnType<typeof accounts>;

const revocation: Shape = {
  user: (value) => typeof value === 'string' && !!findUser(value),
  'tokens?': (value) => value === 'refresh' || value === 'access',
};
const clockChange: Shape = { advanceMs: (value) => Number.isSafeInteger(value) };

const outcome = (wrong: string | undefined): Answer => (wrong ? json({ error: wrong }, 400) : new Answer(204));

function control(request: string, query: URLSearchParams, body: unknown, frame: Frame, reset: () => void): Answer {
  const { world, journal, faults } = frame;
  switch (request) {
    case 'GET /':
      return html(controlPage(accounts(frame), journal.since(0), faults.list()));
    case 'GET /accounts':
      return json(accounts(frame));
    case 'GET /journal':
      return json(journal.since(Number(query.get('since') ?? 0)));
    case 'DELETE /journal':
      journal.clear();
      return outcome(undefined);
    case 'GET /faults':
      return json(faults.list());
    case 'POST /faults':
      return outcome(faults.add(body));
    case 'DELETE /faults':
      faults.clear();
      return outcome(undefined);
    case 'GET /settings':
      return json(world.settings);
    case 'POST /settings':
      return outcome(changeSettings(world.settings, body));
    case 'POST /clock': {
      const wrong = wrongWith(body, clockChange);
      if (!wrong && isRecord(body)) world.clock.advance(Number(body['advanceMs']));
      return outcome(wrong);
    }
    case 'POST /revoke': {
      const wrong = wrongWith(body, revocation);
      if (!wrong && isRecord(body))
        world.sessions.revoke(String(body['user']), body['tokens'] === 'access' ? 'access' : 'refresh');
      return outcome(wrong);
    }
    case 'POST /reset':
      reset();
      return outcome(undefined);
    default:
      return json({ error: `${request} is unknown here.` }, 404);
  }
}

/** The port for people and tests. */
export const controlServer = (frame: Frame, reset: () => void): Server =>
  createServer(async (incoming, outgoing) => {
    const { pathname, searchParams } = new URL(`http://stand-in${incoming.url}`);
    let answer: Answer;
    try {
      const body = parseBody(await readBody(incoming));
      answer = control(`${incoming.method} ${pathname}`, searchParams, body, frame, reset);
    } catch (error) {
      answer = json({ error: String(error) }, 500);
    }
    // a button of the page leads back to the page
    if (answer.status === 204 && incoming.headers.accept?.includes('text/html'))
      answer = new Answer(303, { location: '/' });
    outgoing.writeHead(answer.status, answer.headers).end(answer.body);
  });
