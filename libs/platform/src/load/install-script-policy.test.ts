import { expect, it } from 'vitest';
import { isAllowedScript } from './install-script-policy.ts';

it.each([
  ['/worker-AB12CD34.js', true],
  ['https://apis.google.com/js/api.js?onload=__iframefcb123456', true],
  ['https://evil.example/worker-AB12CD34.js', false],
  ['/uploads/worker-AB12CD34.js', false],
  ['https://apis.google.com/js/api.js?onload=a&callback=alert', false],
  ['https://apis.google.com.evil.example/js/api.js?onload=a', false],
  ['data:text/javascript,alert(1)', false],
])('allows the script %s: %s', (url, isAllowed) => {
  expect(isAllowedScript(url)).toBe(isAllowed);
});
