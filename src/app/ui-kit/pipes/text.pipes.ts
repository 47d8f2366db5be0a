import { Pipe, PipeTransform, inject } from '@angular/core';
import { PayType } from '../../core/employee-data/people/employee.model';
import { initials } from '../../core/employee-data/people/person-name';
import { activeLanguage } from '../../core/text/active-language';
import { LocalizedString } from '../../core/text/localized-string';
import { ShownTexts } from '../../core/text/shown-texts';

// What depends on the language isn't pure: the texts may come after the page, and change while it stays.

@Pipe({ name: 'pxaLocalizedString', pure: false })
export class LocalizedStringPipe implements PipeTransform {
  private readonly texts = inject(ShownTexts);

  transform(text: LocalizedString | null | undefined): string {
    return this.texts.of(text);
  }
}

/** The value, or what stands in for one that says nothing. */
@Pipe({ name: 'pxaDefault' })
export class DefaultPipe implements PipeTransform {
  transform<T, F>(value: T, fallback: F): NonNullable<T> | F {
    return value || fallback;
  }
}

/** First and last name in a letter each; a single name gives its first letter twice. */
@Pipe({ name: 'pxaInitials' })
export class InitialsPipe implements PipeTransform {
  transform(name: string | null | undefined): string {
    return initials(name ?? '');
  }
}

/** Keeps the two ends of a number that nobody should read over a shoulder. */
@Pipe({ name: 'pxaStringMask' })
export class StringMaskPipe implements PipeTransform {
  transform(text: string | null | undefined, keepStart = 0, keepEnd = 0): string {
    if (!text || keepStart < 0 || keepEnd < 0 || text.length <= keepStart + keepEnd) return text ?? '';
    return `${text.slice(0, keepStart)}***${keepEnd === 0 ? '' : text.slice(-keepEnd)}`;
  }
}

export const PAY_TYPE_LABELS: Readonly<Record<string, string>> = {
  [PayType.HOURLY]: 'pellix.Hourly',
  [PayType.SALARY]: 'pellix.Salary',
};

@Pipe({ name: 'pxaPayTypeLabel', pure: false })
export class PayTypeLabelPipe implements PipeTransform {
  private readonly texts = inject(ShownTexts);

  transform(code: string | null | undefined): string {
    return this.texts.of({ translationKey: PAY_TYPE_LABELS[code ?? ''] });
  }
}

const EMAIL_LABELS: Readonly<Record<string, string>> = {
  primary: 'pellix.PrimaryEmail',
  alternate: 'pellix.AlternateEMail',
};

@Pipe({ name: 'pxaEmailLabel', pure: false })
export class EmailLabelPipe implements PipeTransform {
  private readonly texts = inject(ShownTexts);

  transform<T extends string | null | undefined>(type: T): T | string {
    const key = EMAIL_LABELS[(type ?? '').trim().toLowerCase()];
    return key ? this.texts.of({ translationKey: key }) : type;
  }
}

const PHONE_LABELS: Readonly<Record<string, string>> = {
  home: 'pellix.HomePhone',
  work: 'pellix.WorkPhone',
};

@Pipe({ name: 'pxaPhoneLabel', pure: false })
export class PhoneLabelPipe implements PipeTransform {
  private readonly texts = inject(ShownTexts);

  transform(type: string | null | undefined): string {
    const key = PHONE_LABELS[(type ?? '').trim().toLowerCase()];
    return key ? this.texts.of({ translationKey: key }) : (type ?? '');
  }
}

/** "Anna, Ben and Chloe" in the user's language. */
@Pipe({ name: 'pxaListFormatter', pure: false })
export class ListFormatterPipe implements PipeTransform {
  private readonly language = activeLanguage();

  transform(texts: readonly string[] | null | undefined): string {
    return new Intl.ListFormat(this.language()).format(texts ?? []);
  }
}

interface OpportunityLocation {
  readonly city?: string | null;
  readonly state?: { readonly name?: string | null; readonly code?: string | null } | null;
  readonly country?: { readonly name?: string | null } | null;
}

/** "Atlanta, Georgia GA, United States(+2)" */
@Pipe({ name: 'pxaOpportunityLocation' })
export class OpportunityLocationPipe implements PipeTransform {
  transform(
    opportunity: { readonly locations?: readonly (OpportunityLocation | null)[] | null } | null | undefined,
  ): string | null {
    const [first, ...others] = opportunity?.locations ?? [];
    if (!first) return null;
    const state = [first.state?.name, first.state?.code].filter(Boolean).join(' ');
    const place = [first.city, state, first.country?.name].filter(Boolean).join(', ');
    return others.length > 0 ? `${place}(+${others.length})` : place;
  }
}
