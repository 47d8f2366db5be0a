import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { SkeletonLoaderComponent } from './skeleton-loader.component';
import { SkeletonTargetDirective } from './skeleton-target.directive';

@Component({
  selector: 'pxa-name',
  imports: [SkeletonLoaderComponent, SkeletonTargetDirective],
  template: `
    <pxa-skeleton-loader [loading]="loading()"
      ><b><h2 class="name" data-kind="person">Ann</h2></b></pxa-skeleton-loader
    >
  `,
})
class NamePage {
  readonly loading = signal(true);
}

test('each phase of loading shows one bar in the shape of the text, then the text', async () => {
  const fixture = TestBed.createComponent(NamePage);
  const element = fixture.nativeElement as HTMLElement;
  for (let phase = 0; phase < 2; phase++) {
    fixture.componentInstance.loading.set(true);
    await fixture.whenStable();
    const [bar, ...others] = element.querySelectorAll<HTMLElement>('h2');
    expect([bar.textContent, bar.className, bar.dataset['kind'], others]).toEqual(['\u00a0', 'name', 'person', []]);

    fixture.componentInstance.loading.set(false);
    await fixture.whenStable();
    expect(element.querySelector('pxa-skeleton-loader')!.textContent.trim()).toBe('Ann');
  }
});
