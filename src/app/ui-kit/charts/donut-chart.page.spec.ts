/*
 * Renders one donut and changes its inputs step by step, reading slices and legend rows back from
 * the DOM. The steps build on each other: the second expects what the first one left.
 */
import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { DonutChartComponent } from './donut-chart.component';

test('a donut draws and lists what has a value, each in the colour of its place, and keeps it over an empty answer', async () => {
  const fixture = TestBed.createComponent(DonutChartComponent);
  const chart = fixture.nativeElement as HTMLElement;
  // Checks on each call that there are as many tiles as paths and that no two tiles share a
  // colour. Labels stay off, because their lines are paths too and would be counted.
  const set = async (inputs: Record<string, unknown>) => {
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
    const colors = [...chart.querySelectorAll('path')].map((slice) => slice.getAttribute('fill'));
    const rows = [...chart.querySelectorAll<HTMLElement>('pxa-legend-row')];
    const tiles = rows.map((row) => row.querySelector<HTMLElement>('.tile')!.style.background);
    expect(tiles).toHaveLength(colors.length);
    expect(new Set(tiles).size).toBe(colors.length);
    return rows.map((row) => row.textContent);
  };
  const results = [
    { name: 'Net', value: 10 },
    { name: 'Taxes', value: 0 },
    { name: 'Refund', value: -5 },
  ];
  const formatted = { legend: true, view: [300, 200], subLabelFormatting: (value: number) => `$${value}` };
  expect(await set({ ...formatted, results })).toEqual(['Net$10']);
  expect(await set({ results: [] })).toEqual(['Net$10']);
  // Unfiltered, the items without a positive value still get a path and a row, hence three.
  expect(await set({ results, sanitizeValues: false })).toEqual(['Net$10', 'Taxes$0', 'Refund$-5']);
});
