/*
 * Defines the pages of the form recipes, which differ in the name they show and the form they
 * open. They share one template, which hands the fields of the class to
 * FormPlaygroundHubComponent, and a base class that knows how to open a form. An action is a
 * function under a label; it imports the form's code when it is called and opens it through
 * OverlayOpener. The pages for a single control show their form inside the viewer, while the
 * employee type page opens its form directly.
 */
import { ChangeDetectionStrategy, Component, Directive, Type, inject } from '@angular/core';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { FormPlaygroundHubComponent, RecipeActions } from './playground-hub.component';

/**
 * The names bound here are fields of FormRecipePage, so a component that uses this template has to
 * extend that class.
 */
const template =
  '<pxa-form-playground-hub [controlName]="controlName" [DOs]="DOs" [DONTs]="DONTs" [actions]="actions" />';

/** A recipe's page says what its control is called and which form it shows. */
@Directive()
abstract class FormRecipePage {
  private readonly overlays = inject(OverlayOpener);

  protected abstract readonly controlName: string;
  /**
   * Empty unless a page overrides them, as the template binds both lists in any case.
   */
  protected readonly DOs: readonly string[] = [];
  protected readonly DONTs: readonly string[] = [];
  protected abstract readonly actions: RecipeActions;

  /** In the viewer, which plays the server's part when the form is sent. */
  protected inViewer(load: () => Promise<Type<unknown>>): RecipeActions {
    // Building the map loads nothing, so inViewer can be called while a page's fields are being
    // set. The imports start when this function runs.
    const open = () =>
      void this.overlays.openModal(async () => {
        // Both imports run at the same time. If either fails, the promise rejects and openModal
        // gets no component.
        const [{ RecipeFormViewerModal }, formRecipe] = await Promise.all([
          import('./viewer/recipe-form-viewer.modal'),
          load(),
        ]);
        // The viewer is the modal's component; the form goes along as a class, not as an instance.
        return { component: RecipeFormViewerModal, componentProps: { formRecipe }, cssClass: 'lum-form' };
      });
    return new Map([['Open Modal', open]]);
  }

  /**
   * Here the form itself is the modal's component, without the viewer around it and without
   * componentProps.
   */
  protected openAlone(load: () => Promise<Type<unknown>>): void {
    void this.overlays.openModal(async () => ({ component: await load(), cssClass: 'lum-form' }));
  }
}

@Component({
  selector: 'pxa-checkbox-form-page',
  imports: [FormPlaygroundHubComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template,
})
export class CheckboxFormPage extends FormRecipePage {
  protected readonly controlName = 'Checkbox';
  /**
   * The base class's fields are set before those of a subclass, so inViewer is ready for use here.
   * The then step picks the class out of the module, because inViewer expects a component type.
   */
  protected readonly actions = this.inViewer(() =>
    import('./forms/checkbox-form.modal').then((module) => module.CheckboxFormModal),
  );
}

@Component({
  selector: 'pxa-date-picker-form-page',
  imports: [FormPlaygroundHubComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template,
})
export class DatePickerFormPage extends FormRecipePage {
  protected readonly controlName = 'Date Picker';
  protected readonly actions = this.inViewer(() =>
    import('./forms/date-picker-form.modal').then((module) => module.DatePickerFormModal),
  );
}

@Component({
  selector: 'pxa-input-form-page',
  imports: [FormPlaygroundHubComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template,
})
export class InputFormPage extends FormRecipePage {
  protected readonly controlName = 'Input';
  protected readonly actions = this.inViewer(() =>
    import('./forms/input-form.modal').then((module) => module.InputFormModal),
  );
}

@Component({
  selector: 'pxa-select-form-page',
  imports: [FormPlaygroundHubComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template,
})
export class SelectFormPage extends FormRecipePage {
  protected readonly controlName = 'Select';
  protected readonly actions = this.inViewer(() =>
    import('./forms/select-form.modal').then((module) => module.SelectFormModal),
  );
}

@Component({
  selector: 'pxa-radio-button-form-page',
  imports: [FormPlaygroundHubComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template,
})
export class RadioButtonFormPage extends FormRecipePage {
  protected readonly controlName = 'Radio Button';
  protected readonly actions = this.inViewer(() =>
    import('./forms/radio-button-form.modal').then((module) => module.RadioButtonFormModal),
  );
}

@Component({
  selector: 'pxa-text-area-form-page',
  imports: [FormPlaygroundHubComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template,
})
export class TextAreaFormPage extends FormRecipePage {
  protected readonly controlName = 'Text Area';
  protected readonly actions = this.inViewer(() =>
    import('./forms/text-area-form.modal').then((module) => module.TextAreaFormModal),
  );
}

@Component({
  selector: 'pxa-employee-type-form-page',
  imports: [FormPlaygroundHubComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template,
})
export class EmployeeTypeFormPage extends FormRecipePage {
  /**
   * Has to stand above actions, which reads this field while it builds its map. As an arrow
   * function it keeps its page when it is called from the map.
   */
  private readonly openForm = (): void =>
    this.openAlone(() => import('./forms/employee-type-form.modal').then((module) => module.EmployeeTypeFormModal));

  protected readonly controlName = 'Employee Type';
  protected readonly actions: RecipeActions = new Map([
    ['Open Basic Form', this.openForm],
    ['Open Smart Form', this.openForm],
  ]);
}
