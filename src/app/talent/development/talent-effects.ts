import { CareerDevelopmentEffects } from './career-development.effects';
import { CompetenciesEffects } from './competencies.effects';
import { EmployeeGoalsEffects } from './employee-goals.effects';
import { NotesEffects } from './notes.effects';
import { TeamGoalsEffects } from './team-goals.effects';

export const talentEffects = [
  CareerDevelopmentEffects,
  EmployeeGoalsEffects,
  TeamGoalsEffects,
  CompetenciesEffects,
  NotesEffects,
];
