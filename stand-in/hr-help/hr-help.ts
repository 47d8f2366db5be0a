/*
 * Answers the routes of an HR help desk from memory: a knowledge base, the forms for asking, and
 * the requests, comments and drafts that employees write. A call of hrHelp.routes builds one set
 * of files and one desk, and the route lists share them. Handlers for personal things first narrow
 * the desk's lists to the caller's own, then pick an item by id and read the body against its
 * form. Refusals are thrown, so the checks stand before the change that they guard. Lists leave
 * through nextPage, with a told function where an item holds more than a list should show.
 */
import { Answer, html, json } from '../frame/answer';
import type { Area, GuardedRoute, Route, SignedInRequest } from '../frame/area';
import { page } from '../frame/page';
import { isRecord } from '../frame/shape';
import { type Answers, filledIn, requireAnswers, takeAnswers } from './answers';
import { articlesFor } from './articles';
import { categories } from './categories';
import { nextPage } from './cursor';
import { valuesOfLevel, workPlaces } from './datasets';
import { drawn, Files, printed } from './files';
import { formsFor, type RequestForm } from './forms';
import { plainRefusal, refusal } from './refusal';
import { type Draft, HelpDesk, type HelpRequest, personOf, type Status, statuses } from './requests';

const BASE = '/api/v2/employee';
/** Works without HR help. */
const PLANT_MANAGER = '100112';

/**
 * Completes a short route: 'GET requests/:id' splits at its space and becomes 'GET
 * /api/v2/employee/requests/:id'. What follows a second space would be dropped.
 */
const on = (what: string, answer: GuardedRoute['answer']): GuardedRoute => {
  const [method, path = ''] = what.split(' ');
  return { service: 'hr-help', on: `${method} ${BASE}/${path}`, answer };
};

/**
 * Throws a 404 instead of returning undefined, so callers use the result unchecked. When the list
 * is already narrowed to one owner, a foreign id gets the same answer as an unknown one.
 */
function found<T extends { readonly id: string }>(all: readonly T[], id: string | undefined): T {
  const one = all.find((candidate) => candidate.id === id);
  if (!one) throw refusal(404, 'There is no such thing, or it isn’t yours');
  return one;
}
const bodyOf = ({ body }: SignedInRequest): Readonly<Record<string, unknown>> => {
  if (!isRecord(body)) throw refusal(400, 'A JSON object is expected');
  return body;
};
const holds = (text: string, part: string | null): boolean => text.toLowerCase().includes((part ?? '').toLowerCase());

/** Related people come only when they are asked for. */
function withPeople(owner: string, { query }: SignedInRequest) {
  // Each name becomes a key for the same person, the owner: embed=a&embed=b gives { a: person, b:
  // person }. Without embed nothing is added to the answer.
  const embed = query.getAll('embed');
  return Object.fromEntries(embed.map((name) => [name, personOf(owner)]));
}
/**
 * Takes the request first and the item second, so that the inner function fits as told for
 * nextPage and also serves a single item.
 */
const toldRequest = (request: SignedInRequest) => (one: HelpRequest) => {
  const { comments: _, values: __, owner, ...told } = one;
  return { ...told, ...withPeople(owner, request) };
};
const toldDraft = (request: SignedInRequest) => (one: Draft) => {
  const { values: _, owner, ...told } = one;
  return { ...told, ...withPeople(owner, request) };
};

