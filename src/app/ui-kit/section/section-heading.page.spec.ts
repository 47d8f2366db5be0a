import { TestBed } from '@angular/core/testing';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { Store } from '@ngrx/store';
import { beforeEach, expect, test, vi } from 'vitest';
import { LoggerService } from '../../core/logging/logger.service';
import { PopoverController } from '../../core/overlays/popover-controller';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { DeviceInformation } from '../../platform';
import { PageAction } from '../page-action/page-action';
import { PopoverComponent, PopoverItem } from '../popover/popover.component';
import { ResponsiveService } from '../responsive/responsive.service';
import { SectionHeadingComponent } from './section-heading.component';

let closeSheet: (chosen: { data?: number }) => void;
const createSheet = vi.fn(() =>
  Promise.resolve({ present: vi.fn(), onWillDismiss: () => new Promise((closed) => (closeSheet = closed)) }),
);
const choice = { data: undefined as PopoverItem | undefined };
const createPopover = vi.fn(() => Promise.resolve({ present: vi.fn(), onDidDismiss: () => Promise.resolve(choice) }));
const dismiss = vi.fn();
const device = { isTablet: false };

beforeEach(() => {
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      { provide: Store, useValue: {} },
      { provide: LoggerService, useValue: {} },
      { provide: ActionSheetController, useValue: { create: createSheet } },
      { provide: PopoverController, useValue: { create: createPopover, dismiss } },
      { provide: ResponsiveService, useValue: { isAtLeast: () => false } },
      { provide: DeviceInformation, useValue: { details: () => Promise.resolve(device) } },
    ],
  });
});

const add: PageAction = { label: { value: 'Add' }, isPrimary: true };
const second: PageAction = { label: { value: 'Never shown' }, isPrimary: true };
const edit: PageAction = { label: { value: 'Edit' }, icon: 'create-outline', handler: vi.fn() };
const remove: PageAction = { label: { translationKey: 'delete' }, isDestructive: true, handler: vi.fn() };

async function tapMore(actions: readonly PageAction[]): Promise<void> {
  const fixture = TestBed.createComponent(SectionHeadingComponent);
  fixture.componentRef.setInput('actions', actions);
  await fixture.whenStable();
  const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll('ion-button')];
  expect(buttons).toHaveLength(2);
  buttons[1].click();
}

test.each([
  [[edit, add, second, { ...remove, disabled: true }], ['Add', 'Edit', 'delete'], ['delete']],
  [[{ icon: 'add', isPrimary: true }, edit], ['Edit'], []],
])('on a phone a sheet offers everything that has a name', async (actions, names, off) => {
  device.isTablet = false;
  await tapMore(actions);
  await vi.waitFor(() => expect(createSheet).toHaveBeenCalledOnce());
  const [{ buttons }] = createSheet.mock.calls[0] as unknown as [
    {
      buttons: { text: string; icon?: string; disabled?: boolean; role?: string }[];
    },
  ];
  expect(buttons.map(({ text }) => text)).toEqual(names);
  expect(buttons.filter(({ disabled }) => disabled).map(({ text }) => text)).toEqual(off);
  const red = buttons.filter(({ role }) => role === 'destructive').map(({ text }) => text);
  expect(red).toEqual(names.filter((name) => name === 'delete'));
  expect(buttons.find(({ text }) => text === 'Edit')?.icon).toContain('create-outline');
});

test('what is chosen in the sheet runs as soon as the sheet begins to go', async () => {
  device.isTablet = false;
  await tapMore([edit, add, remove]);
  await vi.waitFor(() => expect(createSheet).toHaveBeenCalledOnce());
  const [{ buttons }] = createSheet.mock.calls[0] as unknown as [{ buttons: { text: string; data: number }[] }];
  expect(remove.handler).not.toHaveBeenCalled();
  closeSheet({ data: buttons.find(({ text }) => text === 'delete')?.data });
  await vi.waitFor(() => expect(remove.handler).toHaveBeenCalledOnce());
  expect(edit.handler).not.toHaveBeenCalled();
});

test.each([
  [{ name: 'delete', index: 1 }, 1],
  [undefined, 0],
])('on a tablet a popover offers the others, and what is chosen runs: %o', async (chosen, runs) => {
  device.isTablet = true;
  choice.data = chosen;
  await tapMore([edit, add, remove]);
  await vi.waitFor(() => expect(createPopover).toHaveBeenCalledOnce());
  const [{ componentProps }] = createPopover.mock.calls[0] as unknown as [{ componentProps: { items: PopoverItem[] } }];
  expect(componentProps.items.map(({ name }) => name)).toEqual(['Edit', 'delete']);
  await vi.waitFor(() => expect(remove.handler).toHaveBeenCalledTimes(runs));
  expect(edit.handler).not.toHaveBeenCalled();
});

test('on a device that is turned the popover closes: its button stands elsewhere', async () => {
  device.isTablet = true;
  const close = vi.fn();
  const popover = { present: vi.fn(), onDidDismiss: () => new Promise<never>(() => undefined), dismiss: close };
  createPopover.mockResolvedValueOnce(popover);
  await tapMore([edit, add]);
  await vi.waitFor(() => expect(popover.present).toHaveBeenCalledOnce());
  // a keyboard on the screen takes only height
  window.dispatchEvent(new Event('resize'));
  expect(close).not.toHaveBeenCalled();
  vi.spyOn(window, 'innerWidth', 'get').mockReturnValue(390);
  window.dispatchEvent(new Event('resize'));
  expect(close).toHaveBeenCalledOnce();
});

test('the keyboard moves through the options of a popover', async () => {
  const fixture = TestBed.createComponent(PopoverComponent);
  const items = [{ name: 'Edit', disabled: true }, { name: 'Delete' }];
  fixture.componentRef.setInput('items', items);
  document.body.append(fixture.nativeElement as HTMLElement);
  await fixture.whenStable();
  const [first, last] = (fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('[role=option]');
  first.focus();
  for (const focused of [last, last]) {
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowDown', bubbles: true }));
    expect(document.activeElement).toBe(focused);
  }
  first.click();
  last.click();
  expect(dismiss).toHaveBeenCalledExactlyOnceWith(items[1]);
  fixture.destroy();
});
