import { LaborMetricChoice, LaborMetricSetting } from './labor-metrics';

/** Code of a labor metric → what it is set to, with the details of a choice. */
export type LaborMetricMap = Readonly<
  Record<string, { readonly value?: string | number | LaborMetricChoice | null } | null | undefined>
>;

/** A punch as the server tells it. */
export interface WfmPunch {
  readonly id?: string | number;
  /** The clocked moment. */
  readonly timestamp: string;
  /** After the company's rules for rounding. */
  readonly timestampRounded?: string | null;
  /** What somebody entered by hand. */
  readonly timestampUser?: string | null;
  readonly timeZone?: string | null;
  readonly type: string;
  readonly latitude?: number | null;
  readonly longitude?: number | null;
  readonly geofenceProcessingResult?: string | null;
  readonly laborMetricMap?: LaborMetricMap | null;
  readonly lmMap?: Readonly<Record<string, unknown>> | null;
}

/** What a company lets a persona do on a day. */
export interface TimesheetConfigGroup {
  readonly timesheetType: string;
  readonly punchTypes?: readonly { readonly punchType: string }[] | null;
  readonly laborMetricSettings?: readonly LaborMetricSetting[] | null;
  readonly laborMetricDisplayType?: string | null;
}
