import { ActivatedRoute } from '@angular/router';
import { Subject } from 'rxjs';
import { expect, it } from 'vitest';
import { ActivatedRouteTracker } from './activated-route-tracker';

class PayPage {}
class TaxPage {}
const route = (name: string) => ({ name }) as unknown as ActivatedRoute;

it('tells a page its own route, once it is known', () => {
  const tracker = new ActivatedRouteTracker();
  const seen: unknown[] = [];
  const [pay, payRoute] = [new PayPage(), route('pay')];
  tracker.update(new TaxPage(), route('tax'));
  tracker.getActivatedRoute(pay).subscribe((found) => seen.push(found));
  const byClass = tracker.getActivatedRoute(PayPage);
  byClass.subscribe((found) => seen.push(found));
  expect(seen).toEqual([]);
  tracker.update(pay, payRoute);
  tracker.update(new TaxPage(), route('tax'));
  byClass.subscribe((found) => seen.push(found));
  expect(seen).toEqual([payRoute, payRoute, payRoute]);
});

it('takes the route of the outlet that a page sits in', () => {
  const activateEvents = new Subject<void>();
  const outlet = { isActivated: false, activatedRoute: route('a'), activateEvents };
  const seen: unknown[] = [];
  const routes = new ActivatedRouteTracker().getActivatedRoute(PayPage, outlet);
  routes.subscribe((found) => seen.push(found));
  expect(seen).toEqual([]);
  outlet.isActivated = true;
  activateEvents.next();
  routes.subscribe((found) => seen.push(found));
  expect(seen).toEqual([outlet.activatedRoute, outlet.activatedRoute]);
});
