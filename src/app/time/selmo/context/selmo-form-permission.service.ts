/*
 * Answers what the user may do on a form from the rights kept in the store. A question starts the
 * load if the form is missing, then follows the form's entry and emits when rights arrive or
 * change. The service keeps no copy itself, so its callers share one entry per form with the
 * effects that load rights on page openings.
 */
import { Injectable, Signal, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, defer, distinctUntilChanged, filter, map, of, take } from 'rxjs';
import { LoggerService } from '../../../core/logging/logger.service';
import { PageLoad } from '../../../ui-kit/banner/failures';
import { SelmoFormPermissions } from '../foundation/selmo-records';
import { SelmoApiActions, isFormMissing, selectSelmoAccessibleElements, selectSelmoForm } from './selmo-context.state';

export const SelmoPermissionCheck = {
  IS_ACT: 'isAct',
  IS_DENY: 'isDeny',
  IS_VIEW: 'isView',
  IS_ACT_OR_VIEW: 'isActOrView',
} as const;
export type SelmoPermissionKind = (typeof SelmoPermissionCheck)[keyof typeof SelmoPermissionCheck];

/**
 * An element has three states: true is act, false is view, no key is deny. With { save: true,
 * print: false }, save passes isAct, print passes isView, both pass isActOrView, and remove passes
 * isDeny. Object.hasOwn keeps inherited names such as toString from counting as granted.
 */
const CHECKS: Readonly<Record<SelmoPermissionKind, (elements: SelmoFormPermissions, element: string) => boolean>> = {
  isAct: (elements, element) => elements[element] === true,
  isView: (elements, element) => elements[element] === false,
  isActOrView: (elements, element) => Object.hasOwn(elements, element),
  isDeny: (elements, element) => !Object.hasOwn(elements, element),
};

/** What the user may do on a form. Every answer waits until the form's rights are there. */
@Injectable({ providedIn: 'root' })
export class SelmoFormPermissionService {
  private readonly store = inject(Store);
  private readonly logger = inject(LoggerService);

  /** Loads them with the first question, and again with the first one after a failure. */
  getAccessibleElementsForForm(form: string): Observable<SelmoFormPermissions> {
    // defer puts the check off until someone subscribes and repeats it for each subscriber. A
    // failed load emits nothing; those waiting get their answer once a later load succeeds.
    return defer(() => {
      this.loadMissing(form);
      return this.store.select(selectSelmoForm(form)).pipe(
        map(({ value }) => value),
        filter((elements) => elements !== null),
        distinctUntilChanged(),
      );
    });
  }

  /** For the page's `pxa-failure-board`: without its rights it lacks buttons. */
  loadsOf(form: string): Signal<readonly PageLoad[]> {
    const state = this.store.selectSignal(selectSelmoForm(form));
    return computed(() => [{ state: state(), load: () => this.loadMissing(form) }]);
  }

  /**
   * take(1) looks at the state once and lets go. Without it, a failed load, which makes the form
   * missing again, would set off the next request at once, over and over.
   */
  loadMissing(form: string): void {
    this.store
      .select(selectSelmoAccessibleElements)
      .pipe(
        take(1),
        filter((forms) => isFormMissing(forms, form)),
      )
      .subscribe(() => this.store.dispatch(SelmoApiActions.loadAccessibleElements({ payload: { formName: form } })));
  }

  check(form: string, element: string, kind: SelmoPermissionKind): Observable<boolean> {
    // The type rules out unknown kinds just at compile time. One that turns up at run time is
    // logged and answered with false, without loading the form.
    const test = Object.hasOwn(CHECKS, kind) && CHECKS[kind];
    if (test) return this.getAccessibleElementsForForm(form).pipe(map((elements) => test(elements, element)));
    this.logger.error('SelmoFormPermissionService: Unhandled switch case for SELMO_PERMISSION', {
      context: { form, element, permission: kind },
    });
    return of(false);
  }
  isAct(form: string, element: string): Observable<boolean> {
    return this.check(form, element, SelmoPermissionCheck.IS_ACT);
  }
  isView(form: string, element: string): Observable<boolean> {
    return this.check(form, element, SelmoPermissionCheck.IS_VIEW);
  }
  isDeny(form: string, element: string): Observable<boolean> {
    return this.check(form, element, SelmoPermissionCheck.IS_DENY);
  }
  isActOrView(form: string, element: string): Observable<boolean> {
    return this.check(form, element, SelmoPermissionCheck.IS_ACT_OR_VIEW);
  }
}
