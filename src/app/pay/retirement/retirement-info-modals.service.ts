import { Injectable, inject } from '@angular/core';
import { AlertParagraph, AlertsService } from '../../core/overlays/alerts.service';
import { ShownTexts } from '../../core/text/shown-texts';
import { PayFrequency } from '../statements/pay-statements.model';
import { CANADA, GoalRule, RetirementPlan, USA } from './retirement.model';

const key = (name: string): string => `mobile.retirement.${name}`;

const paycheckFrequencyMessages: Readonly<Record<PayFrequency, string>> = {
  [PayFrequency.BI_WEEKLY]: key('youReceivePaycheckBiWeekly'),
  [PayFrequency.NFL_17_WEEKLY]: key('youReceivePaycheck17Week'),
  [PayFrequency.SEMI_MONTHLY]: key('youReceivePaycheckSemiMonthly'),
  [PayFrequency.DAILY]: key('youReceivePaycheckDaily'),
  [PayFrequency.MONTHLY]: key('youReceivePaycheckMonthly'),
  [PayFrequency.WEEKLY]: key('youReceivePaycheckWeekly'),
};

const goalMessages: Readonly<Record<string, readonly string[] | undefined>> = {
  [GoalRule.YEARLY]: ['myContributionGoalEndOfYear', 'myContributionsWillContinueUntilEndOfYear'],
  [GoalRule.CONTINUING]: ['myContributionGoalInfo'],
  [GoalRule.RECURRING]: ['myContributionGoalSpanningSeveralYears'],
  [GoalRule.MONTHLY]: ['myContributionGoalEndOfMonth', 'myContributionsWillContinueUntilEndOfMonth'],
};

/** Explains the figures of a retirement plan, and what a goal of zero means. */
@Injectable({ providedIn: 'root' })
export class RetirementInfoModalsService {
  private readonly alerts = inject(AlertsService);
  private readonly texts = inject(ShownTexts);

  displayErContributionInfoModal(description?: string | null): Promise<void> {
    return this.displayListModal(key('howIsMyEmployersContributionCalculated'), [
      this.say('contributionFormulaInfoEr', 'strong'),
      { text: description ?? '', look: 'subtle' },
      this.say('contributionFormulaHRAdmin', 'strong'),
    ]);
  }

  displayHowIsMyContributionCalculatedModal(description?: string | null, frequency?: string | null): Promise<void> {
    const sentence = paycheckFrequencyMessages[frequency as PayFrequency] as string | undefined;
    return this.displayListModal(key('howIsMyContributionCalculated'), [
      ...(sentence ? [{ text: this.texts.translate(sentence) }] : []),
      this.say('contributionFormulaInfoEe', 'strong'),
      { text: description ?? '', look: 'subtle' },
      this.say('contributionFormulaHRAdmin', 'strong'),
    ]);
  }

  displayGoalToDateModal(): Promise<void> {
    return this.displayListModal(key('whatIsMyContributionGoalToDate'), [
      this.say('whatIsMyContributionGoalToDateInfo', 'strong'),
    ]);
  }

  displayMyContributionGoalMessageModal(
    description?: string | null,
    goal?: number | null,
    countryCode?: string | null,
  ): Promise<void> {
    return this.displayListModal(key('whatIsMyContributionGoal'), [
      this.say('myContributionGoalInfo'),
      ...(description ? [{ text: description }] : []),
      ...(goal === 0
        ? [this.say(countryCode === CANADA ? 'settingYourGoalManualStop' : 'settingYourGoalFederalLimit')]
        : []),
    ]);
  }

  displayWhatIsMyContributionGoalModal({ eeGoalRule, eeGoalAmt, deductionCountryCode }: RetirementPlan): Promise<void> {
    const hasNoGoal = eeGoalAmt === 0;
    const ofCountry =
      deductionCountryCode === USA
        ? [hasNoGoal && 'settingYourGoalFederalLimit']
        : deductionCountryCode === CANADA
          ? ['whatIsMyContributionGoalInfo', hasNoGoal && 'settingYourGoalManualStop']
          : [];
    const names = [...(goalMessages[eeGoalRule ?? ''] ?? []), ...ofCountry].filter((name) => name !== false);
    return this.displayListModal(
      key('whatIsMyContributionGoal'),
      names.map((name) => this.say(name)),
    );
  }

  displayWarningSettingYourGoalToZero(countryCode?: string | null): Promise<boolean> {
    const names =
      countryCode === CANADA
        ? ['settingYourGoalManualStop', 'notifyRRSPProvider', 'whatIsMyContributionGoalInfo']
        : ['settingYourGoalFederalLimit'];
    return this.displayOkCancelModal(
      'pellix.Warning',
      names.map((name) => this.say(name)),
    );
  }

  displayReminderGoalContribution(): Promise<boolean> {
    return this.displayOkCancelModal(key('reminder'), [
      this.say('notifyRRSPProvider'),
      this.say('whatIsMyContributionGoalInfo'),
    ]);
  }

  displayListModal(header: string, paragraphs: readonly AlertParagraph[]): Promise<void> {
    return this.alerts.explain(header, paragraphs);
  }

  displayOkCancelModal(header: string, lines: readonly AlertParagraph[]): Promise<boolean> {
    return this.alerts.askAtLength(header, lines, { cancel: 'pellix.Cancel', confirm: 'mobile.common.ok' });
  }

  private say(name: string, look?: AlertParagraph['look']): AlertParagraph {
    return { text: this.texts.translate(key(name)), look };
  }
}
