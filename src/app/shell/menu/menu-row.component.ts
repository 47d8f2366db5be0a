import { AsyncPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { MenuItem, menuElementId } from './menu-item';

/** What an entry looks like, whether it opens something or unfolds. */
@Component({
  selector: 'pxa-menu-row',
  imports: [AsyncPipe, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (item().icon; as icon) {
      <orvo-icon class="icon" [name]="icon" aria-hidden="true" />
    } @else {
      <span class="icon"></span>
    }
    <span
      class="label"
      [class]="'level-' + item().level"
      [id]="elementIdOf(item()) + '-menu-label'"
      [pxaLocalizedString]="item().label"
    ></span>
    @if (item().badge$; as badge$) {
      @if (badge$ | async; as badge) {
        <orvo-badge [id]="elementIdOf(item()) + '-menu-badge'" [value]="badge + ''" />
      }
    }
    @if (group()) {
      <orvo-icon class="chevron" [class.open]="expanded()" name="chevron-down" aria-hidden="true" />
    } @else if (item().isExternal) {
      <orvo-icon class="external" name="open-outline" aria-hidden="true" />
    }
  `,
  styles: `
    :host {
      --orvo_sys_color_icon: currentColor;
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_l);
      width: 100%;
    }
    .icon {
      flex: none;
      width: 1.5rem;
      font-size: 1.5rem;
      color: var(--orvo_sys_color_brand_onLight);
    }
    .label {
      flex: 1;
      text-align: start;
    }
    .level-1 {
      padding-inline-start: var(--orvo_sys_space_m);
    }
    .level-2 {
      padding-inline-start: var(--orvo_sys_space_xl);
    }
    .chevron {
      transition: transform var(--orvo_sys_motion_calm) var(--orvo_sys_motion_curve);
    }
    .chevron.open {
      transform: rotate(180deg);
    }
    .external {
      font-size: 1.125rem;
      color: var(--orvo_sys_color_icon_enabled_onLight);
    }
  `,
})
export class MenuRowComponent {
  protected readonly elementIdOf = menuElementId;
  readonly item = input.required<MenuItem>();
  readonly group = input(false, { transform: booleanAttribute });
  readonly expanded = input(false, { transform: booleanAttribute });
}
