/*
 * Catalogues the recipes as records from a key to title, icon and loader. Each loader is a
 * function around a dynamic import, so a recipe's code is fetched only when its loader is called.
 * The list page and the routes spread PAGE_RECIPES together with another record, so its keys must
 * not turn up in the other two.
 */
import { Demos } from '../demos';

/**
 * The form recipes share this module and differ only in the export they pick. Once it is loaded,
 * opening another form fetches it no second time.
 */
const pages = () => import('./form-recipe-pages');

export const PAGE_RECIPES: Demos = {
  hub: {
    title: 'Hub Page',
    note: 'What a topic is about, and the ways on',
    icon: 'hierarchy',
    isWholePage: true,
    load: () => import('./examples/hub.page').then((module) => module.HubExamplePage),
  },
  detail: {
    title: 'Detail Page',
    note: 'One thing with all its values',
    icon: 'view-list',
    isWholePage: true,
    load: () => import('./examples/detail.page').then((module) => module.DetailExamplePage),
  },
  list: {
    title: 'List Page',
    note: 'Loads more at its end',
    icon: 'search-list',
    isWholePage: true,
    load: () => import('./examples/list.page').then((module) => module.ListExamplePage),
  },
};

/** Opens over the list, as a filter does. */
export const FILTER_CHIPS = 'filter-chips';

/**
 * The list page compares with the same constant that is the key here, so the check and the look-up
 * can't disagree.
 */
export const MODAL_RECIPES: Demos = {
  [FILTER_CHIPS]: {
    title: 'Filter Chips',
    note: 'Choices that can be taken back one by one',
    icon: 'filter',
    load: () => import('./examples/filter-chips.modal').then((module) => module.FilterChipsModal),
  },
};

/**
 * The key is what the list page passes as the `recipe` parameter, so renaming one changes the
 * navigation to that form as well.
 */
export const FORM_RECIPES: Demos = {
  'employee-type': {
    title: 'Employee Type Form',
    icon: 'article',
    isWholePage: true,
    load: () => pages().then((module) => module.EmployeeTypeFormPage),
  },
  'radio-button': {
    title: 'Radio Button Form',
    icon: 'radio-on',
    isWholePage: true,
    load: () => pages().then((module) => module.RadioButtonFormPage),
  },
  checkbox: {
    title: 'Checkbox Form',
    icon: 'checkbox-checked',
    isWholePage: true,
    load: () => pages().then((module) => module.CheckboxFormPage),
  },
  'date-picker': {
    title: 'Date Picker Form',
    icon: 'calendar',
    isWholePage: true,
    load: () => pages().then((module) => module.DatePickerFormPage),
  },
  input: {
    title: 'Input Form',
    icon: 'edit',
    isWholePage: true,
    load: () => pages().then((module) => module.InputFormPage),
  },
  select: {
    title: 'Select Form',
    icon: 'indent-increase',
    isWholePage: true,
    load: () => pages().then((module) => module.SelectFormPage),
  },
  'text-area': {
    title: 'Text Area Form',
    icon: 'spellcheck',
    isWholePage: true,
    load: () => pages().then((module) => module.TextAreaFormPage),
  },
};
