import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoIcon } from '../../../../ds/orvo-icon';
import { formatDate } from '../../../core/dates/date-format';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { shownBeside } from '../../../core/navigation/shown-beside';
import { numberFormatter } from '../../../core/numbers/number-formatter';
import { activeLanguage } from '../../../core/text/active-language';
import { AvatarSize, PersonAvatarComponent } from '../../../ui-kit/person-avatar/person-avatar.component';
import { RowComponent } from '../../../ui-kit/rows/row.component';
import { StatusComponent } from '../../../ui-kit/status/status.component';
import { TEAM_TIME_OFF_DETAIL_PAGE } from '../../shared/off/time-off.pages';
import { tavroStatusLook } from '../off/tavro-time-off-lists';
import { TAVRO_HOURS_DECIMALS, fromTavroDate } from '../off/tavro-time-off.model';
import { TavroTeamRequestRow } from './tavro-team.state';

const digits = { minimumFractionDigits: TAVRO_HOURS_DECIMALS, maximumFractionDigits: TAVRO_HOURS_DECIMALS };

/** The first letters of the first and the last word. */
export function getInitials(name: string): string {
  const words = name.split(' ');
  return ((words[0] ?? '').charAt(0) + (words.at(-1) ?? '').charAt(0)).toUpperCase();
}

/** The words for an amount in a team's lists: half a day is "0.50 day" there. */
export const teamAmountKey = (amount: number, isInDays: boolean): string =>
  isInDays
    ? amount > 1
      ? 'mobile.time.daysWithValue'
      : 'mobile.time.dayWithValue'
    : amount > 1
      ? 'mobile.time.hoursWithValue'
      : 'mobile.time.hourWithValue';

/** Who wants how much time off, and when. */
@Component({
  selector: 'tavro-team-time-off-list-item',
  imports: [OrvoIcon, PersonAvatarComponent, RowComponent, StatusComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'list-item' },
  template: `
    <button
      pxaRow
      type="button"
      [attr.aria-pressed]="isChosen()"
      [attr.aria-current]="isBeside(page, { id: listItemInfo().requestId }) || null"
      (click)="viewRequest(listItemInfo())"
    >
      <span class="who">
        <pxa-person-avatar [size]="size()" [employee]="face()" />
        {{ listItemInfo().employeeInfo.employeeName }}
        @if (listItemInfo().alerts?.length) {
          <orvo-icon
            name="alert-circle-sharp"
            role="img"
            [attr.aria-label]="'mobile.time.teamTimeOff.warningDivider' | transloco"
          />
        }
      </span>
      <span rowLine
        >{{ amountKey() | transloco: { value: amount() } }} {{ listItemInfo().requestType?.description }}</span
      >
      <span rowLine>{{ days() }}</span>
      <span rowLine><pxa-status [status]="look()" [label]="listItemInfo().requestStatus" /></span>
    </button>
  `,
  styles: `
    .who {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_s);
    }
    orvo-icon {
      margin-inline-start: auto;
      color: var(--orvo_sys_color_warning_text);
      font-size: 1.25rem;
    }
  `,
})
export class TavroTeamTimeOffListItemComponent {
  private readonly navigation = inject(NavigationService);
  private readonly language = activeLanguage();
  protected readonly isBeside = shownBeside();
  protected readonly page = TEAM_TIME_OFF_DETAIL_PAGE;

  readonly listItemInfo = input.required<TavroTeamRequestRow>();
  readonly size = input<AvatarSize | `${AvatarSize}`>('s');
  /** In the list for several decisions a tap chooses the row. Without it a tap opens the request. */
  readonly isChosen = input<boolean>();
  readonly chosen = output();

  protected readonly face = computed(() => {
    const { eeId, employeeInfo } = this.listItemInfo();
    return { id: eeId, initials: getInitials(employeeInfo.employeeName) };
  });
  private readonly isInDays = computed(() => this.listItemInfo().totalDays !== undefined);
  private readonly quantity = computed(() => this.listItemInfo().totalDays ?? this.listItemInfo().totalHours);
  protected readonly amountKey = computed(() => teamAmountKey(this.quantity(), this.isInDays()));
  protected readonly amount = computed(() => numberFormatter(this.language(), digits).format(this.quantity()));
  protected readonly days = computed(() => {
    const { fromDate, toDate } = this.listItemInfo();
    return [...new Set([fromDate, toDate].map((date) => this.formatDate(date)))].join(' - ');
  });
  protected readonly look = computed(() => tavroStatusLook(this.listItemInfo().requestStatusCode));

  private formatDate(date: string): string {
    return formatDate(fromTavroDate(date), this.language(), 'MMMM dd, y');
  }
  protected viewRequest({ requestId }: TavroTeamRequestRow): void {
    this.chosen.emit();
    if (this.isChosen() === undefined)
      this.navigation.forward(TEAM_TIME_OFF_DETAIL_PAGE, { params: { id: requestId }, inSplit: true });
  }
}
