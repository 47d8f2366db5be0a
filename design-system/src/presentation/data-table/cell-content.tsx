/*
 * Turns a cell described as data into the element to draw in the table, and picks the classes for
 * the cell around it. The tag name is put in lower case and decides the frame: form fields get a
 * container, checkboxes and radio buttons sit in an icon button, other tags are drawn without a
 * frame. Children of buttons and plain elements are cell records too and go the same way; a
 * select's become options.
 */
import { type VNode, h } from '@stencil/core';
import type { CellRecord } from './table-data';

/**
 * cellContent lowers the name before draw compares it with these. A refused tag becomes a span,
 * with its text and children still drawn.
 */
const refusedTags = ['script', 'iframe', 'object', 'embed', 'link', 'style', 'base'];
const refusedProps = ['innerHTML', 'outerHTML', 'srcdoc'];

/** An element of any tag, with whatever the page sets on it. Rows come from servers: none of them brings code along. */
const draw = (tag: string, attributes: object, children?: unknown): VNode =>
  h(
    refusedTags.includes(tag) ? 'span' : tag,
    Object.fromEntries(Object.entries(attributes).filter(([name]) => !refusedProps.includes(name))),
    ...([children].flat() as VNode[]),
  );

/** Draws the library element that a cell names, framed as it needs to be in a table. */
export function cellContent({
  component = 'span',
  id,
  props = {},
  text,
  children = [],
  cssStyles: style,
}: CellRecord): VNode {
  const tag = component.toLowerCase();
  const control = { id, ...props };
  switch (tag) {
    case 'orvo-input':
    case 'orvo-textarea':
    case 'orvo-select': {
      const isDate = tag === 'orvo-input' && props['type'] === 'date';
      const options =
        tag === 'orvo-select'
          ? children.map((option) => draw('orvo-select-option', { id: option.id, ...option.props }))
          : [];
      // The cell's own props come after smallFont, so a cell with smallFont false turns it off.
      const field = draw(tag, { smallFont: true, ...control }, options);
      return (
        <orvo-input-container
          size={isDate ? 'small' : undefined}
          height={tag === 'orvo-textarea' ? undefined : 'small'}
          noBottomMargin
          style={style}
        >
          {field}
          {isDate && <orvo-button slot="end" smallHover iconOnly parentIcon="calendar"></orvo-button>}
        </orvo-input-container>
      );
    }
    // The slot is set after the cell's props, which therefore can't move the icon out of the
    // button.
    case 'orvo-checkbox':
      return (
        <orvo-button style={style} role="checkbox" aria-checked={String(!!props['checked'])} emphasis="low" iconOnly>
          {draw('orvo-checkbox-icon', { role: 'presentation', ...control, slot: 'icon-only' })}
        </orvo-button>
      );
    case 'orvo-radio-button':
      return (
        <orvo-button style={style} emphasis="low" iconOnly>
          {draw('orvo-radio-icon', { ...control, slot: 'icon-only' })}
        </orvo-button>
      );
    case 'orvo-button': // its text begins below that of the head
      return draw(tag, { style, id, isOutdented: true, ...props }, [text ?? '', ...children.map(cellContent)]);
    case 'orvo-icon':
    case 'orvo-badge':
      // Text and children of the record aren't drawn for these two.
      return draw(tag, { id, style, ...props });
    default:
      return draw(tag, { style, id, ...props }, [text ?? '', ...children.map(cellContent)]);
  }
}

const formFields = ['orvo-input', 'orvo-textarea', 'orvo-select', 'orvo-date-range-picker'];

/**
 * Takes the tag in any letter case; without a component, only iconOnly can set a class.
 */
export function cellClasses({ component = '', props }: CellRecord): Record<string, boolean> {
  const tag = component.toLowerCase();
  return {
    'orvo-form-field-data-cell': formFields.includes(tag),
    'orvo-badge-data-cell': tag === 'orvo-badge',
    'orvo-icon-data-cell': tag === 'orvo-icon',
    'orvo-data-cell-icon-only': !!props?.['iconOnly'],
  };
}
