import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';
import { rooms } from './scripts/lint-rooms.js';

const forbidden = [
  {
    name: '@ionic/angular',
    message: "Import the single part, e.g. '@ionic/angular/ion-button': the barrel moves the whole kit into the first load.",
  },
  {
    name: '@ionic/angular/common',
    message: "Import the single file from 'ionic-common/...': the barrel moves the forms into the first load.",
  },
  {
    name: '@angular/core',
    importNames: ['resource'],
    message: 'Its code would move into the main file, and the errors that it makes there have the browser read that file twice.',
  },
];

/**
 * The block for marked-text has to stay behind the one for HTML, or its 'off' would be overruled.
 */
export default tseslint.config(
  { ignores: ['dist/', '.angular/', 'node_modules/'] },
  {
    files: ['**/*.ts'],
    extends: [tseslint.configs.recommended, angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-selector': 'off',
      '@angular-eslint/directive-selector': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      'no-restricted-imports': ['error', { paths: forbidden }],
    },
  },
  { files: ['src/**/*.ts'], plugins: { house: { rules: { rooms } } }, rules: { 'house/rooms': 'error' } },
  {
    files: ['**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
    rules: {
      '@angular-eslint/template/eqeqeq': ['error', { allowNullOrUndefined: true }],
      // Markup is drawn by ax-marked-text alone, and only the client's own.
      'no-restricted-syntax': [
        'error',
        { selector: 'BoundAttribute[name=/^(innerHTML|outerHTML|srcdoc)$/i]', message: 'Use <ax-marked-text> for texts with markup.' },
      ],
    },
  },
  { files: ['**/marked-text/**'], rules: { 'no-restricted-syntax': 'off' } },
);
