import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';

export interface ValueRow {
  readonly value: string;
  readonly label: string;
  /** What a screen reader says in place of the label, where that alone isn't clear. */
  readonly spokenLabel?: string;
  /** How tests call it. */
  readonly name?: string;
}

/** What a details page is made of: values, each above what it stands for; side by side where there is room. */
@Component({
  selector: 'pxa-value-rows',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <dl [class.amounts]="areAmounts()">
      @for (row of rows(); track $index) {
        <div [attr.data-automation]="row.name">
          <dt>
            <span [attr.aria-hidden]="row.spokenLabel ? true : null">{{ row.label }}</span>
            @if (row.spokenLabel; as label) {
              <span class="spoken">{{ label }}</span>
            }
          </dt>
          <dd>{{ row.value }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    :host {
      display: block;
      container-type: inline-size;
    }
    dl {
      display: grid;
      margin: 0;
      padding: var(--orvo_sys_space_xs) var(--orvo_sys_space_l);
    }
    /* a screen reader says the name first, the eye finds the value first */
    div {
      display: flex;
      flex-direction: column-reverse;
      justify-content: flex-end;
      padding-block: var(--orvo_sys_space_s);
      overflow-wrap: anywhere;
      hyphens: auto;
    }
    dt {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
    dd {
      margin: 0;
      font-weight: 600;
      font-variant-numeric: tabular-nums;
      /* comments have lines of their own */
      white-space: pre-line;
    }
    @container (max-width: 35.99rem) {
      div + div {
        border-top: 1px solid var(--orvo_sys_color_divider);
      }
    }
    @container (min-width: 36rem) {
      .amounts > div {
        flex-direction: row;
        align-items: baseline;
        justify-content: space-between;
        gap: var(--orvo_sys_space_l);
      }
      .amounts > div + div {
        border-top: 1px solid var(--orvo_sys_color_divider);
      }
      .amounts dd {
        text-align: end;
      }
      dl:not(.amounts) {
        grid-template-columns: repeat(3, 1fr);
        column-gap: var(--orvo_sys_space_l);
      }
    }
  `,
})
export class ValueRowsComponent {
  readonly rows = input.required<readonly ValueRow[]>();
  /** They add up, so they stand below each other also where there is room. */
  readonly areAmounts = input(false, { transform: booleanAttribute });
}
