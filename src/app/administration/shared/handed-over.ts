import { inject } from '@angular/core';
import { Router } from '@angular/router';

/**
 * What the page that leads here says by the navigation's `state`. Nothing after a reload, and nothing on the way back: it
 * was told then.
 */
export function handedOver<Message extends object>(): () => Partial<Message> {
  const router = inject(Router);
  return () => {
    const navigation = router.currentNavigation() ?? router.lastSuccessfulNavigation();
    const isHanded = navigation?.trigger === 'imperative' && !!navigation.previousNavigation;
    return ((isHanded && navigation.extras.state) || {}) as Partial<Message>;
  };
}
