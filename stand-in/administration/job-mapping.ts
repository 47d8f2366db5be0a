/*
 * Serves the routes by which a company sets up and edits the pairing of its HR jobs with workforce
 * jobs. A route first checks the right it names, then fetches the company's setup or makes it,
 * then works out its answer. A setup holds the configuration, the integration, the job book and
 * the imports, all in memory. Listings turn jobs from the book into rows with their mappings, then
 * search, sort and cut them into pages; posted bodies pass a shape check before they change
 * anything.
 */
import type { DemoUser } from '../demo-users';
import { Answer, json, problem } from '../frame/answer';
import { type Area, type GuardedRoute, type SignedInRequest, onGateway } from '../frame/area';
import { type Shape, wrongWith } from '../frame/shape';
import type { World } from '../frame/world';
import type { Tenant } from '../tenants';
import { JobBook, type MappedJob, jobTypes } from './job-book';
import { JobImports, TEMPLATE } from './job-imports';
import { zipOf } from './zip';

/**
 * These names serve both as rights and as the flags that the feature flag route reports, together
 * with those of `CHANGE`.
 */
const VIEW = ['isReadyForMVF', 'canViewMapping', 'canViewConfiguration', 'canViewApi'];
const CHANGE = [
  'canEditConfiguration',
  'canEditApi',
  'canGetCredentialsFromKVCM',
  'canOnlyAccessFeatureInDev',
  'canAccessExportMappings',
  'canEditMapping',
];
/**
 * Somebody who isn't in this table has no rights at all, rather than causing an error.
 */
const rightsOf = ({ username }: DemoUser): readonly string[] =>
  ({ 'ruth.castellanos': [...VIEW, ...CHANGE], 'daniel.okafor': VIEW })[username] ?? [];

interface Configuration {
  readonly jobRelationshipValue: 'oneToOne' | 'manyToOne';
  readonly autoMappingValue: 'true' | 'false';
  readonly halvoJobValue: string;
  readonly meridaneJobValue: string;
}
interface Integration {
  readonly tenantId: string;
  readonly gatewayUrl: string;
  readonly isLinked: boolean;
}
/**
 * The cast only satisfies the compiler: `includes` compares strictly, so a value that is no string
 * simply doesn't match.
 */
const oneOf =
  (...values: readonly string[]) =>
  (value: unknown): boolean =>
    values.includes(value as string);
/**
 * The automatic mapping is the text 'true' or 'false'; a boolean in the body doesn't pass.
 */
const configurationShape: Shape = {
  jobRelationshipValue: oneOf('oneToOne', 'manyToOne'),
  autoMappingValue: oneOf('true', 'false'),
  halvoJobValue: oneOf('name'),
  meridaneJobValue: oneOf('fullName', 'name', 'code'),
};
const integrationShape: Shape = { tenantId: 'string', gatewayUrl: 'string', isLinked: (value) => value === true };
const relationshipShape: Shape = {
  primaryJobId: 'string',
  secondaryJobId: 'string',
  // Null stands for a new pairing, a text for the id of the one to be replaced.
  jobRelationshipId: (value) => value === null || typeof value === 'string',
};

/** What one company has set up. */
class JobSetup {
  /**
   * Null until it is posted; the setup check reports that as not complete.
   */
  configuration: Configuration | null = null;
  integration: Integration | null = null;
  readonly book: JobBook;
  readonly imports: JobImports;

  constructor(
    { id, alias }: Tenant,
    readonly gatewayUrl: string,
    { clock }: World,
  ) {
    // The clock is handed over as a function, so the book asks for the day at each use and follows
    // it past midnight.
    this.book = new JobBook(() => clock.today());
    // The mapping rule is a function too, because the configuration may be posted after this
    // point. An import uses the rule in force when its lines are applied, not when the file came.
    this.imports = new JobImports(
      this.book,
      () => this.isManyToOne,
      () => clock.now(),
    );
    // Other companies start without configuration and integration and have to post both. Their
    // book is seeded all the same.
    if (alias !== 'northlake') return;
    this.configuration = {
      jobRelationshipValue: 'oneToOne',
      autoMappingValue: 'false',
      halvoJobValue: 'name',
      meridaneJobValue: 'fullName',
    };
    this.integration = { tenantId: id, gatewayUrl, isLinked: true };
  }

