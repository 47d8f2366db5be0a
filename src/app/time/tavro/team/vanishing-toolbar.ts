/** What lies over the top of a list and gives way while somebody reads on. */
export interface VanishingToolbar {
  readonly isVisible: boolean;
  readonly lastScrollPosition: number;
}

export const TOOLBAR_HEIGHT = 56;

/** Down hides it, up shows it again, and near the top, or while somebody types there, it stays. */
export function afterScroll(toolbar: VanishingToolbar, scrollTop: number, mayVanish: boolean): VanishingToolbar {
  const { isVisible, lastScrollPosition } = toolbar;
  const isShown =
    !mayVanish ||
    scrollTop <= TOOLBAR_HEIGHT ||
    (isVisible ? scrollTop <= lastScrollPosition : scrollTop < lastScrollPosition);
  return { isVisible: isShown, lastScrollPosition: scrollTop };
}
