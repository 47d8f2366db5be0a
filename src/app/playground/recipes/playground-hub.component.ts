/*
 * Lays out a recipe's page in nested layers. The form hub builds title and subtitle from the
 * control's name, puts the common tips before the recipe's own and passes all of it to the general
 * hub. That one shows the action buttons and projected content, and gives the tips to the tip
 * list, which splits them into two columns. Data goes down through inputs, and a button calls the
 * function stored under its label, so no outputs are needed.
 */
import { KeyValuePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** What the buttons of a recipe do, by their labels. */
export type RecipeActions = ReadonlyMap<string, () => void>;

@Component({
  selector: 'pxa-pro-tips',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-grid-container>
      <orvo-grid wrap="wrap">
        @for (column of columns(); track column.title) {
          <div class="orvo-col-lg-6 orvo-col-md-4 orvo-col-sm-4">
            @for (tip of column.tips; track $index) {
              <orvo-card nonActionable>
                <orvo-card-header [cardTitle]="column.title" [icon]="column.icon" />
                <orvo-card-content>{{ tip }}</orvo-card-content>
              </orvo-card>
            }
          </div>
        }
      </orvo-grid>
    </orvo-grid-container>
  `,
  styles: `
    orvo-card {
      margin-block-end: var(--orvo_sys_space_l);
    }
  `,
})
export class ProTipsComponent {
  readonly DOs = input<readonly string[]>([]);
  readonly DONTs = input<readonly string[]>([]);

  /**
   * The title is the loop's key and is repeated on each tip's card, so the two have to differ.
   * Tips are tracked by index, so the same text may occur twice. An empty list leaves its column
   * without cards.
   */
  protected readonly columns = computed(() => [
    { title: 'DO', icon: 'checkmark', tips: this.DOs() },
    { title: "DON'T", icon: 'warning-outline', tips: this.DONTs() },
  ]);
}

/** The page of a recipe: what it shows, what can be tried, what to keep in mind. */
@Component({
  selector: 'pxa-playground-hub',
  imports: [KeyValuePipe, ProTipsComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-app-bar defaultHref="/playground/recipes" [pageTitle]="title()" />
    <pxa-hub-legacy>
      <pxa-hub-primary class="ion-padding">
        <div>
          <p class="lum-body-1">{{ subtitle() }}</p>
        </div>
        <div class="actions">
          @for (action of actions() | keyvalue; track action.key) {
            <orvo-button (click)="action.value()">{{ action.key }}</orvo-button>
          }
        </div>
      </pxa-hub-primary>
      <pxa-hub-secondary>
        <ng-content />
        <pxa-pro-tips [DOs]="DOs()" [DONTs]="DONTs()" />
      </pxa-hub-secondary>
    </pxa-hub-legacy>
  `,
  styles: `
    :host {
      display: contents;
    }
    .actions {
      display: flex;
      flex-wrap: wrap;
      gap: var(--orvo_sys_space_s);
    }
  `,
})
export class PlaygroundRecipeHubComponent {
  readonly title = input('');
  readonly subtitle = input('');
  readonly DOs = input<readonly string[]>([]);
  readonly DONTs = input<readonly string[]>([]);
  /**
   * The keyvalue pipe sorts by key, so the buttons stand in the order of their labels and not in
   * that of the map: 'Open' added before 'Close' still shows Close first. As the label is the
   * map's key, setting it twice keeps the later action.
   */
  readonly actions = input<RecipeActions>(new Map());
}

/** The page of a form's recipe, with the tips that hold for every form. */
@Component({
  selector: 'pxa-form-playground-hub',
  imports: [PlaygroundRecipeHubComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-playground-hub
      [title]="controlName() + ' Form'"
      [subtitle]="'Demonstrating various ' + controlName() + ' usages with examples'"
      [DOs]="defaultDOs.concat(DOs())"
      [DONTs]="defaultDONTs.concat(DONTs())"
      [actions]="actions()"
    />
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class FormPlaygroundHubComponent {
  /**
   * Required, so reading it before the parent has bound it throws. 'Input' gives the title 'Input
   * Form'.
   */
  readonly controlName = input.required<string>();
  readonly DOs = input<readonly string[]>([]);
  readonly DONTs = input<readonly string[]>([]);
  readonly actions = input<RecipeActions>(new Map());

  /**
   * concat returns a new array, so these stay as they are whatever a recipe adds.
   */
  protected readonly defaultDOs = [
    'Show a spinner when the user submits a form.',
    'Close the form when submission is successful and display a success snackbar.',
    'Display an error dialog to the user when submission fails',
  ];
  protected readonly defaultDONTs = ['Dont close the form until the form submits successfully'];
}
