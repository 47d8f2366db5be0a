import { Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject, of, throwError } from 'rxjs';
import { expect, test } from 'vitest';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { AvatarGroupComponent } from './avatar-group.component';
import { AvatarSize, PersonAvatarComponent } from './person-avatar.component';

async function open(inputs: Record<string, unknown>, getEmployeePhoto?: PXEmployeeService['getEmployeePhoto']) {
  TestBed.configureTestingModule({ providers: [{ provide: PXEmployeeService, useValue: { getEmployeePhoto } }] });
  const fixture = TestBed.createComponent(PersonAvatarComponent);
  const set = async (changes: Record<string, unknown>) => {
    for (const [name, value] of Object.entries(changes)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
  };
  await set(inputs);
  const host = fixture.nativeElement as HTMLElement;
  const shown = () => {
    const { src, initials } = host.querySelector('orvo-avatar')!;
    return src ?? initials;
  };
  return { host, set, shown };
}

test('the late photo of the person before never lands on the next one', async () => {
  const photos: Record<string, Subject<string | null>> = { '1|C': new Subject(), '2|C': new Subject() };
  const { set, shown } = await open({ employee: { id: '1|C', initials: 'AA' } }, (id) => photos[id]);
  await set({ employee: { id: '2|C', initials: 'BB' } });
  photos['1|C'].next('blob:ann');
  await set({});
  expect(shown()).toBe('BB');
  photos['2|C'].next('blob:ben');
  await set({});
  expect(shown()).toBe('blob:ben');
});

test('a photo that can’t be had leaves the initials; one at hand isn’t asked for', async () => {
  const failing = () => throwError(() => new Error('offline'));
  const { set, shown } = await open({ employeeId: '1|C', initials: 'AA' }, failing);
  expect(shown()).toBe('AA');
  await set({ employeeId: null, employee: { id: '2|C', initials: 'BB', photoUrl: 'blob:ben' } });
  expect(shown()).toBe('blob:ben');
});

test('somebody’s first photo appears as soon as the record names it, and goes with it', async () => {
  let photo: string | null = null;
  const { set, shown } = await open({ employee: { id: '1|C', initials: 'AA', photoId: null } }, () => of(photo));
  expect(shown()).toBe('AA');
  photo = 'blob:first';
  await set({ employee: { id: '1|C', initials: 'AA', photoId: '5' } });
  expect(shown()).toBe('blob:first');
  photo = null;
  await set({ employee: { id: '1|C', initials: 'AA', photoId: null } });
  expect(shown()).toBe('AA');
});

test('an address that the page gives later counts, as after the upload of a new photo', async () => {
  const { set, shown } = await open({ src: 'blob:old', employeeId: '1|C' }, () => of('blob:fetched'));
  expect(shown()).toBe('blob:fetched');
  await set({ src: 'blob:new' });
  expect(shown()).toBe('blob:new');
});

test('who is still unknown is an empty tile', async () => {
  const { host, set } = await open({});
  expect(host.querySelector('.loading')).not.toBeNull();
  await set({ initials: 'AL' });
  expect(host.querySelector('.loading')).toBeNull();
});

@Component({
  selector: 'pxa-row',
  imports: [PersonAvatarComponent],
  template: `<pxa-person-avatar class="face lum-avatar-size-l" [size]="size()" />`,
})
class Row {
  readonly size = input<AvatarSize | ''>();
}

test.each([
  [undefined, 'l'],
  ['', 'm'],
  ['s', 's'],
])('large in the markup, size "%s": "%s"', async (size, shown) => {
  TestBed.configureTestingModule({ providers: [{ provide: PXEmployeeService, useValue: {} }] });
  const fixture = TestBed.createComponent(Row);
  fixture.componentRef.setInput('size', size);
  await fixture.whenStable();
  const avatar = (fixture.nativeElement as HTMLElement).querySelector('pxa-person-avatar')!;
  expect([...avatar.classList].sort()).toEqual(['face', `lum-avatar-size-${shown}`]);
});

test.each([
  [12, 12, 8, '+4'],
  [8, 8, 8, ''],
  [3, 20, 3, '+17'],
])('a group of %i known people of %i shows %i faces, then "%s"', async (known, totalCount, faces, counter) => {
  TestBed.configureTestingModule({
    providers: [provideKeysAsTexts(), { provide: PXEmployeeService, useValue: {} }],
  });
  const fixture = TestBed.createComponent(AvatarGroupComponent);
  const employees = Array.from({ length: known }, () => ({ initials: 'AB' }));
  fixture.componentRef.setInput('employees', employees);
  fixture.componentRef.setInput('totalCount', totalCount);
  await fixture.whenStable();
  const host = fixture.nativeElement as HTMLElement;
  expect(host.querySelectorAll('pxa-person-avatar')).toHaveLength(faces);
  expect(host.querySelector('.counter')?.textContent ?? '').toBe(counter);
});
