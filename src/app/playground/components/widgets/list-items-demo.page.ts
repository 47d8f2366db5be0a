/*
 * Shows lists with one, two and three lines of text per row, each in a version with text alone,
 * with avatars and with icons. Sample records of different shapes are first mapped to one common
 * row shape, and the template knows that shape alone. The finished sections are built once, while
 * the component is created, and do not change afterwards. Tapping a row calls a method that does
 * nothing.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonAvatar } from '@ionic/angular/ion-avatar';
import { IonCard } from '@ionic/angular/ion-card';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonNote } from '@ionic/angular/ion-note';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { portrait } from '../../portraits';
import { DocLayoutComponent } from '../doc-layout.component';

/** One row, whatever list it comes from: its first line, or its heading with what stands below. */
interface Row {
  /**
   * The number of lines picks the markup. One is plain text; two become a heading and a paragraph;
   * three put a smaller heading between them. With four or more, the second and the last would be
   * shown and those between dropped. It should hold at least one, as an empty list would leave an
   * empty heading.
   */
  readonly lines: readonly string[];
  /**
   * Goes before the icon: a row with both shows the picture.
   */
  readonly picture?: { readonly src: string; readonly alt: string };
  readonly icon?: string;
  /**
   * Stands at the end of the row; without it, or with an empty text, no note is drawn.
   */
  readonly note?: string;
}

/**
 * Two things are called lines here: section.lines sets the separators of the list, while row.lines
 * holds the text. Rows are tracked by index because they have no key, which is enough for lists
 * that stay as they are. The style for h3[id] reaches the section titles, which have an id, and
 * spares the h3 inside a row, which has none.
 */
