import { Component, Host, Method, h } from '@stencil/core';
import type { OverlayDismissal } from '../../foundation/overlay-controller';
import { type DateChoice, type PickerProps, presentDatePicker } from './present-date-picker';

export interface DatePickerClosing {
  onWillClose?: (detail: OverlayDismissal<DateChoice> | undefined) => void;
}

/** Opens the calendar for elements that don't want to carry its code along. */
@Component({ tag: 'orvo-date-picker-controller', scoped: true })
export class OrvoDatePickerController {
  /** With `matchesSize` the calendar covers its target and is as wide. */
  @Method()
  async present(
    props: PickerProps,
    callbacks: DatePickerClosing,
    position: { target?: Element | null },
    dateSelected?: (date: string) => void,
    matchesSize = false,
  ): Promise<void> {
    await presentDatePicker(props, { willDismiss: callbacks.onWillClose }, position, dateSelected, matchesSize);
  }

  render() {
    return <Host style={{ display: 'none' }} />;
  }
}
