/* What the engine's scripts rest on: operations on the elements that a selector finds. */
window.$ = (selector) =>
  Object.create(window.$.operations, { elements: { value: [...document.querySelectorAll(selector)] } });
window.$.operations = {};
