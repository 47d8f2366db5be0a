import { Injector } from '@angular/core';
import { QuillonMenuService } from './quillon-menu.service';

/** What the app does for the host beside its own start. A browser and the app's own shell never download it. */
export function startHostMode(injector: Injector): void {
  injector.get(QuillonMenuService).init();
}
