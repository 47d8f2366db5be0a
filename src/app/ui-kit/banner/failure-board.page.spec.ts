import { Component, computed, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test, vi } from 'vitest';
import { failValue, notLoaded, startValue, takeValue } from '../../core/lists/remote-value';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { FailureBoardComponent } from './failure-board.component';

@Component({
  selector: 'pxa-positions',
  imports: [FailureBoardComponent],
  template: `<pxa-failure-board [loads]="loads()" />`,
})
class PositionsPage {
  readonly rights = signal(takeValue(startValue(notLoaded), 'all'));
  readonly units = signal(startValue<string>(notLoaded));
  readonly positions = signal(startValue<string>(notLoaded));
  readonly load = { rights: vi.fn(), units: vi.fn(), positions: vi.fn() };
  readonly loads = computed(() =>
    (['rights', 'units', 'positions'] as const).map((name) => ({ state: this[name](), load: this.load[name] })),
  );
}

test('one banner, which repeats only what has failed and stays until that has ended', async () => {
  TestBed.configureTestingModule({ providers: [provideKeysAsTexts()] });
  const fixture = TestBed.createComponent(PositionsPage);
  const { load, units, positions } = fixture.componentInstance;
  const button = () => (fixture.nativeElement as HTMLElement).querySelector<HTMLOrvoButtonElement>('orvo-button');
  await fixture.whenStable();
  expect(button()).toBeNull();

  for (const state of [units, positions]) state.update((one) => failValue(one, new Error('500')));
  await fixture.whenStable();
  button()!.click();
  expect([load.rights, load.units, load.positions].map(({ mock }) => mock.calls.length)).toEqual([0, 1, 1]);

  for (const state of [units, positions]) state.update((one) => startValue(one));
  await fixture.whenStable();
  expect(button()!.disabled).toBe(true);
  units.update((one) => takeValue(one, 'a'));
  positions.update((one) => failValue(one, new Error('500')));
  await fixture.whenStable();
  button()!.click();
  expect([load.units, load.positions].map(({ mock }) => mock.calls.length)).toEqual([1, 2]);

  positions.update((one) => takeValue(startValue(one), 'b'));
  await fixture.whenStable();
  expect(button()).toBeNull();
});
