import { DEFAULT_STRINGS, DE_DE, EN_GB, NL_NL, SV_SE } from './english-and-german-strings';
import { CS_CZ, JA_JP, PL_PL, ZH_HK } from './other-strings';
import { ES_ES, ES_MX, FR_CA, FR_FR } from './romance-strings';
import { EmbeddedStrings, LOCAL_AUTH_MSG_CODES } from './strings-table';

/** By the codes that the workforce product gives its languages. */
const TABLES: Readonly<Record<string, EmbeddedStrings>> = {
  cs_cz: CS_CZ,
  ja_jp: JA_JP,
  sv_se: SV_SE,
  fr_ca: FR_CA,
  fr_fr: FR_FR,
  en_gb: EN_GB,
  de_de: DE_DE,
  es_mx: ES_MX,
  nl_nl: NL_NL,
  es_es: ES_ES,
  pl_pl: PL_PL,
  zh_hk: ZH_HK,
};

export const EmbeddedAppStrings = {
  LOCAL_AUTH_MSG_CODES,
  getLanguageValues: (locale?: string | null): EmbeddedStrings =>
    locale && Object.hasOwn(TABLES, locale) ? TABLES[locale] : DEFAULT_STRINGS,
};
