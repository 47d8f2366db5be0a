import { Injectable, Type, signal } from '@angular/core';

/** What can be done without a connection: stands beside the notice that there is none. */
@Injectable({ providedIn: 'root' })
export class OfflineStrip {
  readonly action = signal<Type<unknown> | null>(null);
}
