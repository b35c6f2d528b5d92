import angular from 'angular-eslint';
import { defineConfig } from 'eslint/config';
import tseslint from 'typescript-eslint';

// Only Angular's rules, which need no types. The rules for TypeScript are in .oxlintrc.json.
export default defineConfig(
  { ignores: ['libs/generated-grpc-web/'] },
  { files: ['**/*.ts'], extends: [tseslint.configs.base, angular.configs.tsRecommended] },
  {
    files: ['**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
  },
  // Both linters read the same comments, so neither can tell which of them are unused.
  { linterOptions: { reportUnusedDisableDirectives: 'off' } },
);
