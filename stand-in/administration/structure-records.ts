import { problem } from '../frame/answer';
import type { SignedInRequest } from '../frame/area';
import { isRecord, type Shape, wrongWith } from '../frame/shape';
import { findOrgType, type Locale, localeOf } from './org-units';
import { statuses, type Structure, type StructureTexts } from './structure-book';
import type { StructureTenant } from './structure-tenants';

export const NAME_EXISTS = 'https://errors.orvo.example/error.structures.name-exists';

const textsShape: Shape = { title: 'string', description: 'string', 'localeCode?': 'string', 'language?': 'string' };

export const ruleOf = (request: SignedInRequest) => (typeId: string, order: number) => {
  const found = findOrgType(typeId)!;
  const title = found.titles[localeOf(request)];
  return {
    order,
    orgTypeId: typeId,
    orgTypeCode: found.orgTypeCode,
    orgTypeTitle: title,
    translation: { title },
  };
};
export const recordOf = (
  request: SignedInRequest,
  features: StructureTenant['features'],
  structure: Structure,
  status = structure.status,
) => {
  const { texts, rules, id, updatedOn, effectiveStartDate } = structure;
  const shown = texts.find(({ localeCode }) => localeCode === localeOf(request)) ?? texts[0];
  const isLocalised = features.includes('LOCALISATION_ENABLED');
  return {
    id,
    tenantId: request.tenant.id,
    title: shown?.title,
    description: shown?.description,
    status,
    effectiveStartDate,
    updatedOn,
    language: localeOf(request),
    isPrimary: status === statuses.published,
    orgTypeRules: rules.map(ruleOf(request)),
    ...(isLocalised && request.query.get('translations') === 'true' && { translations: texts }),
  };
};

export const readRules = (rules: unknown): readonly string[] => {
  const ids = (Array.isArray(rules) ? rules : []).map((rule: unknown, at) => {
    if (!isRecord(rule) || rule['order'] !== at) throw problem(400, 'orgTypeRules has to count its rules from 0');
    return String(rule['orgTypeId']);
  });
  if (!ids.length || ids.some((id) => !findOrgType(id))) throw problem(400, 'orgTypeRules names no known types');
  return ids;
};
export const readTexts = (
  { features, book }: StructureTenant,
  given: unknown,
  own?: string,
): readonly StructureTexts[] => {
  const entries = Array.isArray(given) ? (given as unknown[]) : [];
  const wrong = entries.map((entry) => wrongWith(entry, textsShape)).find(Boolean);
  if (!entries.length || wrong) throw problem(400, wrong ?? 'translations is empty');
  const texts = entries as readonly { title: string; description: string; localeCode?: Locale; language?: string }[];
  const isLocalised = features.includes('LOCALISATION_ENABLED');
  if (texts.some(({ localeCode, language }) => (isLocalised ? !localeCode : language !== 'En'))) {
    throw problem(400, 'Each text needs its locale where names are localised, else "language" En');
  }
  const names = texts.map(({ title }) => title.trim().toLowerCase()).filter(Boolean);
  if (!names.length) throw problem(400, 'A structure needs a name');
  const isTaken = book
    .all()
    .some((other) => other.id !== own && other.texts.some(({ title }) => names.includes(title.trim().toLowerCase())));
  if (isTaken) throw problem(400, 'Another structure has this name', { type: NAME_EXISTS });
  return texts.map(({ title, description, localeCode = 'en-US' }) => ({ title, description, localeCode }));
};
