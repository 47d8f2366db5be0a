/*
 * Compares the checkboxes of the design system and of the platform, first bound to live state and
 * then in fixed variants and lists. The live cards come from a table in which each row names two
 * states, one for each kind of checkbox. A change in a checkbox or a tap on a toggle button goes
 * through `set` into one signal, from which the template draws everything again. The checkboxes in
 * the later cards aren't bound to that signal.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemDivider } from '@ionic/angular/ion-item-divider';
import { IonList } from '@ionic/angular/ion-list';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { DocLayoutComponent, ExampleCardComponent } from '../doc-layout.component';

/**
 * Serves as key of the state and as text on the page. A name added here needs a start value in
 * `states`, or the record doesn't compile.
 */
type StateName =
  | 'orvoCheckbox1Value'
  | 'kitCheckbox1Value'
  | 'orvoCheckbox2Disabled'
  | 'kitCheckbox2Disabled'
  | 'orvoCheckbox3Value'
  | 'kitCheckbox3Value';

@Component({
  selector: 'pxa-checkbox-page',
  imports: [DocLayoutComponent, ExampleCardComponent, IonCheckbox, IonItem, IonItemDivider, IonList, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-doc-layout>
      @for (example of liveExamples; track example.heading) {
        <pxa-example-card [heading]="example.heading">
          <p>{{ example.orvo }}: {{ states()[example.orvo] }}</p>
          @for (label of labels; track label) {
            <orvo-checkbox
              [checked]="example.isDisabling ? false : states()[example.orvo]"
              [disabled]="example.isDisabling && states()[example.orvo]"
              [value]="example.hasValue ? '' + states()[example.orvo] : undefined"
              (orvoCheckboxChanged)="example.isDisabling || set(example.orvo, !!$any($event).detail.checked)"
              >{{ label }}</orvo-checkbox
            >
          }
          <p>{{ example.kit }}: {{ states()[example.kit] }}</p>
          @for (label of labels; track label) {
            <ion-checkbox
              labelPlacement="end"
              [checked]="example.isDisabling ? false : states()[example.kit]"
              [disabled]="example.isDisabling && states()[example.kit]"
              [value]="example.hasValue ? states()[example.kit] : undefined"
              (ionChange)="example.isDisabling || set(example.kit, $event.detail.checked)"
              >{{ label }}</ion-checkbox
            >
          }
          <p class="toggles">
            @for (name of [example.orvo, example.kit]; track name) {
              <orvo-button size="small" emphasis="low" (click)="set(name, !states()[name])"
                >Toggle {{ name }}</orvo-button
              >
            }
          </p>
        </pxa-example-card>
      }
      <pxa-example-card heading="Zelt Checkbox">
        <orvo-checkbox>Not checked</orvo-checkbox>
        <orvo-checkbox checked="true">Checked</orvo-checkbox>
        <orvo-checkbox disabled>Disabled</orvo-checkbox>
        <orvo-checkbox disabled checked="true">Disabled and checked</orvo-checkbox>
        <orvo-checkbox><span [pxaLocalizedString]="{ value: 'test pxaLocalizedString' }"></span></orvo-checkbox>
      </pxa-example-card>
      <pxa-example-card heading="Ionic Checkbox">
        <ion-checkbox labelPlacement="end">Not checked</ion-checkbox>
        <ion-checkbox labelPlacement="end" disabled>Disabled</ion-checkbox>
        @for (color of colors; track color) {
          <ion-checkbox labelPlacement="end" checked [color]="color">{{ color }}</ion-checkbox>
        }
      </pxa-example-card>
      <pxa-example-card heading="Lists">
        @for (lines of ['full', 'none']; track lines) {
          <ion-list [lines]="$any(lines)">
            <ion-item-divider>Lines: {{ lines }}</ion-item-divider>
            <ion-item><ion-checkbox slot="start" labelPlacement="end">Platform</ion-checkbox></ion-item>
            <ion-item><orvo-checkbox slot="start">Design system</orvo-checkbox></ion-item>
          </ion-list>
        }
      </pxa-example-card>
    </pxa-doc-layout>
  `,
  styles: `
    :is(ion-checkbox, orvo-checkbox) {
      display: flex;
      margin-block: var(--orvo_sys_space_m);
    }
    p {
      margin-block: var(--orvo_sys_space_m) 0;
    }
    .toggles {
      display: flex;
      flex-wrap: wrap;
    }
  `,
})
export class CheckboxPage {
  /**
   * Both boxes of a kind share one state, so ticking 'First' ticks 'Second' as well. This shows
   * whether a box follows its binding and not just the user's tap.
   */
  protected readonly labels = ['First', 'Second'];
  protected readonly colors = ['primary', 'secondary', 'danger', 'light', 'dark'];
  protected readonly liveExamples: readonly {
    /**
     * Also the key by which the loop tracks the rows, so it has to be unique.
     */
    readonly heading: string;
    readonly orvo: StateName;
    readonly kit: StateName;
    /**
     * The state then drives `disabled` instead of `checked`: the boxes are bound to unchecked, and
     * their change events are ignored, so only the toggle buttons alter the state.
     */
    readonly isDisabling?: boolean;
    /**
     * The state is then bound as the box's `value` too: as the text 'true' or 'false' for the
     * design system, as a plain boolean for the platform. Without the flag the value is undefined.
     */
    readonly hasValue?: boolean;
  }[] = [
    { heading: 'Value', orvo: 'orvoCheckbox1Value', kit: 'kitCheckbox1Value' },
    { heading: 'Disabled', orvo: 'orvoCheckbox2Disabled', kit: 'kitCheckbox2Disabled', isDisabling: true },
    { heading: 'Value and checked', orvo: 'orvoCheckbox3Value', kit: 'kitCheckbox3Value', hasValue: true },
  ];
  protected readonly states = signal<Readonly<Record<StateName, boolean>>>({
    orvoCheckbox1Value: false,
    kitCheckbox1Value: false,
    orvoCheckbox2Disabled: false,
    kitCheckbox2Disabled: false,
    orvoCheckbox3Value: false,
    kitCheckbox3Value: false,
  });

  protected set(name: StateName, value: boolean): void {
    // Makes a new object, because a signal compares by identity: writing into the old one would
    // leave the page as it was. After `set('kitCheckbox1Value', true)` the other five states are
    // unchanged.
    this.states.update((states) => ({ ...states, [name]: value }));
  }
}