  get isManyToOne(): boolean {
    // Without a configuration the stricter rule holds, one to one.
    return this.configuration?.jobRelationshipValue === 'manyToOne';
  }

  /** A job as the lists show it: with what it is mapped to. */
  toldJob(job: MappedJob, typeId: string) {
    // Status and list come from this one lookup, so they can't disagree.
    const mappedJobs = this.book.mappedTo(job.jobId);
    return {
      ...job,
      jobTypeId: typeId,
      effectiveStartDate: '2020-01-01',
      effectiveEndDate: '3000-01-01',
      statusCode: mappedJobs.length > 0 ? 'MAPPED' : 'NOT_MAPPED',
      mappedJobs,
    };
  }
}

type ToldJob = ReturnType<JobSetup['toldJob']>;
/**
 * The keys are the field names a request may sort by; 'jobId' is dealt with in `sorted`.
 */
const sortedBy: Readonly<Record<string, (job: ToldJob) => string>> = {
  displayValue: ({ displayValue }) => displayValue,
  statusCode: ({ statusCode }) => statusCode,
  // Only the first mapped job counts. Jobs without one have an empty text and come first when
  // sorting upwards.
  mappedJob: ({ mappedJobs }) => mappedJobs[0]?.displayValue ?? '',
};

/** "-statusCode,mappedJob": the most important first, "-" for downwards; "jobId" is the order in which the server keeps them. */
function sorted(jobs: readonly ToldJob[], sort: string): readonly ToldJob[] {
  const orders = sort.split(',').map((part) => {
    const field = part.replace('-', '');
    // Calls every pair equal, so the next field decides, or else the order stays as given, since
    // the sort is stable.
    if (field === 'jobId') return () => 0;
    const valueOf = sortedBy[field];
    if (!valueOf) throw problem(400, `Jobs can't be sorted by ${part}`);
    const sign = part.startsWith('-') ? -1 : 1;
    return (a: ToldJob, b: ToldJob) => sign * valueOf(a).localeCompare(valueOf(b));
  });
  // Sorts a copy, as sorting works in place. The first field that tells two jobs apart decides:
  // with '-statusCode,mappedJob' NOT_MAPPED comes before MAPPED, and jobs of equal status are
  // ordered by their mapped job.
  return [...jobs].sort((a, b) => orders.map((order) => order(a, b)).find((sign) => sign !== 0) ?? 0);
}

/** One page of the jobs that fit the search, with the number of all. */
function answerPage(jobs: readonly ToldJob[], { query }: SignedInRequest): Answer {
  // A missing parameter is refused as well: null becomes 0, which is below 1. So are 'abc' and
  // '1.5'.
  const number = (name: string) => {
    const value = Number(query.get(name));
    if (!Number.isInteger(value) || value < 1) throw problem(400, `${name} must be a whole number from 1 on`);
    return value;
  };
  const [page, size] = [number('page'), number('pageSize')];
  // the text is encoded on its own, before the address is
  const search = decodeURIComponent(query.get('search') ?? '').toLowerCase();
  // Search and sort come before the cut, so the pages follow one order and the count covers all
  // that fit.
  const found = sorted(
    jobs.filter(({ displayValue }) => displayValue.toLowerCase().includes(search)),
    query.get('sort') ?? '',
  );
  // Page 2 of size 10 takes places 10 to 19; a page past the end is an empty list, not an error.
  return json(found.slice((page - 1) * size, page * size), 200, { 'x-total-count': String(found.length) });
}

const file = (type: string, name: string, content: string | Buffer): Answer =>
  new Answer(200, { 'content-type': type, 'content-disposition': `attachment; filename="${name}"` }, content);

