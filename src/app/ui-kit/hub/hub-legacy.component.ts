import { ChangeDetectionStrategy, Component, EventEmitter, Output, input } from '@angular/core';
import { HubComponent, RefresherEvent } from './hub.component';

/** A hub in two parts: what the page is about, and below or beside it what belongs to it. */
@Component({
  selector: 'pxa-hub-legacy',
  imports: [HubComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-hub [hasRefresher]="doRefresh.observed" (doRefresh)="doRefresh.emit($event)">
      <div class="parts" [class.expanded]="expandPrimary()"><ng-content /></div>
    </pxa-hub>
  `,
  styles: `
    :host {
      position: relative;
      display: flex;
      flex: 1;
      min-height: 0;
      width: 100%;
      container-type: inline-size;
    }
    .parts {
      display: flex;
      flex-direction: column;
      gap: var(--orvo_sys_space_xl);
      max-width: 64rem;
      margin-inline: auto;
    }
    .parts > ::ng-deep :is(pxa-hub-primary, pxa-hub-secondary) {
      display: block;
      min-width: 0;
    }
    @container (min-width: 60rem) {
      .parts:not(.expanded) {
        flex-direction: row;
        align-items: flex-start;
      }
      .parts:not(.expanded) > ::ng-deep pxa-hub-primary {
        flex: 5 1 0;
      }
      .parts:not(.expanded) > ::ng-deep pxa-hub-secondary {
        flex: 6 1 0;
      }
    }
  `,
})
export class HubLegacyComponent {
  /** The first part takes the whole width, as while something must be done there first. */
  readonly expandPrimary = input(false);
  // An emitter rather than output(): without a listener nobody would end the refresh.
  @Output() readonly doRefresh = new EventEmitter<RefresherEvent>();
}

@Component({
  selector: 'pxa-hub-primary',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-content />`,
})
export class HubPrimaryComponent {}

@Component({
  selector: 'pxa-hub-secondary',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-content />`,
})
export class HubSecondaryComponent {}
