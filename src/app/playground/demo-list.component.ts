/*
 * Lists groups of demos as cards under a heading and reports which one was clicked. The groups
 * arrive as records; `listed` turns them into arrays whose entries carry their own key, and a
 * click sends that key out through `chosen`. Where it leads is up to the parent, so the same list
 * can serve several sections.
 */
import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, output } from '@angular/core';
import { PageTitleService } from '../core/browser/page-title.service';
import { UiKitSharedModule } from '../ui-kit/ui-kit.module';
import { Demos } from './demos';

export interface DemoGroup {
  /**
   * Also the track key of the group, so titles within one list have to differ.
   */
  readonly title: string;
  /**
   * The keys of this record are what `chosen` sends out.
   */
  readonly demos: Demos;
}

/** What a section of the playground has to show, in groups. */
@Component({
  selector: 'pxa-demo-list',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-app-bar [defaultHref]="defaultHref()" [pageTitle]="heading()" />
    <pxa-hub-legacy>
      <pxa-hub-primary class="ion-padding">
        <h2 class="lum-title">{{ heading() }}</h2>
        <p class="lum-body-1">{{ description() }}</p>
      </pxa-hub-primary>
      <pxa-hub-secondary>
        <orvo-grid-container>
          <orvo-grid>
            <div class="orvo-col-lg-12 orvo-col-md-8 orvo-col-sm-4">
              @for (group of listed(); track group.title) {
                <h3>{{ group.title }}</h3>
                <orvo-card nonActionable>
                  <orvo-list>
                    @for (demo of group.demos; track demo.key) {
                      <orvo-list-item tabindex="0" (click)="chosen.emit(demo.key)">
                        @if (demo.icon; as icon) {
                          <orvo-icon slot="left" size="l" [name]="icon" />
                        }
                        <orvo-label type="primary">{{ demo.title }}</orvo-label>
                        @if (demo.note; as note) {
                          <orvo-label type="tertiary">{{ note }}</orvo-label>
                        }
                      </orvo-list-item>
                    }
                  </orvo-list>
                </orvo-card>
              }
            </div>
          </orvo-grid>
        </orvo-grid-container>
      </pxa-hub-secondary>
    </pxa-hub-legacy>
  `,
  styles: `
    :host {
      display: contents;
    }
    orvo-card {
      margin-block-end: var(--orvo_sys_space_xl);
    }
  `,
})
export class DemoListComponent implements OnInit {
  private readonly documentTitle = inject(PageTitleService);

  readonly heading = input.required<string>();
  readonly description = input.required<string>();
  /**
   * Where the app bar's back link leads unless the parent names another place.
   */
  readonly defaultHref = input('/playground');
  readonly groups = input.required<readonly DemoGroup[]>();
  readonly chosen = output<string>();

  /**
   * The template needs an array to loop over and the key for the click. A demo { title:
   * 'Geolocation' } under the key 'geolocation' becomes { title: 'Geolocation', key: 'geolocation'
   * }. The entries keep the order in which the record was written, as long as no key is a whole
   * number.
   */
  protected readonly listed = computed(() =>
    this.groups().map(({ title, demos }) => ({
      title,
      demos: Object.entries(demos).map(([key, demo]) => ({ ...demo, key })),
    })),
  );

  /**
   * The heading is a required input and has no value yet in the constructor, where reading it
   * would throw.
   */
  ngOnInit(): void {
    this.documentTitle.setTitle(this.heading());
  }
}
