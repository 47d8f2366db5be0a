import { Pipe, PipeTransform } from '@angular/core';
import {
  I18nContentDetail,
  InterpolationValues,
  NamedPerson,
  feedbackSubjectPerson,
  firstNameOf,
  fullNameOf,
  i18nText,
  interpolated,
  lastNameOf,
} from './performance.model';

@Pipe({ name: 'performanceFirstName' })
export class PerformanceFirstNamePipe implements PipeTransform {
  transform(person: NamedPerson): string {
    return firstNameOf(person);
  }
}

@Pipe({ name: 'performanceFullName' })
export class PerformanceFullNamePipe implements PipeTransform {
  transform(person: NamedPerson): string {
    return fullNameOf(person);
  }
  getFirstName(person: NamedPerson): string {
    return firstNameOf(person);
  }
  getLastName(person: NamedPerson): string {
    return lastNameOf(person);
  }
}

@Pipe({ name: 'performanceFeedbackSubjectPerson' })
export class PerformanceFeedbackSubjectPersonPipe implements PipeTransform {
  transform(about: Parameters<typeof feedbackSubjectPerson>[0]): NamedPerson {
    return feedbackSubjectPerson(about);
  }
}

@Pipe({ name: 'i18n' })
export class I18nPipe implements PipeTransform {
  transform(content: I18nContentDetail | null | undefined, languageTag?: string): string {
    return i18nText(content, languageTag);
  }
}

@Pipe({ name: 'performanceInterpolation' })
export class PerformanceInterpolationPipe implements PipeTransform {
  transform(text: string | null | undefined, values: InterpolationValues | null | undefined): string {
    return interpolated(text, values);
  }
}

export const PerformancePipesModule = [
  I18nPipe,
  PerformanceFeedbackSubjectPersonPipe,
  PerformanceFirstNamePipe,
  PerformanceFullNamePipe,
  PerformanceInterpolationPipe,
] as const;
