import { Answer, problem } from '../frame/answer';
import type { Area } from '../frame/area';
import { isRecord } from '../frame/shape';

/** A JSON Web Token, wherever it stands in a text. */
const TOKEN = /\beyJ[\w-]+\.[\w-]+\.[\w-]+/;

function record(body: unknown): Record<string, unknown> {
  if (!isRecord(body)) throw problem(400, 'One record as JSON is expected');
  if (TOKEN.test(JSON.stringify(body))) throw problem(400, 'The record holds a token');
  return body;
}

/** Remote logger, analytics and crash reports: they take what comes, and the journal shows it. */
export const reports: Area = {
  routes: () => [
    {
      service: 'logger',
      on: 'POST /bulk/',
      open: true,
      answer: ({ body }) => {
        const entry = record(body);
        const missing = ['msg', 'app', 'version', 'lvl', 'timestamp'].filter((name) => typeof entry[name] !== 'string');
        if (missing.length > 0 || entry['type'] !== 'msg')
          throw problem(400, `No log record: ${missing.join(', ') || 'type'}`);
        return new Answer(202);
      },
    },
    ...(['analytics', 'crashes'] as const).map(
      (service) =>
        ({
          service,
          on: 'POST /*',
          open: true,
          answer: ({ body }: { body: unknown }) => void record(body),
        }) as const,
    ),
  ],
};
