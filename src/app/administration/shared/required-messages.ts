import { Signal, computed, inject } from '@angular/core';
import { ShownTexts } from '../../core/text/shown-texts';
import { FormMessages } from '../../ui-kit/forms/nested-form.directive';

/** What the fields of a form say when they are empty. For the members of a component. */
export function requiredMessages(fields: () => readonly string[]): Signal<FormMessages> {
  const texts = inject(ShownTexts);
  return computed(() => {
    const required = texts.translate('vemp.positionStructure.positions.required');
    return Object.fromEntries(fields().map((field) => [field, { required }]));
  });
}
