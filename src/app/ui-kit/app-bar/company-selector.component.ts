import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslocoPipe } from '@jsverse/transloco';
import { Company } from '../../core/employee-data/people/employee.model';
import { runningInQuillon } from '../../core/session/session';

/** One of the employee's companies, in the header of a page that shows one at a time. */
@Component({
  selector: 'pxa-company-selector',
  imports: [IonToolbar, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-toolbar [class.embedded]="isInHost"
      ><select
        data-automation="company-selector"
        [attr.aria-label]="'pellix.Company' | transloco"
        [disabled]="disabled()"
        (change)="choose($event)"
      >
        @if (showAllCompaniesOption()) {
          <option value="" [selected]="!selectedCompanyId()">{{ 'mobile.common.allCompanies' | transloco }}</option>
        }
        @if (isOfNone()) {
          <option hidden selected [value]="selectedCompanyId()">{{ 'pellix.Company' | transloco }}</option>
        }
        @for (company of entries(); track company.id) {
          <option [value]="company.id" [selected]="company.id === selectedCompanyId()">
            {{ company.name }}
          </option>
        }
      </select></ion-toolbar
    >
  `,
  styles: `
    .embedded {
      --background: var(--orvo_sys_color_surface);
      --color: var(--orvo_sys_color_text_highEmphasis_onLight);
    }
    select {
      max-width: calc(100% - 2 * var(--orvo_sys_space_m));
      margin: 0 var(--orvo_sys_space_m) var(--orvo_sys_space_m);
      min-height: var(--orvo_sys_touch_target);
      padding-inline: var(--orvo_sys_space_m) 32px;
      border: 1px solid currentColor;
      border-radius: var(--orvo_sys_radius_round);
      /* its own arrow: some browsers draw the system's button beneath the white name */
      appearance: none;
      background:
        linear-gradient(45deg, transparent 50%, currentColor 50%) calc(100% - 18px) 50% / 6px 6px no-repeat,
        linear-gradient(135deg, currentColor 50%, transparent 50%) calc(100% - 12px) 50% / 6px 6px no-repeat;
      color: inherit;
      font: var(--orvo_sys_type_label);
      /* the name of a company must fit in one line, also with large letters */
      font-size: min(0.9375rem, 6vw);
      text-overflow: ellipsis;
    }
    select:disabled {
      padding: 0;
      border-color: transparent;
      background: none;
      opacity: 1;
    }
    option {
      background: var(--orvo_sys_color_surface);
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
    }
  `,
})
export class CompanySelectorComponent {
  protected readonly isInHost = inject(runningInQuillon);

  readonly companies = input<readonly Pick<Company, 'id' | 'name'>[] | null>();
  readonly selectedCompanyId = input<string | null>();
  readonly showAllCompaniesOption = input(false);
  readonly disabled = input(false);
  readonly companySelected = output<string>();

  protected readonly entries = computed(() => this.companies() ?? []);
  /** An old link may name a company that isn't the user's: the first one would stand there, and couldn't be chosen. */
  protected readonly isOfNone = computed(() => {
    const chosen = this.selectedCompanyId();
    return !!chosen && this.entries().length > 0 && this.entries().every(({ id }) => id !== chosen);
  });

  protected choose({ target }: Event): void {
    this.companySelected.emit((target as HTMLSelectElement).value);
  }
}
