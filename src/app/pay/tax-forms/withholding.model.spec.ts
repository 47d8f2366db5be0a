import { expect, test } from 'vitest';
import { fillFormPage } from './form-page';
import { TypeOfTax, WithholdingForm, activeForms } from './withholding.model';
import { hasConsented, withOtherChoice } from './year-end.model';

const form = (id: string, taxCode: string) => ({ id, taxCode }) as WithholdingForm;
const { FederalUSA, State } = TypeOfTax;

test.each([
  [
    'the newest of each tax code',
    [
      [FederalUSA, 'US'],
      [State, 'IL'],
    ],
    ['US', 'IL', 'US'],
    ['0', '1'],
  ],
  ['nothing without its history', [[State, 'IL']], ['US'], []],
  [
    'a code of two kinds once for each',
    [
      [FederalUSA, 'X'],
      [State, 'X'],
      [State, 'X'],
    ],
    ['X'],
    ['0', '0'],
  ],
  ['nothing while no form is in force', [], ['US'], []],
] as const)('in force: %s', (_, current, codes, expected) => {
  const history = codes.map((code, at) => form(String(at), code));
  const inForce = current.map(([typeOfTax, taxCode]) => ({ typeOfTax, taxCode }));
  expect(activeForms(inForce, history).map(({ id }) => id)).toEqual(expected);
});

test.each([
  [{ w2: false, w2PuertoRico: true }, 'USA', true, { w2: false, w2PuertoRico: false }],
  [{ w2: false, t4: true }, 'USA', false, { w2: true, w2PuertoRico: true }],
  [{ w2: true, t4: false }, 'CAN', false, { t4: true }],
])('with %o, somebody in %s has agreed: %s', (settings, country, agreed, other) => {
  expect([hasConsented(settings, country), withOtherChoice(settings, country)]).toEqual([agreed, other]);
});

test('the page of the form engine takes answers that look like markup or like its own placeholders', () => {
  const page = `<script src="{BASE_FORM_ENGINE_URL}/a.js"></script><p class="{IONIC_PLATFORM}"></p><script>
    url = '{BASE_FORM_ENGINE_URL}'; path = '{FORM_PATH}'; data = {PREFILL_DATA};</script>`;
  const prefillData = { name: '</script><b>"$&\n\'{FORM_PATH}' };
  const questionnaire = { taxCode: '', formId: '', baseUrl: `https://x/'"><`, formPath: `it's\\`, prefillData };
  const filled = new DOMParser().parseFromString(fillFormPage(page, questionnaire, 'ios'), 'text/html');
  const [engine, script] = filled.querySelectorAll('script');
  expect([filled.body.children.length, filled.querySelector('p')!.className]).toEqual([2, 'ios']);
  const read = new Function(`let url, path, data; ${script!.textContent} return { url, path, data }`) as () => object;
  expect(read()).toEqual({ url: 'https://x/%27%22%3e%3c', path: `it's\\`, data: prefillData });
  expect(engine!.getAttribute('src')).toBe('https://x/%27%22%3e%3c/a.js');
  expect(() => fillFormPage('<app-root></app-root>', questionnaire, 'ios')).toThrow('missing');
});
