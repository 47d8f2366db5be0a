import { ChangeDetectionStrategy, Component, ElementRef, OnInit, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { Observable, Subscription, forkJoin, map, of } from 'rxjs';
import { DestroyRef } from '@angular/core';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../../core/lists/remote-value';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { InterpolationValues } from '../../performance/performance.model';
import { FeedbackPromptListComponent } from './feedback-prompt-list.component';
import { FeedbackTopicModel } from '../shared/feedback-topic.model';
import { FeedbackTopicService } from '../shared/feedback-topic.service';
import { FeedbackContext } from '../shared/feedback.model';
import { PerformancePersonModel, PerformancePersonService } from '../shared/performance-person.service';
import { SENT, TopicDialogs } from '../shared/topic-dialogs';

interface Shown {
  readonly topic: FeedbackTopicModel;
  readonly currentPerson: PerformancePersonModel;
}

/** What a topic is about, and what people will be asked. */
@Component({
  selector: 'pxa-topic-detail-modal',
  imports: [FeedbackPromptListComponent, IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet [sheetTitle]="shown().value?.topic?.currentVersion?.name ?? ''">
      <ng-container *pxaLoaded="shown(); retry: load; let loaded">
        @if (includeCreateFeedbackButton()) {
          <div class="ask">
            <ion-button shape="round" data-automation="ask-for-feedback-button" (click)="onClickAskForFeedback()">{{
              'mobile.perf.feedback.askForFeedback' | transloco
            }}</ion-button>
            <h2>{{ 'mobile.perf.feedback.aboutYourselfLabel' | transloco }}</h2>
          </div>
        }
        <pxa-section-heading [label]="'mobile.perf.feedback.type' | transloco" />
        <ul pxaRows>
          <li>
            <div pxaRow>
              <span data-automation="topic-name">{{ loaded.topic.currentVersion?.name }}</span>
              <span rowLine>{{ loaded.topic.currentVersion?.description }}</span>
            </div>
          </li>
        </ul>
        <pxa-feedback-prompt-list
          [anonymous]="!!loaded.topic.currentVersion?.isAnonymous"
          [prompts]="loaded.topic.currentVersion?.prompts ?? []"
          [interpolationValues]="interpolationValues()"
        />
      </ng-container>
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
    .ask {
      padding: var(--orvo_sys_space_l) var(--orvo_sys_page_side) 0;
    }
    h2 {
      margin: var(--orvo_sys_space_m) 0 0;
      font: var(--orvo_sys_type_body);
    }
  `,
})
export class TopicDetailModalComponent implements OnInit {
  private readonly people = inject(PerformancePersonService);
  private readonly topics = inject(FeedbackTopicService);
  private readonly destroyed = inject(DestroyRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly topic = input<FeedbackTopicModel>();
  readonly topicId = input<string>();
  readonly context = input<FeedbackContext>();
  readonly dialogs = input.required<TopicDialogs>();
  readonly includeCreateFeedbackButton = input(true);

  protected readonly shown = signal<RemoteValue<Shown>>(notLoaded);
  private loading?: Subscription;
  /** Who asks is also whom the questions are about, whatever the context says. */
  protected readonly interpolationValues = computed((): InterpolationValues => {
    const name = this.shown().value?.currentPerson.nameObject;
    return { ...this.context(), subjectName: name, initiatorName: name };
  });

  ngOnInit(): void {
    this.load();
  }

  protected readonly load = (): void => {
    const given = this.topic();
    const topic$: Observable<FeedbackTopicModel> = given ? of(given) : this.topics.getTopicById(this.topicId() ?? '');
    this.shown.update((state) => startValue(state));
    this.loading?.unsubscribe();
    this.loading = forkJoin({ topic: topic$, who: this.people.getCurrentUserAndTeam() })
      .pipe(
        map(({ topic, who }) => ({ topic, currentPerson: new PerformancePersonModel(who.currentPerson, who.team) })),
        takeUntilDestroyed(this.destroyed),
      )
      .subscribe({
        next: (shown) => this.shown.update((state) => takeValue(state, shown)),
        error: (error: unknown) => this.shown.update((state) => failValue(state, error)),
      });
  };

  /** What was sent closes both. */
  protected async onClickAskForFeedback(): Promise<void> {
    const { topic, currentPerson } = this.shown().value ?? {};
    if (!topic || !currentPerson) return;
    const result = await this.dialogs().askForFeedback(topic, currentPerson, this.context());
    if (result === SENT) void this.host.closest<HTMLIonModalElement>('ion-modal')?.dismiss(SENT);
  }
}
