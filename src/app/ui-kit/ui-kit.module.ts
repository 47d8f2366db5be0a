import { NgClass, NgStyle, NgTemplateOutlet } from '@angular/common';
import { FormsModule, ReactiveFormsModule } from '@angular/forms';
import { TranslocoPipe } from '@jsverse/transloco';
import { AuthComponentsModule } from '../auth/auth-components.module';
import { CheckedValueAccessor } from '../elements/checked-value-accessor';
import { ChipsValueAccessor } from '../elements/chips-value-accessor';
import { DateRangeValidator, DateRangeValueAccessor } from '../elements/date-range-value-accessor';
import { MaskedInputValueAccessor } from '../elements/masked-input-value-accessor';
import { NumberValueAccessor } from '../elements/number-value-accessor';
import { RadioValueAccessor } from '../elements/radio-value-accessor';
import { SelectValueAccessor } from '../elements/select-value-accessor';
import { TextValueAccessor } from '../elements/text-value-accessor';
import { DesignSystemModule } from '../../ds/design-system.module';
import { AppBarComponent } from './app-bar/app-bar.component';
import { NavHeaderComponent } from './app-bar/nav-header.component';
import { ChipBarComponent } from './chip-bar/chip-bar.component';
import { FilterBarComponent } from './chip-bar/filter-bar.component';
import {
  CalendarDayComponent,
  ContentAreaComponent,
  DisplayHeaderComponent,
  ProgressBarComponent,
} from './display/display-elements';
import { HasAnyFlagsDirective, RequiredFlagsDirective } from './flags/flag.directives';
import { HubComponent } from './hub/hub.component';
import { InfiniteListComponent } from './list/infinite-list.component';
import { ListItemActionComponent } from './list/list-item-action.component';
import { ListPlaceholderComponent } from './list/list-placeholder.component';
import { ListSpinnerComponent } from './list/list-spinner.component';
import { AvatarGroupComponent } from './person-avatar/avatar-group.component';
import { LoadedDirective } from './loaded/loaded.directive';
import { PersonAvatarComponent } from './person-avatar/person-avatar.component';
import { UiKitPipesModule } from './pipes/pipes.module';
import { RowComponent } from './rows/row.component';
import { RowsComponent } from './rows/rows.component';
import { SectionHeadingComponent } from './section/section-heading.component';
import { SectionComponent } from './section/section.component';
import { SegmentTabsComponent } from './segment-tabs/segment-tabs.component';
import { TabPanelDirective } from './segment-tabs/tab-panel.directive';
import { SheetComponent } from './sheet/sheet.component';
import { SkeletonLoaderComponent } from './skeleton/skeleton-loader.component';
import { SkeletonTargetDirective } from './skeleton/skeleton-target.directive';
import { StatusComponent } from './status/status.component';
import { TableCellDirective } from './table/table-cell.directive';
import { TableComponent } from './table/table.component';
import { SlideDotsComponent } from './swipe/slide-dots.component';
import { SwipeTrackDirective } from './swipe/swipe-track.directive';
import { LocalizedStringDirective } from './text/localized-string.directive';
import { ValueRowsComponent } from './value-rows/value-rows.component';
import { CompanySelectorComponent } from './app-bar/company-selector.component';
import { DateInputComponent, DatePickerComponent } from './date-input/date-input.component';
import { FormItemComponent } from './forms/form-item.component';
import { FormColComponent, FormGridComponent, FormHeaderComponent, FormRowComponent } from './forms/form-layout';
import { FormComponent } from './forms/form.component';
import { NestedFormDirective } from './forms/nested-form.directive';
import { TextFieldComponent } from './forms/text-field.component';
import { HubLegacyComponent, HubPrimaryComponent, HubSecondaryComponent } from './hub/hub-legacy.component';
import { ListComponent } from './list/list.component';
import { ReadMorePanelComponent } from './search-bar/read-more-panel.component';
import { SearchBarComponent } from './search-bar/search-bar.component';
import { SelectComponent } from './selector/select.component';
import { SplitViewComponent } from './split-view/split-view.component';
import { GaussianRoundDirective } from './number-inputs/gaussian-round.directive';
import { HoursAndMinutesDirective } from './number-inputs/hours-and-minutes.directive';
import { CurrencyInputComponent, DecimalInputComponent, PercentInputComponent } from './number-inputs/number-inputs';
import { DatetimePickerComponent } from './date-input/datetime-picker.component';
import { KelqContentAreaComponent } from './kelq-page/kelq-content-area.component';
import { KelqPageComponent } from './kelq-page/kelq-page.component';
import { GroupHeaderDirective, GroupItemDirective, GroupedListComponent } from './list/grouped-list.component';
import { DateRangeToolbarComponent } from './display/date-range-toolbar.component';
import { DividerComponent } from './display/divider.component';
import { DrawerComponent } from './display/drawer.component';
import { WarningComponent } from './display/warning.component';
import { BannerComponent } from './banner/banner.component';
import { FailureBoardComponent } from './banner/failure-board.component';
import { AccordionComponent } from './section/accordion.component';
import { DateRangeInputComponent } from './date-input/date-range-input.component';
import { ErrorMessageComponent } from './display/error-message.component';
import { IconPhotoComponent } from './people/icon-photo.component';
import { PersonItemComponent } from './people/person-item.component';
import { ReasonGroupComponent } from './forms/reason-group.component';
import { RequiredMarkComponent } from './forms/required-mark.component';
import { DeepAttrDirective } from './text/deep-attr.directive';
import { OuterLinksDirective } from './text/outer-links.directive';
import { TruncateLinesDirective } from './text/truncate-lines.directive';
import { ExpansionPanelComponent, ExpansionPanelItemComponent } from './section/expansion-panels';

