/* The look of the engine's fields. */
document.head.append(
  Object.assign(document.createElement('style'), {
    textContent: `
      .fe { padding: 0 16px 16px; font: 1rem/1.5 system-ui, sans-serif; color: #1b2528; }
      .fe h1 { font-size: 1.25rem; }
      .fe-component { padding: 8px 2px; }
      .fe-component label { display: block; }
      .fe-component input:not([type='checkbox']), .fe-component select { box-sizing: border-box; width: 100%; min-height: 44px; padding: 0 12px; border: 1px solid #7d8c91; border-radius: 6px; background: #fff; font: inherit; }
      .fe-component input[type='checkbox'] { width: 24px; height: 24px; margin: 0 8px 0 0; vertical-align: middle; }
      .fe-error { color: #b3261e; }
    `,
  }),
);
