/*
 * Serves a questionnaire after an emergency to a fixed set of employees, each for themselves only.
 * The pages say what to ask and which consents are still due, consent is recorded separately, and
 * the answers are checked before they close the form. Who still has an open form and who has
 * consented is kept in two sets that the routes share. Answers from somebody who needs consent are
 * therefore refused until the consent route has been called.
 */
import { problem } from '../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../frame/area';
import { isRecord } from '../frame/shape';
import { employeeOf } from '../people/people';

const option = (value: string, text: string) => ({ value, text });

/** A storm: the company asks how everybody is. Who has symptoms is asked more. */
const pages = [
  {
    text: 'Your situation',
    questions: [
      {
        id: 'situation',
        choiceType: 'SINGLE',
        text: 'How are you after the storm?',
        options: [option('SAFE', 'I’m safe'), option('HELP', 'I need help'), option('ILL', 'I’m hurt or ill')],
      },
      {
        id: 'since',
        choiceType: 'DATE',
        text: 'Since when?',
        askedAfter: { questionId: 'situation', answers: ['ILL'] },
      },
      {
        id: 'place',
        choiceType: 'SINGLE_SELECT',
        text: 'Where are you?',
        options: [option('HOME', 'At home'), option('WORK', 'At work'), option('ELSEWHERE', 'Elsewhere')],
      },
    ],
  },
  {
    text: 'What you need',
    questions: [
      {
        id: 'needs',
        choiceType: 'MULTI',
        text: 'What is missing?',
        optional: true,
        options: [option('POWER', 'Power'), option('WATER', 'Water'), option('TRANSPORT', 'A way to work')],
      },
      { id: 'more', choiceType: 'FREE_TEXT', text: 'What else should we know?', optional: true },
    ],
  },
];
/**
 * Goes out with the pages and must come back unchanged with the answers. It is compared as JSON
 * text, so the order of the keys counts too.
 */
const matchingChecks = [{ eventId: 'E7', checkId: 'PERSONAL_IMPACT' }];
/**
 * The consent route insists on the id health by name; changing required here does not change that
 * check.
 */
const consents = [
  { id: 'health', required: true, text: 'We keep your answers about your health for 30 days. Only HR can read them.' },
  { id: 'news', required: false, text: 'We may write to you about this event.' },
];

/**
 * Doubles as the list of valid situations: an answer without an entry here is refused. A new
 * option in the question needs a reply as well.
 */
const replies: Readonly<Record<string, string>> = {
  SAFE: 'GLAD_SAFE',
  HELP: 'EMPLOYER_WILL_CONTACT',
  ILL: 'CONTACT_SUPERVISOR',
};

/** Who is asked: Tomás at once, Chloé only with her consent. Her company answers in its own words. */
const asked = ['100318', '200087'];
const needsConsent = (eeid: string): boolean => eeid === '200087';

/**
 * Turns the body into question id and chosen values. Malformed entries are skipped without an
 * error, values become strings, and if a question comes twice the last one counts. A body without
 * a list gives an empty map, which the completeness check then refuses.
 */
const answersOf = (body: unknown): Map<string, readonly string[]> => {
  const given = isRecord(body) && Array.isArray(body['answers']) ? (body['answers'] as unknown[]) : [];
  return new Map(
    given.flatMap((one) =>
      isRecord(one) && Array.isArray(one['answers'])
        ? [[String(one['questionId']), one['answers'].map(String)] as const]
        : [],
    ),
  );
};

export const checkIns: Area = {
  flags: ({ eeid }) => ({ CORE_WORKFORCE_CONTINUITY: asked.includes(eeid) }),
  routes: ({ clock }) => {
    // Created once per call of routes and shared by the handlers below, so a form that is answered
    // stays closed as long as these routes live.
    const open = new Set(asked);
    const agreed = new Set<string>();
    // Stricter than finding the employee: even a person who can be found is refused unless it is
    // the signed-in user.
    const own = (request: SignedInRequest): string => {
      const { eeid } = employeeOf(request);
      if (eeid !== request.user.eeid) throw problem(403, 'Only for oneself');
      return eeid;
    };
    const path = '/api/v1/workforce-continuity/employees/:eeid';
    return [
      onGateway(`GET ${path}/forms`, (request) => ({ forms: open.has(own(request)) ? ['F1'] : [] })),
      onGateway(`GET ${path}/pages`, (request) => {
        const eeid = own(request);
        // Once the form is answered, this is an empty result and not an error.
        if (!open.has(eeid)) return { pages: [], consents: [], matchingChecks: [] };
        return { pages, consents: needsConsent(eeid) && !agreed.has(eeid) ? consents : [], matchingChecks };
      }),
      onGateway(`POST ${path}/consent`, (request) => {
        const { body } = request;
        const given = isRecord(body) && Array.isArray(body['consents']) ? body['consents'] : [];
        // Only the required consent is looked for; any others in the list are accepted but not
        // stored.
        if (!given.includes('health')) throw problem(400, 'The required consent is missing');
        agreed.add(own(request));
      }),
      onGateway(`POST ${path}/answers`, (request) => {
        const eeid = own(request);
        const { body } = request;
        if (!open.has(eeid)) throw problem(409, 'No check-in is open');
        if (needsConsent(eeid) && !agreed.has(eeid)) throw problem(403, 'Not without consent');
        if (!isRecord(body) || JSON.stringify(body['matchingChecks']) !== JSON.stringify(matchingChecks)) {
          throw problem(400, 'These answers belong to no check');
        }
        const answers = answersOf(body);
        const [situation = ''] = answers.get('situation') ?? [];
        // The date must be there exactly when it was asked for: ILL without since fails, and so
        // does SAFE with since. The place is needed in each case, while needs and more may be
        // missing.
        const isComplete = replies[situation] && answers.has('place') && answers.has('since') === (situation === 'ILL');
        if (!isComplete) throw problem(400, 'Answers are missing, or nobody asked for them');
        // Closed only after all checks have passed, so refused answers can be corrected and sent
        // again. A second successful sending is not possible: it meets the 409 above.
        open.delete(eeid);
        return {
          type: replies[situation],
          completedTimestamp: clock.now().toISOString(),
          customReplyMessage: needsConsent(eeid) ? 'merci, we will write to you within a day.' : null,
        };
      }),
    ];
  },
};
