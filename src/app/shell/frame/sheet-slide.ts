import { AnimationBuilder, createAnimation } from '@ionic/core/components';

/** Sheets come from below and go there, quicker than pages: what lies beneath stays in mind. */
const slide =
  (direction: 'normal' | 'reverse'): AnimationBuilder =>
  (modal: HTMLElement) => {
    const part = (selector: string) => createAnimation().addElement(modal.shadowRoot?.querySelector(selector) ?? []);
    return createAnimation()
      .addElement(modal)
      .duration(240)
      .easing('cubic-bezier(0.2, 0, 0, 1)')
      .direction(direction)
      .addAnimation([
        part('ion-backdrop').fromTo('opacity', '0.01', 'var(--backdrop-opacity)'),
        part('.modal-wrapper').beforeStyles({ opacity: 1 }).fromTo('transform', 'translateY(100vh)', 'translateY(0)'),
      ]);
  };

export const sheetSlide = { modalEnter: slide('normal'), modalLeave: slide('reverse') };
