import { h, type VNode } from '@stencil/core';
import { safeAttributes } from '../../foundation/safe-markup';
import { type ActionButton, badgeText, type Counts, isSamePath, type NavMenuEntry } from './menu-entries';

/** What all entries of a menu have in common. */
export interface Drawing {
  maintainOpen: boolean;
  expandAll: boolean;
  compactMode: boolean;
  isDark: boolean;
  selectedPath: number[];
  counts: Counts;
  choose: (entry: NavMenuEntry) => void;
  act: (button: ActionButton) => void;
}

const visibility = (isShown: boolean) => ({
  class: { 'orvo-visible': isShown, 'orvo-not-visible': !isShown },
  hidden: !isShown,
});

function item(entry: NavMenuEntry, drawing: Drawing, isShown: boolean): VNode {
  const attributes = safeAttributes(entry.attributes);
  const { href } = attributes;
  return (
    <orvo-nav-item
      {...attributes}
      {...visibility(isShown)}
      key={entry.uniqueId}
      id={entry.uniqueId}
      href={href}
      value={href ? '' : entry.label}
      htmlValue={entry.htmlLabel}
      compactMode={drawing.compactMode}
      isDark={drawing.isDark}
      badgeValue={badgeText(drawing.counts[entry.uniqueId])}
      selected={isSamePath(entry.path, drawing.selectedPath)}
      showAccordionIcon={false}
      onClick={() => drawing.choose(entry)}
    >
      {href && (
        <a class="nav-anchor" href={href} tabIndex={-1}>
          {entry.htmlLabel ? '' : entry.label}
        </a>
      )}
    </orvo-nav-item>
  );
}

function group(entry: NavMenuEntry, drawing: Drawing, isShown: boolean): VNode {
  const opens = !!entry.setExpandOverride;
  return (
    <orvo-nav-item-group
      {...visibility(isShown)}
      key={entry.uniqueId}
      id={entry.uniqueId}
      maintainOpen={drawing.maintainOpen || drawing.expandAll || opens}
      initialExpand={opens}
      compactMode={drawing.compactMode}
      expandAll={drawing.expandAll}
      htmlAttributes={entry.attributes}
      header={entry.label}
      htmlHeader={entry.htmlLabel}
      badgeValue={badgeText(drawing.counts[entry.uniqueId])}
      isDark={drawing.isDark}
    >
      {entries(entry, drawing, true)}
    </orvo-nav-item-group>
  );
}

const entries = (menu: NavMenuEntry, drawing: Drawing, isShown: boolean): VNode[] =>
  (menu.children ?? [])
    .filter((entry) => !entry.hide)
    .map((entry) => (entry.children?.length ? group : item)(entry, drawing, isShown));

/** A menu's entries. Those of a tab that isn't shown are there as well: they can be found and activated. */
export const levelOf = entries;

export const actionButton = (button: ActionButton, act: (button: ActionButton) => void): VNode => (
  <orvo-button class="orvo-action-button" size="medium" emphasis="mid" onClick={() => act(button)}>
    {button.text}
  </orvo-button>
);

export function emptyState(menu: NavMenuEntry, drawing: Drawing, isShown: boolean): VNode | undefined {
  const state = menu.tabEmptyState;
  if (!state || menu.children?.some((entry) => !entry.hide)) return undefined;
  return (
    <div class="orvo-empty-state" key={`${menu.uniqueId}-empty`} style={isShown ? {} : { display: 'none' }}>
      <p id="orvo-empty-state-text">{state.text}</p>
      {state.actionButton && actionButton(state.actionButton, drawing.act)}
    </div>
  );
}
