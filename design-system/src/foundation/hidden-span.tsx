import { h, type VNode } from '@stencil/core';

/** Text that only "aria-describedby" reads. */
export const createHiddenSpan = (properties: { id: string }, content: string | VNode | VNode[]): VNode => (
  <span id={properties.id} aria-hidden="true" style={{ height: '0px', width: '0px', display: 'none' }}>
    {content}
  </span>
);
