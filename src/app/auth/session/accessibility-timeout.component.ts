import { ChangeDetectionStrategy, Component, DestroyRef, OnInit, computed, inject, input, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { ModalController } from '../../core/overlays/modal-controller';
import { ShownTexts } from '../../core/text/shown-texts';
import { OrvoButton } from '../../../ds/orvo-button';
import { authActions, SignOut } from './auth.actions';
import { ONE_SECOND, SPOKEN_TIME } from './session-times';

const SPOKEN_STEP = 15;

/** Asks whether somebody is still there, before a session that nobody uses ends. */
@Component({
  selector: 'pxa-accessibility-timeout',
  imports: [OrvoButton, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2>{{ 'mobile.session.areYouStillThere' | transloco }}</h2>
    <p>{{ 'mobile.session.timeOutWarningMessage' | transloco }}</p>
    <p class="time" role="img" [attr.aria-label]="timeInWords()">{{ minutes() }}:{{ seconds() }}</p>
    <p class="spoken" role="timer" aria-atomic="true" aria-live="assertive">{{ spoken() }}</p>
    <div class="buttons">
      <orvo-button emphasis="low" size="small" role="button" (click)="signOut()">{{
        'pellix.LogSpaceOut' | transloco
      }}</orvo-button>
      <orvo-button emphasis="low" size="small" role="button" (click)="stay()">{{
        'pellix.StayLoggedIn' | transloco
      }}</orvo-button>
    </div>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--orvo_sys_space_xl);
      text-align: center;
    }
    .time {
      font: var(--orvo_sys_type_figure);
      font-variant-numeric: tabular-nums;
    }
    .buttons {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      gap: var(--orvo_sys_space_m);
    }
  `,
})
export class AccessibilityTimeoutComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly modals = inject(ModalController);
  private readonly texts = inject(ShownTexts);
  private readonly destroyRef = inject(DestroyRef);

  /** In milliseconds since 1970. */
  readonly timeOutTime = input(0);

  private readonly start = Date.now();
  /** Timers stand still in the background: the clock counts, not the ticks. */
  private readonly now = signal(this.start);
  private readonly remaining = computed(() => Math.max(0, Math.round((this.timeOutTime() - this.now()) / ONE_SECOND)));
  protected readonly minutes = computed(() => Math.floor(this.remaining() / 60));
  protected readonly seconds = computed(() => String(this.remaining() % 60).padStart(2, '0'));
  protected readonly timeInWords = computed(() =>
    [
      this.minutes(),
      this.texts.translate('pellix.Validate_Lowercase_Minutes'),
      this.seconds(),
      this.texts.translate('pellix.Validate_Lowercase_Seconds'),
    ].join(' '),
  );
  protected readonly spoken = computed(() => {
    const since = this.now() - Math.max(this.start, this.timeOutTime() - SPOKEN_TIME);
    if (since < 0) return '';
    const steps = Math.min(2, Math.floor(since / (SPOKEN_STEP * ONE_SECOND)));
    return `0 minutes and ${30 - SPOKEN_STEP * steps} seconds left`;
  });

  ngOnInit(): void {
    const ticks = setInterval(() => {
      this.now.set(Date.now());
      if (this.now() < this.timeOutTime()) return;
      clearInterval(ticks);
      this.store.dispatch(authActions.sessionTimedOut());
    }, ONE_SECOND);
    this.destroyRef.onDestroy(() => clearInterval(ticks));
  }

  protected async stay(): Promise<void> {
    await this.modals.dismiss();
    this.store.dispatch(authActions.userIsThere({ payload: Date.now() }));
  }

  protected signOut(): void {
    this.store.dispatch(SignOut());
  }
}