function knowledgeBase(articles: ReturnType<typeof articlesFor>): readonly Route[] {
  return [
    on('GET client/settings', () => ({ default_language: 'en-US' })),
    on('GET knowledge-base-categories', (request) => nextPage(categories, request)),
    on('GET knowledge-base-categories/:id', ({ params }) => found(categories, params['id'])),
    on('GET knowledge-base-articles', (request) => {
      const wanted = request.query.getAll('categoriesIds');
      const text = request.query.get('searchText');
      // Several categoriesIds widen the result: an article fits when it is in at least one of
      // them, or when none is given. The search needs the bodies, so they are removed only
      // afterwards, from copies.
      const fitting = articles.filter(
        ({ categories_ids, versions }) =>
          (wanted.length === 0 || wanted.some((id) => categories_ids.includes(id))) &&
          (!text || versions.some(({ title, body }) => holds(title, text) || holds(body, text))),
      );
      // the texts themselves come with the article
      return nextPage(fitting, request, {
        told: ({ versions, ...article }) => ({ ...article, versions: versions.map(({ body: _, ...head }) => head) }),
      });
    }),
    on('GET knowledge-base-articles/:id', ({ params }) => found(articles, params['id'])),
    on('GET knowledge-base-files/:name', ({ params: { name = '' } }) => {
      if (name === 'pay-calendar.svg') return drawn('Pay calendar');
      if (name === 'pay-calendar.pdf') return printed(name, 'Pay calendar');
      throw refusal(404, 'No such file');
    }),
    { service: 'public-site', on: 'GET /pictures/:name', open: true, answer: () => drawn('Plant', '#8a4f5c') },
    {
      service: 'public-site',
      on: 'GET /vimeo/:name',
      open: true,
      answer: () => html(page({ title: 'Video', style: '', body: '<p>A video plays here.</p>' })),
    },
  ];
}

function forms(all: readonly RequestForm[]): readonly Route[] {
  const listed = ({ id, name, is_default, category }: RequestForm) => ({ id, name, is_default, category });
  return [
    on('GET request-forms', (request) => {
      const { query } = request;
      if (query.has('searchText') && !query.get('languageCode')) throw refusal(400, 'languageCode is missing');
      // Where the query lacks a filter, the form's own value takes its place and the comparison
      // holds. is_default is compared as text, so isDefault=true lets through the forms where it
      // is true.
      const fitting = all.filter(
        ({ category, is_default, name }) =>
          category === (query.get('categoryId') ?? category) &&
          String(is_default) === (query.get('isDefault') ?? String(is_default)) &&
          holds(name, query.get('searchText')),
      );
      return nextPage(fitting, request, { cursorName: 'nextCursor', told: listed });
    }),
    on('GET request-forms/:id', ({ params }) => {
      const { category: _, ...form } = found(all, params['id']);
      return form;
    }),
    on('GET knowledge-base-datasets/:id', ({ params }) => found([workPlaces], params['id'])),
    on('GET knowledge-base-datasets/:id/values', (request) => {
      // Called only for its 404: workPlaces is the one dataset, and the values below belong to it.
      found([workPlaces], request.params['id']);
      const values = valuesOfLevel(request.query.get('dimensionId') ?? workPlaces.levels[0]!.id);
      if (!values) throw refusal(404, 'No such level');
      return nextPage(values, request);
    }),
  ];
}