@Component({
  // the name under which developers know it
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'list-items-demo-page',
  imports: [DocLayoutComponent, IonAvatar, IonCard, IonItem, IonLabel, IonList, IonNote, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2 class="lum-title">Lists</h2>
    @for (section of sections; track section.id) {
      <h3 class="lum-subheading-2 lum-weight-medium" [id]="section.id">{{ section.title }}</h3>
      <pxa-doc-layout>
        @for (column of section.columns; track column.caption) {
          <div>
            <p class="lum-body-2">{{ column.caption }}</p>
            <ion-card>
              <ion-list [lines]="section.lines">
                @for (row of column.rows; track $index) {
                  <ion-item button (click)="goto()">
                    @if (row.picture; as picture) {
                      <ion-avatar slot="start"><img [src]="picture.src" [alt]="picture.alt" /></ion-avatar>
                    } @else if (row.icon) {
                      <orvo-icon slot="start" [name]="row.icon" />
                    }
                    @let lines = row.lines;
                    <ion-label class="ion-text-wrap">
                      @if (lines.length === 1) {
                        {{ lines[0] }}
                      } @else {
                        <h2>{{ lines[0] }}</h2>
                        @if (lines.length > 2) {
                          <h3>{{ lines[1] }}</h3>
                        }
                        <p>{{ lines.at(-1) }}</p>
                      }
                    </ion-label>
                    @if (row.note; as note) {
                      <ion-note slot="end" class="lum-caption">{{ note }}</ion-note>
                    }
                  </ion-item>
                }
              </ion-list>
            </ion-card>
          </div>
        }
      </pxa-doc-layout>
    }
  `,
  styles: `
    ion-card {
      margin: 0 !important;
    }
    h3[id] {
      margin-block-start: var(--orvo_sys_space_xl);
    }
    .lum-body-2 {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      text-align: center;
    }
  `,
})
export class ListItemsDemoPage {
  /**
   * This and the other sample records have to stay above sections, whose initialiser reads them;
   * fields are set in the order they are written.
   */
  private readonly plans = [
    { name: 'Harbor Health', status: 'active' },
    { name: 'Bright Dental', status: 'inactive' },
    { name: 'Lakeside Vision', status: 'active' },
  ];
  /**
   * Used in the section with three lines alone, where hours and plan are joined into the middle
   * one: the second record gives "Feb 14, 2019", "8 hrs Sick day" and "Approved", with "Mar 15" as
   * its note.
   */
  private readonly requests = [
    {
      date: 'Dec 18-21, 2018',
      hours: '24 hrs',
      plan: 'Vacation',
      status: 'Pending approval',
      dateReceived: 'Apr 1',
    },
    { date: 'Feb 14, 2019', hours: '8 hrs', plan: 'Sick day', status: 'Approved', dateReceived: 'Mar 15' },
    { date: 'May 21-24, 2019', hours: '32 hrs', plan: 'Vacation', status: 'Taken', dateReceived: 'Feb 2' },
  ];
  /**
   * The name also becomes the alternative text of the photo.
   */
  private readonly persons = [
    { name: 'Ines Moreau', job: 'Claims Adjuster', photo: portrait(0) },
    { name: 'Jonas Engel', job: 'Claims Manager', photo: portrait(1) },
    { name: 'Noor Farah', job: 'Senior Claims Representative', photo: portrait(2) },
  ];
  /**
   * Used in all three sections, with more of each record shown every time: the name, then the
   * description as well, then the subtitle between them and the date as a note.
   */
  private readonly items = [
    {
      icon: 'medal',
      name: 'Security',
      subtitle: 'We keep your account protected',
      description: 'The Security Checkup gives you personalized recommendations to secure your account',
      date: '4 hours ago',
    },
    {
      icon: 'lock-closed',
      name: 'Password',
      subtitle: 'Signing in to the app',
      description: '2-step verification: on',
      date: '4 hours ago',
    },
    {
      icon: 'alarm',
      name: 'Notifications',
      subtitle: 'Allow or block notifications',
      description: 'All notifications: on',
      date: 'Apr 3',
    },
  ];
  /**
   * Portraits 3 to 5 follow on from those of the persons above, so no number is used twice.
   */
  private readonly messages = [
    {
      dateReceived: 'Yesterday',
      from: 'Grace Okoye',
      subject: 'Re: Lunch on Friday',
      message: 'Mira, the table is booked for noon. See you there!',
      avatar: portrait(3),
    },
    {
      dateReceived: 'Tuesday',
      from: 'Hugo Jansen',
      subject: 'Re: New claims form',
      message: 'Mira, thanks for looking it over.',
      avatar: portrait(4),
    },
    {
      dateReceived: 'Dec 3',
      from: 'Elif Novak',
      subject: 'Re: Vacation',
      message: 'Enjoy your days off, Mira. We will manage.',
      avatar: portrait(5),
    },
  ];

  /**
   * The const assertion keeps 'none' and 'inset' as exact types instead of string, which the lines
   * input of ion-list asks for under strict template checks. The ids serve as tracking keys and as
   * the ids of the headings, so they must be unique on the page.
   */
  protected readonly sections = [
    {
      id: 'anchor1',
      title: 'One line',
      lines: 'none',
      columns: this.columns(
        this.plans.map(({ name }): Row => ({ lines: [name] })),
        this.persons.map(({ name, photo }): Row => ({ lines: [name], picture: { src: photo, alt: name } })),
        this.items.map(({ icon, name }): Row => ({ lines: [name], icon })),
      ),
    },
    {
      id: 'anchor2',
      title: 'Two lines',
      lines: 'none',
      columns: this.columns(
        this.plans.map(({ name, status }): Row => ({ lines: [name, status] })),
        this.persons.map(({ name, job, photo }): Row => ({ lines: [name, job], picture: { src: photo, alt: name } })),
        this.items.map(({ icon, name, description }): Row => ({ lines: [name, description], icon })),
      ),
    },
    {
      id: 'anchor3',
      title: 'Three lines',
      lines: 'inset',
      columns: this.columns(
        this.requests.map(({ date, hours, plan, status, dateReceived }): Row => ({
          lines: [date, `${hours} ${plan}`, status],
          note: dateReceived,
        })),
        this.messages.map(({ from, subject, message, avatar, dateReceived }): Row => ({
          lines: [from, subject, message],
          picture: { src: avatar, alt: from },
          note: dateReceived,
        })),
        this.items.map(({ icon, name, subtitle, description, date }): Row => ({
          lines: [name, subtitle, description],
          icon,
          note: date,
        })),
      ),
    },
  ] as const;

  /** The rows only show how they answer to a tap. */
  protected goto(): void {}

  /**
   * The order of the arguments decides the caption, and since all three have the same type the
   * compiler would not notice a swap. The template tracks columns by caption, so captions must
   * differ within a section. Being a method and not a field, it can already be called while the
   * fields are initialised.
   */
  private columns(text: readonly Row[], avatar: readonly Row[], icon: readonly Row[]) {
    return [
      { caption: 'Text only', rows: text },
      { caption: 'With an avatar', rows: avatar },
      { caption: 'With an icon', rows: icon },
    ];
  }
}
