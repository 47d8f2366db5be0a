import { readFileSync } from 'node:fs';
import { Answer, problem } from '../frame/answer';
import { type Area, onGateway } from '../frame/area';
import type { World } from '../frame/world';
import { taxForms as engineForms } from './form-engine/forms';
import { asking } from './tax-payers';
import { filledIn, sheet } from './tax-sheets';
import { withholdingFormRoutes } from './withholding-forms';
import { yearEndFormRoutes } from './year-end-forms';

const script = (name: string): string => readFileSync(new URL(`./form-engine/${name}`, import.meta.url), 'utf8');
const engineScripts: Readonly<Record<string, string>> = {
  'page-scripting.js': script('page-scripting.js'),
  'ui-toolkit.js': script('ui-toolkit.js'),
  'form-engine.js': `window.formDefinitions = ${JSON.stringify(engineForms)};\n${script('form-engine.js')}`,
};

function routes(world: World) {
  const engine = '/api/v1/form-engine/:tenantId';
  return [
    ...yearEndFormRoutes(world),
    ...withholdingFormRoutes(world),
    {
      service: 'gateway' as const,
      on: `GET ${engine}/public/:file`,
      // a frame loads them, and a script carries no token
      open: true as const,
      answer: ({ params }: { readonly params: Readonly<Record<string, string>> }) => {
        const found = engineScripts[params['file'] ?? ''];
        if (found === undefined) throw problem(404, 'No such script');
        return new Answer(200, { 'content-type': 'text/javascript; charset=utf-8' }, found);
      },
    },
    onGateway(`GET ${engine}/getFormPdfTemplate/*`, (request) => {
      const form = engineForms.find(({ formPath }) => request.path.endsWith(`/getFormPdfTemplate/${formPath}`));
      if (!form || request.params['tenantId'] !== request.tenant.id) throw problem(404, 'No such form');
      return sheet(
        form.formName,
        ['To read, not to fill in'],
        form.questions.map(({ label }) => [label, '']),
      );
    }),
    onGateway(`POST ${engine}/getFormPdf/*`, (request) => {
      const form = engineForms.find(({ formPath }) => request.path.endsWith(`/getFormPdf/${formPath}`));
      if (!form || request.params['tenantId'] !== request.tenant.id) throw problem(404, 'No such form');
      return filledIn(form, asking(request), (request.body ?? {}) as Readonly<Record<string, unknown>>);
    }),
  ];
}

/** Year-end forms from what the payroll has paid, and the forms by which it withholds. */
export const taxForms: Area = {
  flags: () => ({
    CORE_MYSELF_TAX_FORMS_VIEW: true,
    CORE_MYSELF_TAX_FORMS_CREATE: true,
    CORE_MYSELF_FILING_FORMS_VIEW: true,
    CORE_MYSELF_WITHHOLDING_FORMS_VIEW: true,
    CORE_MYSELF_WITHHOLDING_FORMS_CREATE: true,
  }),
  routes,
};
