/**
 * A list item hands the focus on to its first button, so that a tap on a text field inside it opens the wrong thing.
 * Must run before the first item is made.
 */
export function letItemsKeepTheFocus(): void {
  const attachShadow = Element.prototype.attachShadow;
  Element.prototype.attachShadow = function (options) {
    return attachShadow.call(this, this.localName === 'ion-item' ? { ...options, delegatesFocus: false } : options);
  };
}
