import { Pipe, PipeTransform } from '@angular/core';
import { NamedPerson, firstNameOf, fullNameOf, lastNameOf } from './performance.model';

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

export const PerformancePipesModule = [PerformanceFirstNamePipe, PerformanceFullNamePipe] as const;
