import angular from 'angular-eslint';
import { defineConfig } from 'eslint/config';
import baseline from 'eslint-plugin-baseline-js';
import tseslint from 'typescript-eslint';

const LOCALE_MESSAGE = "Write numbers and dates for 'en-US', or they differ between browsers.";

// Angular's rules and the platform's clock, which need no types. The rules
// for TypeScript are in .oxlintrc.json.
export default defineConfig(
  { ignores: ['libs/generated-grpc-web/'] },
  { files: ['**/*.ts'], extends: [tseslint.configs.base, angular.configs.tsRecommended] },
  {
    files: ['**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: 'Call[receiver.name=/^toLocale(Date|Time)?String$/][args.length=0]',
          message: LOCALE_MESSAGE,
        },
      ],
    },
  },
  {
    files: ['apps/local-platform/**/*.ts'],
    ignores: ['**/clock.ts', '**/*.test.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        ...[
          "MemberExpression[object.name='Date'][property.name='now']",
          "NewExpression[callee.name='Date'][arguments.length=0]",
        ].map(selector => ({ selector, message: 'Use clock.now(), which tests can move.' })),
      ],
    },
  },
  {
    files: ['apps/app/**/*.ts', 'libs/**/*.ts'],
    ignores: ['**/*.test.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: "NewExpression[callee.name='File']",
          message: 'In the phone shell such a file has no data. Use toNamedFile().',
        },
        {
          selector: "MemberExpression[property.name='localeCompare']",
          message: 'Use compareTexts(), so that all lists have the same order.',
        },
        ...[
          'CallExpression[callee.property.name=/^toLocale(Date|Time)?String$/][arguments.length=0]',
          // In the template of a component.
          'TemplateElement[value.raw=/toLocale(Date|Time)?String\\(\\)/]',
        ].map(selector => ({ selector, message: LOCALE_MESSAGE })),
      ],
    },
  },
  {
    files: ['apps/app/**/*.ts', 'libs/**/*.ts'],
    ignores: ['**/*.test.ts'],
    plugins: { baseline },
    rules: {
      // The browsers of "browserslist" in package.json.
      'baseline/use-baseline': [
        'error',
        {
          available: 2023,
          includeWebApis: { preset: 'auto' },
          includeJsBuiltins: { preset: 'auto' },
          // Their uses are safe without them.
          ignoreFeatures: [
            'abortsignal-timeout',
            'intl-segmenter',
            'notifications',
            'requestidlecallback',
          ],
        },
      ],
    },
  },
  // Both linters read the same comments, so neither can tell which of them are unused.
  { linterOptions: { reportUnusedDisableDirectives: 'off' } },
);
