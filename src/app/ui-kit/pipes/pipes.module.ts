import { CaptionPipe } from '../../core/text/caption.pipe';
import { DatePipe, DateRangePipe, DurationFormatPipe, TimePipe } from './date.pipes';
import { HighlightPipe, SanitizeHtmlPipe, SanitizeStylePipe } from './markup.pipes';
import { CurrencyPipe, MoneyPipe, NumberPipe } from './number.pipes';
import {
  DefaultPipe,
  EmailLabelPipe,
  InitialsPipe,
  ListFormatterPipe,
  LocalizedStringPipe,
  OpportunityLocationPipe,
  PayTypeLabelPipe,
  PhoneLabelPipe,
  StringMaskPipe,
} from './text.pipes';

export const UiKitPipesModule = [
  CaptionPipe,
  CurrencyPipe,
  DatePipe,
  DateRangePipe,
  DefaultPipe,
  DurationFormatPipe,
  EmailLabelPipe,
  HighlightPipe,
  InitialsPipe,
  ListFormatterPipe,
  LocalizedStringPipe,
  MoneyPipe,
  NumberPipe,
  OpportunityLocationPipe,
  PayTypeLabelPipe,
  PhoneLabelPipe,
  SanitizeHtmlPipe,
  SanitizeStylePipe,
  StringMaskPipe,
  TimePipe,
] as const;
