import { Directive, ElementRef, inject } from '@angular/core';
import type { ControlValueAccessor } from '@angular/forms';

/** What opens over the page, such as the list of a select, lies elsewhere in the document and still belongs to it. */
const overlays = 'orvo-interactive-popover, orvo-popover, orvo-dialog, orvo-modal';

export function isLeaving(element: Element, event: FocusEvent): boolean {
  const next = event.relatedTarget as Element | null;
  const overlay = next?.closest(overlays);
  return !element.contains(next) && (!overlay || overlay.contains(element));
}

/** Keeps an element of the library and its form control in step. Subclasses say how the element holds the value. */
@Directive({ host: { '(focusout)': 'leave($event)' } })
export abstract class ElementValueAccessor<
  E extends HTMLElement & { disabled: boolean },
  T,
> implements ControlValueAccessor {
  protected readonly element = inject<ElementRef<E>>(ElementRef).nativeElement;
  private tellControl: (value: T) => void = () => undefined;
  private markTouched: () => void = () => undefined;
  private known?: T;
  private isWriting = false;

  /** Shows the control's value in the element. */
  protected abstract show(value: unknown): void;
  /** The element's value as the control takes it. */
  protected abstract read(): T;

  writeValue(value: unknown): void {
    this.isWriting = true;
    this.show(value);
    this.known = this.read();
    this.isWriting = false;
  }

  registerOnChange(tellControl: (value: T) => void): void {
    this.tellControl = tellControl;
  }

  registerOnTouched(markTouched: () => void): void {
    this.markTouched = markTouched;
  }

  setDisabledState(isDisabled: boolean): void {
    this.element.disabled = isDisabled;
  }

  /**
   * Elements report each change, also one that the control has just written: told back, it would count as the user's.
   * Their events bubble, so one may come from an element inside this one.
   */
  protected takeChange(event: Event): void {
    if (event.target !== this.element || this.isWriting) return;
    const value = this.read();
    if (value !== this.known) this.tell(value);
  }

  protected tell(value: T): void {
    this.known = value;
    this.tellControl(value);
  }

  protected leave(event: FocusEvent): void {
    if (isLeaving(this.element, event)) this.markTouched();
  }
}
