import { problem } from '../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../frame/area';
import { jsonIn, partsOf } from '../frame/multipart';
import { leads } from '../workforce';
import { decideChange } from './changes';
import { employeeOf, mayLookAfter } from './people';

interface Document {
  readonly id: string;
  readonly title: string;
  readonly category: string;
  readonly expirationDate: string | null;
  readonly notes: string;
  readonly isViewableByEmployee: boolean;
}

/** One without a description, as a company may leave it. The company in the United Kingdom has none at all. */
const categories = [
  { code: 'CERT', description: 'Certificate' },
  { code: 'CONTR', description: 'Contract' },
  { code: 'MED', description: 'Medical note' },
  { code: 'I-9', description: '' },
];
const LIMIT = 5 * 1024 * 1024;

const firstDocuments = (): Record<string, Document[]> => ({
  '100245': [
    {
      id: 'D1',
      title: 'Employment agreement',
      category: 'CONTR',
      expirationDate: null,
      notes: '',
      isViewableByEmployee: true,
    },
  ],
  '100311': [
    {
      id: 'D1',
      title: 'Lean planning, level 2',
      category: 'CERT',
      expirationDate: null,
      notes: '',
      isViewableByEmployee: true,
    },
    {
      id: 'D2',
      title: 'Interview notes',
      category: 'CONTR',
      expirationDate: null,
      notes: '',
      isViewableByEmployee: false,
    },
  ],
});

/** The papers in somebody's record. */
export const documents: Area = {
  flags: () => ({
    CORE_DOCUMENT_UPLOAD: true,
    CORE_DOCUMENT_UPLOAD_ADM_MSS: true,
    CORE_MYSELF_DOCUMENT_UPLOAD_CREATE: true,
  }),
  flagsFor: (user, { eeid }) => ({ CORE_TEAM_DOCUMENT_UPLOAD_CREATE: leads(user.eeid, eeid) }),
  routes: (world) => {
    const all = firstDocuments();
    let added = 0;
    const asked = (request: SignedInRequest) => {
      const employee = employeeOf(request);
      if (!mayLookAfter(request.user, employee)) throw problem(403, 'Only for oneself and one’s team');
      return employee;
    };
    const path = '/api/v1/employees/:eeid';
    return [
      onGateway(`GET ${path}/document-categories`, (request) => (asked(request).coids[0] === 'C3' ? [] : categories)),
      onGateway(`GET ${path}/documents`, (request) => {
        const { eeid } = asked(request);
        return (all[eeid] ?? [])
          .filter(({ isViewableByEmployee }) => eeid !== request.user.eeid || isViewableByEmployee)
          .map(({ category, ...rest }) => ({ ...rest, category: categories.find(({ code }) => code === category) }));
      }),
      onGateway(`POST ${path}/documents`, (request) => {
        const [{ eeid, coid }, parts] = [asked(request), partsOf(request)];
        const names = Object.keys(parts).join();
        if (names !== 'file,employeeDocumentInfo,approvers') throw problem(400, `The form holds ${names}`);
        const info = jsonIn(parts, 'employeeDocumentInfo') as Partial<Document> & { documentCategory?: string };
        const { title = '', documentCategory = '', notes = '', expirationDate = null } = info;
        const { file } = parts;
        if (file?.type !== 'image/jpeg' || file.content.length > LIMIT) throw problem(400, 'The file is no small JPEG');
        if (!categories.some(({ code }) => code === documentCategory)) throw problem(400, 'No such category');
        if (!title || title.length > 50 || notes.length > 4000) throw problem(400, 'The title or the notes');
        const { isViewableByEmployee = false } = info;
        const document = { id: `D-new-${++added}`, title, category: documentCategory, expirationDate, notes };
        const withApprovers = { ...request, body: { approvers: jsonIn(parts, 'approvers') } };
        return decideChange(world, withApprovers, {
          ...{ eeid, coid, jobCode: 'EEDocuments', description: `Document “${title}”` },
          apply: () => (all[eeid] ??= []).push({ ...document, isViewableByEmployee }),
        });
      }),
    ];
  },
};
