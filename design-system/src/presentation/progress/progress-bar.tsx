/*
 * Draws a track with an inner bar that is shifted left by the share still missing: 0.25 gives
 * translateX(-75%) and 1 gives translateX(0%), while no value sets the class waiting instead.
 */
import { h, type VNode } from '@stencil/core';
import { progressAttributes, shareDone } from './progress-value';

interface Bar {
  /** A fraction from 0 to 1; without it the bar only moves. */
  value: number | undefined;
  label?: string;
  thin?: boolean;
  bare?: boolean;
}

export const progressBar = ({ value, label, thin = false, bare = false }: Bar): VNode => (
  <div class={{ bar: true, thin, bare }} {...progressAttributes(value, label)}>
    <div
      class={{ done: true, waiting: value === undefined }}
      style={{ transform: value === undefined ? '' : `translateX(${(shareDone(value) - 1) * 100}%)` }}
    ></div>
  </div>
);