/** Which job of the HR product is which of the workforce product. */
export const jobMapping: Area = {
  // One right is enough. This looks at the person's own rights only, not at the settings that
  // `isOn` takes into account.
  flags: (user) => ({ JOB_MAPPING_ADMIN: rightsOf(user).length > 0 }),
  routes: (world) => {
    // One setup for each company id, made at its first request and shared by all its users. It
    // lives as long as these routes do, and changes are written nowhere else here.
    const setups = new Map<string, JobSetup>();
    const setupOf = ({ tenant }: SignedInRequest): JobSetup => {
      const setup = setups.get(tenant.id) ?? new JobSetup(tenant, world.addresses.services.gateway, world);
      setups.set(tenant.id, setup);
      return setup;
    };
    // A setting under the name of the right wins in both directions: false takes the right from
    // somebody who has it, true gives it to everybody. Only without a setting do the person's own
    // rights count.
    const isOn = (user: DemoUser, right: string) => world.settings.flags[right] ?? rightsOf(user).includes(right);
    const on = (
      what: string,
      right: string | null,
      answer: (setup: JobSetup, request: SignedInRequest) => unknown,
    ): GuardedRoute => {
      const [method, path] = what.split(' ');
      return onGateway(`${method} ${path}`, (request) => {
        // Checked before `setupOf`, so a refused request doesn't create a setup. Null as the right
        // lets any user of the route through.
        if (right && !isOn(request.user, right)) throw problem(403, `This needs the right ${right}`);
        return answer(setupOf(request), request);
      });
    };
    // The compiler doesn't tie the type to the shape, so whoever changes one must change the
    // other, or the cast claims fields that were never checked.
    const checked = <T>({ body }: SignedInRequest, shape: Shape): T => {
      const wrong = wrongWith(body, shape);
      if (wrong) throw problem(400, wrong);
      return body as T;
    };
    const typeOf = ({ params }: SignedInRequest) => {
      // '1' gives HALVO and '2' gives QARN. The type is checked before the date, so an unknown
      // type answers 404 even when the date is malformed too.
      const type = jobTypes[params['type'] ?? ''];
      if (!type) throw problem(404, 'No such type of jobs');
      if (!/^\d\d-\d\d-\d{4}$/.test(params['date'] ?? '')) throw problem(400, 'The date is no MM-DD-YYYY');
      return type;
    };
    // Call `typeOf` first: it has then made sure that the type parameter is there, which the
    // exclamation mark relies on.
    const told = (setup: JobSetup, { params }: SignedInRequest, jobs: readonly MappedJob[]) =>
      jobs.map((job) => setup.toldJob(job, params['type']!));

    return [
      on('GET /api/v1/jobsservice/featureflags', null, (_, { user }) =>
        [...VIEW, ...CHANGE].map((name) => ({ name, active: isOn(user, name) })),
      ),
      on('GET /api/v1/check-setup', null, ({ configuration, integration }) => ({
        jobConfigComplete: !!configuration,
        apiConfigComplete: !!integration,
      })),
      on('GET /api/v1/job-configuration', 'canViewConfiguration', ({ configuration }) => ({ configuration })),
      on('POST /api/v1/job-configuration', 'canEditConfiguration', (setup, request) => {
        // The shape comes first, so a malformed body gets 400 even where a configuration exists.
        const configuration = checked<Configuration>(request, configurationShape);
        // A configuration can be posted once only; a company that starts with one always gets 409.
        if (setup.configuration) throw problem(409, 'The company has a configuration already');
        setup.configuration = configuration;
        return json({ configuration }, 201);
      }),

      on('GET /api/v1/job-integration', 'canViewApi', ({ integration }) => integration ?? {}),
      on('POST /api/v1/job-integration', 'canEditApi', (setup, request) => {
        const integration = checked<Integration>(request, integrationShape);
        // A company can link only itself. Unlike the configuration, the integration may be posted
        // again and then replaces the earlier one.
        if (integration.tenantId !== request.tenant.id) throw problem(400, 'This is another company’s id');
        setup.integration = integration;
        return json(integration, 201);
      }),
      on('GET /qgwy/url', 'canViewApi', ({ gatewayUrl }) => ({ baseUrl: gatewayUrl })),
      on('GET /api/v1/service-tenants/kvcm-credentials/exist', 'canViewApi', (_, { tenant }) => ({
        credentialsExist: tenant.alias === 'northlake',
      })),

      on('GET /api/v1/mappedJobs/:type/:date', 'canViewMapping', (setup, request) => {
        const isHalvo = typeOf(request) === 'HALVO';
        const jobs = told(setup, request, isHalvo ? setup.book.halvo : setup.book.qarn);
        const filter = request.query.get('filter');
        // Just one filter exists, for workforce jobs without a mapping. An empty or absent filter
        // gives all jobs.
        if (filter && (isHalvo || filter !== 'mappedJobId(null)'))
          throw problem(400, `Nothing is filtered by ${filter}`);
        return answerPage(filter ? jobs.filter(({ mappedJobs }) => mappedJobs.length === 0) : jobs, request);
      }),
      on('GET /api/v1/jobs/mapping-candidates/:type/:date', 'canEditMapping', (setup, request) => {
        if (typeOf(request) !== 'QARN') throw problem(400, 'Only workforce jobs can be chosen');
        const jobId = request.query.get('jobId') ?? '';
        // Under one to one, a job is free if nothing is mapped to it or only the job being edited
        // is. So the present choice stays in the list, while one taken by another job drops out.
        const isFree = ({ mappedJobs }: ToldJob) => setup.isManyToOne || mappedJobs.every((job) => job.jobId === jobId);
        return answerPage(told(setup, request, setup.book.qarn).filter(isFree), request);
      }),
      on('GET /api/v1/jobs/:id', 'canViewMapping', ({ book }, { params }) => book.detail(params['id']!)),
      on('POST /api/v1/job-relationship', 'canEditMapping', ({ book, isManyToOne }, request) => {
        const { primaryJobId, secondaryJobId, jobRelationshipId } = checked<Record<string, string>>(
          request,
          relationshipShape,
        );
        // The book checks both ids and the mapping rule itself and throws, so 201 is reached only
        // when the pairing has been made.
        book.relate(primaryJobId!, secondaryJobId!, jobRelationshipId ?? null, isManyToOne);
        return json({}, 201);
      }),
      on('POST /api/v1/job-relationship/:id/delete', 'canEditMapping', ({ book }, { params }) => {
        // Needs the id of the relationship, not of a job. Ending the same one twice answers 404
        // the second time.
        book.end(params['id']!);
        return {};
      }),
      on('GET /api/v1/job-mappings/export', 'canAccessExportMappings', ({ book }) =>
        file(
          'text/csv',
          'job-mappings.csv',
          [
            TEMPLATE,
            ...book.halvo.map(({ jobId, displayValue }) =>
              [displayValue, book.mappedTo(jobId)[0]?.displayValue ?? ''].join(','),
            ),
          ].join('\r\n'),
        ),
      ),

      on('GET /api/v1/job-imports/latest', 'canViewMapping', ({ imports }) => json(imports.latest())),
      on('GET /api/v1/job-imports', 'canViewConfiguration', ({ imports }) => imports.history()),
      on('POST /api/v1/job-imports', 'canEditConfiguration', ({ imports }, request) =>
        json(imports.upload(request), 201),
      ),
      on('GET /api/v1/job-imports/template', 'canEditConfiguration', () =>
        file('application/zip', 'job-relationships.zip', zipOf('job-relationships.csv', `${TEMPLATE}\r\n`)),
      ),
      on('GET /api/v1/job-imports/:id/results', 'canViewConfiguration', ({ imports }, { params }) =>
        file('text/csv', 'results.csv', imports.results(params['id']!)),
      ),
      on('POST /api/v1/job-imports/:id/acknowledge', 'canEditConfiguration', ({ imports }, { params }) => ({
        acknowledged: imports.acknowledge(params['id']!).acknowledged,
      })),
    ];
  },
};