/** The widgets that pages are made of. What is heavy (charts, documents) a page imports by itself. */
export const UiKitModule = [
  AccordionComponent,
  AppBarComponent,
  AvatarGroupComponent,
  BannerComponent,
  CalendarDayComponent,
  ChipBarComponent,
  CompanySelectorComponent,
  ContentAreaComponent,
  CurrencyInputComponent,
  DateInputComponent,
  DatePickerComponent,
  DateRangeInputComponent,
  DateRangeToolbarComponent,
  DatetimePickerComponent,
  DecimalInputComponent,
  DeepAttrDirective,
  DisplayHeaderComponent,
  DividerComponent,
  DrawerComponent,
  ErrorMessageComponent,
  ExpansionPanelComponent,
  ExpansionPanelItemComponent,
  FailureBoardComponent,
  FilterBarComponent,
  FormColComponent,
  FormComponent,
  FormGridComponent,
  FormHeaderComponent,
  FormItemComponent,
  FormRowComponent,
  GaussianRoundDirective,
  HoursAndMinutesDirective,
  GroupedListComponent,
  GroupHeaderDirective,
  GroupItemDirective,
  HasAnyFlagsDirective,
  HubComponent,
  HubLegacyComponent,
  HubPrimaryComponent,
  HubSecondaryComponent,
  IconPhotoComponent,
  InfiniteListComponent,
  KelqContentAreaComponent,
  KelqPageComponent,
  ListComponent,
  ListItemActionComponent,
  ListPlaceholderComponent,
  ListSpinnerComponent,
  LoadedDirective,
  LocalizedStringDirective,
  NavHeaderComponent,
  NestedFormDirective,
  OuterLinksDirective,
  PercentInputComponent,
  PersonAvatarComponent,
  PersonItemComponent,
  ProgressBarComponent,
  ReadMorePanelComponent,
  ReasonGroupComponent,
  RequiredFlagsDirective,
  RequiredMarkComponent,
  RowComponent,
  RowsComponent,
  SearchBarComponent,
  SectionComponent,
  SectionHeadingComponent,
  SegmentTabsComponent,
  SelectComponent,
  SheetComponent,
  SkeletonLoaderComponent,
  SkeletonTargetDirective,
  SlideDotsComponent,
  SplitViewComponent,
  StatusComponent,
  SwipeTrackDirective,
  TabPanelDirective,
  TableCellDirective,
  TableComponent,
  TextFieldComponent,
  TruncateLinesDirective,
  ValueRowsComponent,
  WarningComponent,
] as const;

/** All that a page may place, in one import. The build keeps of it what the page's template uses. */
export const UiKitSharedModule = [
  NgClass,
  NgStyle,
  NgTemplateOutlet,
  FormsModule,
  ReactiveFormsModule,
  TranslocoPipe,
  DesignSystemModule,
  CheckedValueAccessor,
  ChipsValueAccessor,
  DateRangeValidator,
  DateRangeValueAccessor,
  MaskedInputValueAccessor,
  NumberValueAccessor,
  RadioValueAccessor,
  SelectValueAccessor,
  TextValueAccessor,
  AuthComponentsModule,
  UiKitModule,
  UiKitPipesModule,
] as const;
export {
  UiKitSharedModule as AppSharedModule,
  UiKitSharedModule as SharedModule,
  UiKitSharedModule as SharedWidgetsModule,
};
