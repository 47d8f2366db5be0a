/*
 * Names the demo pages of the components playground in two maps, one for design-system elements
 * and one for the app's widgets. Each entry joins a title with a loader that imports its page on
 * demand, so that listing the demos doesn't pull in their code. The list page shows the maps as
 * two groups, while the routes merge them into one, so an entry added here reaches both.
 */
import { Demos } from '../demos';

/**
 * Keys have to be unique across both maps: the routes spread the widgets over the elements, and a
 * widget with the same key would replace the element there without an error.
 */
export const ELEMENT_DEMOS: Demos = {
  avatar: { title: 'Avatar', load: () => import('./elements/avatar.page').then((module) => module.AvatarPage) },
  badge: { title: 'Badge', load: () => import('./elements/badge.page').then((module) => module.BadgePage) },
  button: { title: 'Button', load: () => import('./elements/button.page').then((module) => module.ButtonPage) },
  checkbox: {
    title: 'Checkbox',
    load: () => import('./elements/checkbox.page').then((module) => module.CheckboxPage),
  },
  chip: { title: 'Chip', load: () => import('./elements/chip.page').then((module) => module.ChipPage) },
  grid: { title: 'Grid', load: () => import('./elements/grid.page').then((module) => module.GridPage) },
  input: { title: 'Input', load: () => import('./elements/input.page').then((module) => module.InputPage) },
  'radio-button': {
    title: 'Radio Button',
    // The path stays a literal so that the bundler can find the page and put it in a chunk of its
    // own.
    load: () => import('./elements/radio-button.page').then((module) => module.RadioButtonPage),
  },
  select: { title: 'Select', load: () => import('./elements/select.page').then((module) => module.SelectPage) },
  textarea: {
    title: 'Text Area',
    // Title and key are independent: the text may change freely, but the key is what the maps are
    // merged by.
    load: () => import('./elements/textarea.page').then((module) => module.TextareaPage),
  },
};

export const WIDGET_DEMOS: Demos = {
  cards: { title: 'Cards', load: () => import('./widgets/cards-demo.page').then((module) => module.CardsDemoPage) },
  'list-items': {
    title: 'List Items',
    load: () => import('./widgets/list-items-demo.page').then((module) => module.ListItemsDemoPage),
  },
  charts: {
    title: 'Charts',
    load: () => import('./widgets/charts-demo.page').then((module) => module.ChartsDemoPage),
  },
  'currency-input': {
    title: 'Currency Input',
    load: () => import('./widgets/currency-input-demo.page').then((module) => module.CurrencyInputDemoPage),
  },
  'date-input': {
    title: 'Date Input Demo',
    load: () => import('./widgets/date-input-demo.page').then((module) => module.DateInputDemoPage),
  },
  'multi-select': {
    title: 'Multi-Select',
    isWholePage: true,
    // The only entry in the two maps that sets `isWholePage`; the others leave it undefined.
    load: () => import('./widgets/multi-select-demo.page').then((module) => module.MultiSelectDemoPage),
  },
  'percent-input': {
    title: 'Percent Input',
    load: () => import('./widgets/percent-input-demo.page').then((module) => module.PercentInputDemoPage),
  },
  'progress-bar': {
    title: 'Progress Bar',
    load: () => import('./widgets/progress-bar-demo.page').then((module) => module.ProgressBarDemoPage),
  },
  'skeleton-loader': {
    title: 'Skeleton Loader',
    load: () => import('./widgets/skeleton-loader-demo.page').then((module) => module.SkeletonLoaderDemoPage),
  },
};