/** Everything that the employee has written. Each sees only what is their own. */
function requests(desk: HelpDesk, files: Files, all: readonly RequestForm[]): readonly Route[] {
  // Returns the desk's own objects, not copies. The handlers depend on that: they change a request
  // in place and look a draft up by reference.
  const own = <T extends { readonly owner: string }>(things: readonly T[], { user }: SignedInRequest): readonly T[] =>
    things.filter(({ owner }) => owner === user.eeid);
  const requestOf = (request: SignedInRequest) => found(own(desk.requests, request), request.params['id']);
  const draftOf = (request: SignedInRequest) => found(own(desk.drafts, request), request.params['draftId']);
  const nothing: Answers = { values: {}, attachments: [] };
  // Reads a body for new and changed requests and drafts alike. An unknown form or a wrong origin
  // throws before any answer is taken. A change passes the stored item as before, a new one starts
  // from nothing, and files are looked up for the signed-in user.
  const answersIn = (request: SignedInRequest, before: Answers = nothing) => {
    const body = bodyOf(request);
    const form = found(all, String(body['form_id']));
    if (body['origin'] !== 'MOBILE_APP') throw refusal(400, 'origin is missing');
    return { body, form, answers: takeAnswers(form, body, before, files.of(request.user.eeid)) };
  };
  /** The one that was chosen, else the form's own. */
  const categoryIn = ({ category_id }: Readonly<Record<string, unknown>>, { category }: RequestForm): string => {
    const wanted = category_id ?? category;
    const known = categories.find(({ slug }) => slug === wanted);
    if (!known) throw refusal(422, 'There is no such category');
    return known.slug;
  };
  const subjectOf = ({ values }: Answers): string => String(values['subject']?.[0] ?? '');
  // Puts a new object at the front, which keeps the drafts of a person ordered by updated_at,
  // latest first. before must be the very object in desk.drafts: for a copy indexOf gives -1, and
  // splice would then remove the last draft.
  const replaceDraft = (before: Draft, changes: Partial<Draft>): Draft => {
    const draft = { ...before, ...changes, updated_at: desk.now() };
    desk.drafts.splice(desk.drafts.indexOf(before), 1);
    desk.drafts.unshift(draft);
    return draft;
  };

  return [
    on('POST upload', files.upload),
    on('GET requests', (request) => {
      const wanted = request.query.getAll('status');
      const unknown = wanted.find((status) => !statuses.includes(status as Status));
      if (unknown !== undefined || wanted.length === 0) throw refusal(400, `status can’t be ${unknown}`);
      const fitting = own(desk.requests, request).filter(({ status }) => wanted.includes(status));
      return nextPage(fitting, request, { told: toldRequest(request) });
    }),
    on('POST requests', (request) => {
      const { body, form, answers } = answersIn(request);
      // draft_id may be absent, but a given one must name a draft of this user, and is checked
      // before anything is stored.
      const draft =
        body['draft_id'] === undefined ? undefined : found(own(desk.drafts, request), `${body['draft_id']}`);
      categoryIn(body, form);
      requireAnswers(form, answers);
      // Taken after the last check and before the unshift, because it comes from the length of the
      // list: with 43 requests stored it is 1044, and the id becomes req-1044.
      const request_number = desk.nextNumber();
      const created: HelpRequest = {
        ...{ ...answers, id: `req-${request_number}`, owner: request.user.eeid, form_id: form.id, request_number },
        ...{ name: subjectOf(answers), status: 'created', read_only: false, comments: [], closed_at: null },
        created_at: desk.now(),
      };
      desk.requests.unshift(created);
      if (draft) desk.drafts.splice(desk.drafts.indexOf(draft), 1);
      const message = `We have your request <b>#${request_number}</b> and answer within two working days.`;
      return json({ id: created.id, request_number, ...(!form.is_default && { message }) }, 201);
    }),
    on('GET requests/:id', (request) => toldRequest(request)(requestOf(request))),
    on('PATCH requests/:id', (request) => {
      const one = requestOf(request);
      const body = bodyOf(request);
      if (one.status === 'archived') throw plainRefusal(409, 'Archived requests stay as they are');
      // A body with status is about reopening alone, and its other fields are ignored. Only closed
      // may become opened, and closed_at is cleared in the same step so that the two agree.
      if ('status' in body) {
        if (body['status'] !== 'opened' || one.status !== 'closed') throw refusal(409, 'Only closed requests reopen');
        Object.assign(one, { status: 'opened', closed_at: null });
        return undefined;
      }
      // Stands below the reopening, since a closed request has to get that far. Its answers can
      // change only in a later call.
      if (one.read_only || one.status === 'closed') throw refusal(403, 'This request can’t be changed any more');
      const { answers } = answersIn(request, one);
      Object.assign(one, answers, { name: subjectOf(answers) });
      return undefined;
    }),
    on('GET requests/:id/form', (request) => {
      const one = requestOf(request);
      return filledIn(found(all, one.form_id), one);
    }),
    on('GET requests/:id/comments', (request) => nextPage(requestOf(request).comments, request)),
    on('POST requests/:id/comments', (request) => {
      const one = requestOf(request);
      const { content, attachment_upload_ids: ids } = bodyOf(request);
      if (one.status === 'archived') throw plainRefusal(409, 'Archived requests take no messages');
      if (typeof content !== 'string' || !content.trim()) throw refusal(422, 'The message is empty');
      if (!Array.isArray(ids)) throw refusal(400, 'attachment_upload_ids is a list');
      // For an id without a file, found searches an empty list and so always throws its 404. One
      // bad id refuses the whole message before it is stored.
      const attachments = ids.map((id) => files.of(request.user.eeid)(String(id)) ?? found([], String(id)));
      const comment = desk.commentBy(personOf(request.user.eeid), content, attachments);
      one.comments.unshift(comment);
      return json(comment, 201);
    }),
    ...['', '/:page'].map((rest) =>
      on(`GET requests/:id/attachments/:file/pages${rest}`, (request) => {
        const { params, query } = request;
        const { file = '', page: wanted } = params;
        const one = requestOf(request);
        const comment = one.comments.find(({ id }) => id === query.get('commentId'));
        const places: Readonly<Record<string, readonly { readonly id: string }[]>> = {
          attachments: one.attachments,
          comments: comment?.attachments ?? [],
          files: Object.values(one.values).flat().filter(isRecord) as unknown as { id: string }[],
        };
        // Called only for its 404: the id has to occur in this request at the place that kind
        // names, and an unknown kind counts as an empty place.
        found(places[query.get('kind') ?? ''] ?? [], file);
        return wanted ? files.page(file, Number(wanted)) : files.countPages(file);
      }),
    ),

    on('GET request-drafts', (request) => {
      // The drafts are kept in this order already, so the parameter is demanded but nothing is
      // sorted.
      if (request.query.get('sort') !== '-updated_at') throw refusal(400, 'sort is missing');
      return nextPage(own(desk.drafts, request), request, { told: toldDraft(request) });
    }),
    on('POST request-drafts', (request) => {
      const { body, form, answers } = answersIn(request);
      const category_id = categoryIn(body, form);
      const draft = { ...answers, id: desk.nextId('draft'), owner: request.user.eeid, form_id: form.id, category_id };
      desk.drafts.unshift({ ...draft, name: subjectOf(answers), updated_at: desk.now() });
      return json({ id: draft.id }, 201);
    }),
    on('GET request-drafts/form/:formId/draft/:draftId', (request) => {
      const draft = draftOf(request);
      if (draft.form_id !== request.params['formId']) throw refusal(404, 'The draft belongs to another form');
      return filledIn(found(all, draft.form_id), draft);
    }),
    on('GET request-drafts/:draftId', (request) => toldDraft(request)(draftOf(request))),
    on('PATCH request-drafts/:draftId', (request) => {
      const before = draftOf(request);
      const { answers } = answersIn(request, before);
      replaceDraft(before, { ...answers, name: subjectOf(answers) });
    }),
    on('DELETE request-drafts/:draftId', (request) => {
      desk.drafts.splice(desk.drafts.indexOf(draftOf(request)), 1);
    }),
    on('DELETE request-drafts/:draftId/files/:file', (request) => {
      const before = draftOf(request);
      const others = (value: unknown): boolean => !isRecord(value) || value['id'] !== request.params['file'];
      const attachments = before.attachments.filter(others);
      const values = Object.fromEntries(
        Object.entries(before.values).map(([slug, given]) => [slug, given.filter(others)]),
      );
      // Filtering keeps the order, so equal JSON means that nothing was removed. Dropping
      // file-priya from a note that holds only this file leaves an empty list and passes; an id
      // that occurs nowhere gives a 404.
      if (JSON.stringify([attachments, values]) === JSON.stringify([before.attachments, before.values]))
        throw refusal(404, 'The draft has no such file');
      replaceDraft(before, { attachments, values });
      return new Answer(204);
    }),
  ];
}

/** The help desk: what it knows, and what people ask it. */
export const hrHelp: Area = {
  flags: ({ eeid }) => ({ HRSD_HR_HELP: eeid !== PLANT_MANAGER }),
  routes: (world) => {
    // The desk puts its first files into the same store that the upload route uses, so the
    // handlers find both. Each call of routes starts with a fresh desk.
    const files = new Files();
    const allForms = formsFor(categories.map(({ slug }) => slug));
    return [
      ...knowledgeBase(articlesFor(world.addresses)),
      ...forms(allForms),
      ...requests(new HelpDesk(world, files), files, allForms),
    ];
  },
};
