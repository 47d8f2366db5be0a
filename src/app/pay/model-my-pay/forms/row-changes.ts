import { DestroyRef, ElementRef, Injectable, Injector, afterNextRender, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormArray, FormGroup } from '@angular/forms';
import { switchMap, timer } from 'rxjs';
import { whenIdle } from '../../../core/browser/when-idle';
import { FieldMessages } from '../../../ui-kit/forms/field-messages';
import { FormMessages } from '../../../ui-kit/forms/nested-form.directive';

/** A new row has to stand before somebody can type in it. */
const UNTIL_ROW_STANDS = 500;

type Focusable = HTMLElement & { setFocus?(): Promise<void> };

/**
 * Where the focus goes, and what a screen reader says, when a part of a form comes or goes. The form provides it, and shows
 * `status` in its status element.
 */
@Injectable()
export class RowChanges {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  readonly status = signal('');

  afterAdding(field: string, text: string): void {
    timer(UNTIL_ROW_STANDS)
      .pipe(switchMap(whenIdle), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.leadTo([field], text));
  }

  /** The focus goes to the first of the places that there is. */
  afterDeleting(places: readonly string[], text: string): void {
    afterNextRender(() => this.leadTo(places, text), { injector: this.injector });
  }

  /** The button that was tapped has gone with its form: the focus goes to the heading of the other one. */
  afterSwitching(): void {
    this.afterDeleting(['h3[tabindex]'], '');
  }

  private leadTo(places: readonly string[], text: string): void {
    const place = places.map((one) => this.host.querySelector<Focusable>(one)).find((one) => !!one);
    if (place?.setFocus) void place.setFocus();
    else place?.focus();
    this.status.set(text);
  }
}

const idOf = (row: FormGroup): unknown => row.get('recordId')?.value;

/** The rows as the page gives them now. What was missing in one of them is still marked. */
export function replaceRows<R extends FormGroup>(array: FormArray<R>, now: readonly R[]): readonly R[] {
  const before = [...array.controls] as R[];
  array.clear({ emitEvent: false });
  for (const row of now) {
    array.push(row, { emitEvent: false });
    keepErrorsShown(
      before.find((old) => idOf(old) === idOf(row)),
      row,
    );
  }
  return now;
}

function keepErrorsShown(before: FormGroup | undefined, now: FormGroup): void {
  if (!before) return;
  // the fields follow their controls only once they stand
  void whenIdle().then(() => {
    for (const [name, control] of Object.entries(now.controls)) {
      const old = before.get(name);
      if (!old?.hasError('required')) continue;
      if (old.dirty) control.markAsDirty();
      if (old.touched) control.markAsTouched();
      control.updateValueAndValidity();
    }
  });
}

/** What the fields of all rows say when they are empty; `labels` are keys, by the fields' names. */
export function requiredInRows(
  list: string,
  rows: readonly unknown[],
  labels: Readonly<Record<string, string>>,
  say: FieldMessages,
): FormMessages {
  const fields = Object.entries(labels).map(([name, label]) => [name, { required: say.required(label) }] as const);
  return Object.fromEntries(
    rows.flatMap((_, index) => fields.map(([name, text]) => [`${list}.${index}.${name}`, text])),
  );
}

/** Above all ids that there are; the first one is 0. */
export const nextRecordId = (...lists: readonly (readonly { readonly recordId: number }[])[]): number =>
  Math.max(-1, ...lists.flat().map(({ recordId }) => recordId)) + 1;
