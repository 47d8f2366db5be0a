// @ts-check
import ngrx from '@ngrx/eslint-plugin/v9';
import angular from 'angular-eslint';
import { defineConfig } from 'eslint/config';
import tseslint from 'typescript-eslint';

export default defineConfig(
  {
    ignores: [
      'www/**',
      'out-tsc/**',
      '**/node_modules/**',
      '.angular/**',
      'android/**',
      'ios/**',
      'src/ds/**',
      'design-system/dist/**',
      'design-system/loader/**',
      'design-system/.stencil/**',
      'design-system/src/components.d.ts',
      'test-results/**',
      'playwright-report/**',
    ],
  },
  {
    files: ['src/**/*.ts'],
    extends: [tseslint.configs.recommendedTypeChecked, angular.configs.tsRecommended, ngrx.configs.effects],
    processor: angular.processInlineTemplates,
    languageOptions: { parserOptions: { projectService: true, tsconfigRootDir: import.meta.dirname } },
    rules: {
      // every `Validators.required` trips it
      '@typescript-eslint/unbound-method': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      // without it a reducer takes a misspelt field
      '@ngrx/on-function-explicit-return-type': 'error',
      'no-restricted-syntax': [
        'error',
        {
          selector:
            'CallExpression[callee.name=/^(take|fail)(Value|ValueOf|Emptied)$/] > Identifier.arguments:first-child[name="notLoaded"]',
          message:
            'Give the state: it knows whose answer is awaited. With notLoaded, one for somebody else comes on the page.',
        },
      ],
      'no-restricted-properties': [
        'error',
        { object: 'URL', property: 'canParse', message: 'The oldest web views that can show the app lack it.' },
      ],
      '@ngrx/no-multiple-actions-in-effects': 'off',
      '@ngrx/prefer-effect-callback-in-block-statement': 'off',
      // elements that exist outside a template by their own tag
      '@angular-eslint/component-selector': [
        'error',
        {
          type: 'element',
          prefix: [
            'pxa',
            'pelx',
            'bs',
            'bss',
            'hrsd',
            'kelq',
            'wfm',
            'selmo',
            'tavro',
            'time',
            'core',
            'app',
            'pay',
            'wfc',
            'inbox',
            'news',
          ],
          style: 'kebab-case',
        },
      ],
      '@angular-eslint/directive-selector': 'off',
    },
  },
  {
    files: ['src/**/*.spec.ts'],
    rules: {
      '@typescript-eslint/no-unsafe-assignment': 'off',
      '@typescript-eslint/no-unsafe-member-access': 'off',
      '@typescript-eslint/no-unsafe-argument': 'off',
    },
  },
  { files: ['src/**/*.html'], extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility] },
  {
    files: ['stand-in/**/*.ts', 'journeys/**/*.ts', 'tools/**/*.ts', 'design-system/**/*.ts', 'design-system/**/*.tsx'],
    extends: [tseslint.configs.recommended],
    rules: {
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^(_|h$)' }],
    },
  },
);
