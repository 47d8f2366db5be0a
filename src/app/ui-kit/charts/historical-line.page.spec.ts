/*
 * Feeds points of equal value into the chart and reads their horizontal positions from the path of
 * the line. At the initial width of 300 the axis runs from 12 to 288. Inputs persist between the
 * calls, so the last two only move the ends under the same three days.
 */
import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { HistoricalLineComponent } from './historical-line.component';

/**
 * Months count from 0 here, and day -3 is 28 December 2023.
 */
const at = (day: number) => new Date(2024, 0, day);

test('days stand where they lie between the ends of the axis, texts at even distances', async () => {
  TestBed.configureTestingModule({ providers: [provideKeysAsTexts()] });
  const fixture = TestBed.createComponent(HistoricalLineComponent);
  const placesWith = async (inputs: Record<string, unknown>) => {
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
    const path = (fixture.nativeElement as HTMLElement).querySelector('.line')!.getAttribute('d')!;
    return [...path.matchAll(/[ML]([\d.]+),/g)].map(([, x]) => Math.round(Number(x)));
  };
  const seriesOf = (...names: unknown[]) => [{ name: 'Score', series: names.map((name) => ({ name, value: 1 })) }];
  expect(await placesWith({ graphData: seriesOf('May', 'June', 'July') })).toEqual([12, 150, 288]);
  expect(await placesWith({ graphData: seriesOf(at(1), at(2), at(5)) })).toEqual([12, 81, 288]);
  // The axis now spans 8 days: the second day lies at 12 + 1/8 * 276 = 46.5, rounded to 47.
  expect(await placesWith({ xScaleMax: at(9) })).toEqual([12, 47, 150]);
  expect(await placesWith({ xScaleMin: at(-3) })).toEqual([104, 127, 196]);
});
