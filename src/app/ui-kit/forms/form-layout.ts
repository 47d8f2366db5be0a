import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The fields of a form below one another, as wide as they are read well. */
@Component({
  selector: 'pxa-form-grid',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-content />`,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: 20px;
      max-width: 36rem;
      margin-inline: auto;
    }
  `,
})
export class FormGridComponent {}

/** Fields side by side. What doesn't fit goes below. */
@Component({
  selector: 'pxa-form-row',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-content />`,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: flex-start;
      gap: 20px var(--orvo_sys_space_l);
      margin-bottom: 20px;
    }
    :host > ::ng-deep * {
      flex: 1 1 0;
      min-width: min(100%, 8rem);
    }
  `,
})
export class FormRowComponent {}

@Component({
  selector: 'pxa-form-col',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[style.flex]': "'1 1 calc(' + width() + '% - 16px)'" },
  template: `<ng-content />`,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
  `,
})
export class FormColComponent {
  /** In percent. */
  readonly width = input<string | number>('100');
}

@Component({
  selector: 'pxa-form-header',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<h2><ng-content /></h2>`,
  styles: `
    h2 {
      font: var(--orvo_sys_type_heading);
    }
  `,
})
export class FormHeaderComponent {}
