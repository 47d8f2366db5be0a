import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { ModalController } from '../../core/overlays/modal-controller';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { Keyboard } from '../../platform';
import { ResponsiveService } from '../responsive/responsive.service';
import { SearchModalComponent } from './search-modal.component';

test('what was found doesn’t hide that a part of the search has failed', async () => {
  const providers = [ModalController, Keyboard, ResponsiveService, Store].map((provide) => ({
    provide,
    useValue: { isAtLeast: () => true },
  }));
  TestBed.configureTestingModule({ providers: [provideKeysAsTexts(), ...providers] });
  const fixture = TestBed.createComponent(SearchModalComponent);
  const onSearch = vi.fn();
  const searchResults = {
    items: () => of([{ value: 1, label: { value: 'Health' } }]),
    loading: () => of(false),
    error: () => of(new Error('down')),
  };
  fixture.componentRef.setInput('config', { onSearch, searchResults });
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const field = page.querySelector('ion-searchbar')!;
  field.value = 'health';
  field.dispatchEvent(new CustomEvent('ionInput', { detail: {} }));
  await vi.waitFor(() => expect(page.textContent).toContain('Health'));
  page.querySelector<HTMLElement>('[data-automation=list-item-action-button]')!.click();
  expect(onSearch.mock.calls).toEqual([['health'], ['health']]);
});
