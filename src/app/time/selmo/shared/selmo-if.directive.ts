/*
 * Turns a permission query into one of two templates, or none. Each query from the input goes
 * through a permission check, the newest check replaces the one before, and its latest answer is
 * held as a signal. An effect compares that answer with what is on show and swaps the embedded
 * view.
 */
import { Directive, TemplateRef, ViewContainerRef, effect, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { of, switchMap } from 'rxjs';
import { SelmoFormPermissionService, SelmoPermissionKind } from '../context/selmo-form-permission.service';

export interface SelmoRight {
  readonly form: string;
  readonly element: string;
  readonly permission: SelmoPermissionKind;
  /** Nobody has to be asked. */
  readonly alwaysIf?: boolean;
}
type SelmoRightList = readonly [form: string, element: string, permission: SelmoPermissionKind];

const toRight = (query: SelmoRight | SelmoRightList): SelmoRight => {
  // An array has no property "form", so this test tells the object from the tuple.
  if ('form' in query) return query;
  const [form, element, permission] = query;
  return { form, element, permission };
};

/** The element exists while the user has the right, else the other one, if there is any. Nothing does before it is known. */
@Directive({ selector: '[selmoIf]' })
export class SelmoIfDirective {
  readonly selmoIf = input.required<SelmoRight | SelmoRightList>();
  readonly selmoIfElse = input<TemplateRef<unknown>>();

  constructor() {
    const permissions = inject(SelmoFormPermissionService);
    const content = inject<TemplateRef<unknown>>(TemplateRef);
    const place = inject(ViewContainerRef);
    const isGranted = toSignal(
      toObservable(this.selmoIf).pipe(
        switchMap((query) => {
          const { form, element, permission, alwaysIf } = toRight(query);
          return alwaysIf === true ? of(true) : permissions.check(form, element, permission);
        }),
      ),
    );
    // Remembers the template on show, so that the same answer given again leaves the view, and the
    // state inside it, alone.
    let shown: TemplateRef<unknown> | undefined;
    effect(() => {
      const answer = isGranted();
      // Undefined means that no answer has come yet, so neither template is wanted; false picks
      // the other template, which may itself be missing.
      const wanted = answer === undefined ? undefined : answer ? content : this.selmoIfElse();
      if (wanted === shown) return;
      shown = wanted;
      place.clear();
      if (wanted) place.createEmbeddedView(wanted);
    });
  }
}
