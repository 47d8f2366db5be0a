import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

test('one report holds all checkboxes, also those of a group inside', async () => {
  const group = await mount(
    'orvo-checkbox-group',
    `<orvo-checkbox-group label="Sites">
      <orvo-checkbox value="n" checked="true">North</orvo-checkbox>
      <orvo-checkbox-group is-child><orvo-checkbox value="s"> South </orvo-checkbox></orvo-checkbox-group>
    </orvo-checkbox-group>`,
  );
  const outerClick = vi.fn();
  group.addEventListener('click', outerClick);
  const reports = vi.fn();
  group.addEventListener('orvoOnChecked', (event) => reports(event.detail));

  await expect.element(page.getByRole('group', { name: 'Sites' })).toBeVisible();
  await userEvent.click(page.getByRole('checkbox', { name: 'South' }));
  await userEvent.keyboard(' ');
  const north = { label: 'North', checked: true, value: 'n' };
  expect(reports.mock.calls).toEqual([
    [[north, { label: 'South', checked: true, value: 's' }]],
    [[north, { label: 'South', checked: false, value: 's' }]],
  ]);
  expect(outerClick).not.toHaveBeenCalled();
});
