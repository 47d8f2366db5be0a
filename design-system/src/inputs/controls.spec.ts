/*
 * Runs one shared contract against a table of form controls in a real browser. For each row the
 * control is mounted between two buttons, reached by Tab, changed by keyboard, checked in the form
 * data and by axe, then disabled and walked past. A new control joins by adding a row; the test
 * body reads what differs from there.
 */
import axe from 'axe-core';
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../test/mount';

/** What every control owes to whoever uses it, whatever else it does. */
interface Control {
  tag: keyof HTMLElementTagNameMap;
  /** What assistive technology finds, under the name "Hours". */
  role: Parameters<typeof page.getByRole>[0];
  markup: string;
  /** Keys that change it once the focus has arrived. */
  keys: string;
  /**
   * Left out, it falls back to `orvoChange` in the test.
   */
  event?: string;
  /** What a form sends then; most controls leave that to the page. */
  sent?: string;
}

const framed = (field: string) => `<orvo-input-container><orvo-label>Hours</orvo-label>${field}</orvo-input-container>`;
const option = (name: string) => `<orvo-select-option value="${name}" label="${name}"></orvo-select-option>`;

const controls: Control[] = [
  {
    tag: 'orvo-input',
    role: 'textbox',
    markup: framed('<orvo-input name="field"></orvo-input>'),
    keys: '7',
    sent: '7',
  },
  { tag: 'orvo-textarea', role: 'textbox', markup: framed('<orvo-textarea></orvo-textarea>'), keys: '7' },
  {
    tag: 'orvo-searchbar',
    role: 'searchbox',
    markup: '<orvo-searchbar input-aria-label="Hours"></orvo-searchbar>',
    keys: '7',
  },
  {
    tag: 'orvo-select',
    role: 'button',
    markup: framed(`<orvo-select name="field">${option('Few')}${option('Many')}</orvo-select>`),
    keys: 'm',
    sent: 'Many',
  },
  {
    tag: 'orvo-checkbox',
    role: 'checkbox',
    markup: '<orvo-checkbox name="field" value="all">Hours</orvo-checkbox>',
    keys: ' ',
    event: 'orvoCheckboxChanged',
  },
  {
    tag: 'orvo-radio-group',
    role: 'radiogroup',
    markup: '<orvo-radio-group label="Hours"><orvo-radio-button value="few">Few</orvo-radio-button></orvo-radio-group>',
    keys: ' ',
  },
  {
    tag: 'orvo-switch',
    role: 'switch',
    markup: '<span id="name">Hours</span><orvo-switch labelled-by="name"></orvo-switch>',
    keys: ' ',
  },
  {
    tag: 'orvo-slider',
    role: 'slider',
    markup: '<orvo-slider max="9" aria-label="Hours"></orvo-slider>',
    keys: '{ArrowRight}',
  },
  {
    tag: 'orvo-chip-input',
    role: 'textbox',
    markup: framed('<orvo-chip-input></orvo-chip-input>'),
    keys: '7{Enter}',
    event: 'orvoChipAdded',
  },
  {
    tag: 'orvo-date-range-picker',
    role: 'group',
    markup: '<orvo-date-range-picker start-date-label="Hours"></orvo-date-range-picker>',
    keys: '05142024',
    event: 'orvoRangeChange',
  },
];

const violations = async () => {
  // The region rule wants all content inside landmarks, which a bare form on a test page doesn't
  // have.
  const found = await axe.run(document.body, { rules: { region: { enabled: false } } });
  return found.violations.map(({ id, nodes }) => `${id}: ${nodes[0].html.slice(0, 120)}`);
};

beforeEach(() => page.viewport(1024, 800));

test.each(controls)(
  '$tag has a name, works by keyboard, tells a change once, and rests while disabled',
  async (control) => {
    const { tag, role, markup, keys, event = 'orvoChange', sent } = control;
    const buttons = ['before', 'after'].map((id) => `<button type="button" id="${id}">${id}</button>`);
    // `join` uses the markup as the separator, so the control lands between "before" and "after".
    const element = await mount(tag, `<form>${buttons.join(markup)}</form>`);
    const changed = vi.fn();
    element.addEventListener(event, changed);
    // Starting from the button in front makes one Tab enough to reach the control, or to skip it
    // when it is disabled.
    const focus = async () => {
      document.getElementById('before')!.focus();
      await userEvent.tab();
    };
    const inForm = () => new FormData(document.querySelector('form')!).get('field');

    await expect.element(page.getByRole(role, { name: 'Hours' }).first()).toBeInTheDocument();
    await focus();
    expect(element.contains(document.activeElement)).toBe(true);
    await userEvent.keyboard(keys);
    // The poll ends as soon as the count is 1; a second event that comes later is caught by the
    // last assertion.
    await expect.poll(() => changed.mock.calls.length).toBe(1);
    if (sent) await expect.poll(inForm).toBe(sent);
    expect(await violations()).toEqual([]);

    Object.assign(element, { disabled: true });
    // The whole walk is repeated until the disabled state has taken effect, and each try starts
    // again at "before".
    await expect.poll(async () => (await focus(), document.activeElement?.id)).toBe('after');
    // A disabled control sends nothing, so `get` gives null; the count still at 1 shows that
    // disabling told no change.
    expect([inForm(), changed.mock.calls.length, await violations()]).toEqual([null, 1, []]);
  },
);
