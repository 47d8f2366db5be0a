import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TranslocoService, provideTransloco } from '@jsverse/transloco';
import { of } from 'rxjs';
import { expect, test } from 'vitest';
import { UiKitPipesModule } from './pipes.module';

@Component({
  selector: 'pxa-pay-note',
  imports: [UiKitPipesModule],
  template: `{{ '2024-03-05' | pxaDate: 'longDate' }}, {{ 1234.5 | pxaNumber }}, {{ 'H' | pxaPayTypeLabel }}`,
})
class PayNotePage {}

test('a page that stays in place speaks the language that the user has just chosen', async () => {
  const labels: Record<string, string> = { 'en-US': 'Hourly', 'fr-CA': 'Taux horaire' };
  TestBed.configureTestingModule({
    providers: provideTransloco({
      config: { availableLangs: ['en-US', 'fr-CA'], defaultLang: 'en-US', reRenderOnLangChange: true },
      loader: class {
        getTranslation = (language: string) => of({ 'pellix.Hourly': labels[language] });
      },
    }),
  });
  const fixture = TestBed.createComponent(PayNotePage);
  const text = async () => {
    await fixture.whenStable();
    return (fixture.nativeElement as HTMLElement).textContent.replace(/\s/g, ' ');
  };
  expect(await text()).toBe('March 5, 2024, 1,234.5, Hourly');
  TestBed.inject(TranslocoService).setActiveLang('fr-CA');
  expect(await text()).toBe('5 mars 2024, 1 234,5, Taux horaire');
});
