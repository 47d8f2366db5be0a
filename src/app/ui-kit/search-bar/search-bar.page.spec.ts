import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { expect, test, vi } from 'vitest';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { Keyboard } from '../../platform';
import { SearchBarComponent } from './search-bar.component';

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen

test('the page’s own query never takes letters or blanks from the user', async () => {
  TestBed.configureTestingModule({
    providers: [provideKeysAsTexts(), provideStore(), { provide: Keyboard, useValue: { hide: vi.fn() } }],
  });
  const fixture = TestBed.createComponent(SearchBarComponent);
  const field = (fixture.nativeElement as HTMLElement).querySelector('ion-searchbar')!;
  const query = async (text: string) => {
    fixture.componentRef.setInput('query', text);
    await fixture.whenStable();
    return field.value;
  };
  fixture.componentInstance.inputChanged.subscribe(({ target }) => {
    const typed = (target as HTMLInputElement).value;
    fixture.componentRef.setInput('query', typed.trim());
  });
  const type = async (text: string, since = text) => {
    field.value = text;
    const told = new CustomEvent('ionInput', { detail: { value: text } });
    field.dispatchEvent(told);
    field.value = since;
    await fixture.whenStable();
    return field.value;
  };

  expect(await query('Tom')).toBe('Tom');
  expect(await type('Priya ')).toBe('Priya ');
  expect(await type('Priya N', 'Priya Na')).toBe('Priya Na');
  expect(await query('')).toBe('');
});
