/*
 * Checks which hosts a configuration adds to the policy, and that an empty one adds none.
 */
import { expect, it } from 'vitest';
import { type PolicyConfig, contentSecurityPolicy } from './content-security-policy.ts';

it('allows no other host without a configuration', () => {
  // `http` also matches "https". Without a configuration there is no "frame-src" at all, which
  // leaves frames to "default-src".
  expect(contentSecurityPolicy({}, 'n')).not.toMatch(/http|frame-src/);
});

// A row sets one key and names a whole directive that must follow from it. The first row repeats a
// URL to show that its host is listed once.
it.each<[PolicyConfig, string]>([
  [
    { countryAppUrls: [{ apiUrl: 'https://api.example' }, { apiUrl: 'https://api.example' }] },
    "connect-src 'self' https://api.example",
  ],
  [{ assetUrlPrefix: 'https://cdn.example/a/' }, "img-src 'self' data: blob: https://cdn.example"],
  [
    { errorMonitoringDsn: 'https://key@errors.example/7' },
    "connect-src 'self' https://errors.example",
  ],
  [{ videoHosts: ['https://upload.example/v1'] }, "connect-src 'self' https://upload.example"],
  [
    { webFontUrl: 'https://fonts.example/css?family=' },
    "style-src 'self' 'nonce-n' https://fonts.example",
  ],
  [{ webFontUrl: 'https://fonts.example/css?family=' }, "font-src 'self' https://fonts.example"],
  [
    { webFontUrl: 'https://fonts.googleapis.com/css?display=swap&family=' },
    "font-src 'self' https://fonts.googleapis.com https://fonts.gstatic.com",
  ],
  [{ firebaseConfig: { authDomain: 'auth.example' } }, 'frame-src https://auth.example'],
])('follows the configuration %j', (config, directive) => {
  // Compares complete directives, so a surplus host makes a row fail as well.
  expect(contentSecurityPolicy(config, 'n').split('; ')).toContain(directive);
});
