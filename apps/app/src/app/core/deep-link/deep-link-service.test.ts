import { expect, it } from 'vitest';
import { signInResultOf, targetOf } from './deep-link-service.ts';

const clicked = { '+clicked_branch_link': true, '~channel': 'mail', $og_title: 'Hello' };

it.each([
  ['an ordinary start', { route: '/hall-pass' }, undefined],
  ['a link without a page', clicked, undefined],
  [
    'a link with parameters',
    { ...clicked, route: '/hall-pass', tab: '2' },
    { route: '/hall-pass', queryParams: { route: '/hall-pass', tab: '2' } },
  ],
  ['a path', { ...clicked, $deeplink_path: 'people' }, { route: '/people', queryParams: {} }],
  [
    'the way out of the sign-in',
    { ...clicked, route: '/landing/x' },
    { route: '/home', queryParams: {} },
  ],
  [
    'an invitation',
    { ...clicked, $deeplink_path: 'landing2/join/choice', pin: 62100000 },
    { route: '/landing2/join/choice', queryParams: { pin: '62100000' } },
  ],
  [
    'a mail about a new password',
    { ...clicked, $deeplink_path: 'landing/reset/t0ken' },
    { route: '/landing/reset/t0ken', queryParams: {} },
  ],
  [
    'the return of the broker',
    { ...clicked, $deeplink_path: 'landing/email/rosterstream-callback', code: '7' },
    { route: '/landing/email/rosterstream-callback', queryParams: { code: '7' } },
  ],
])('reads %s', (_, link, target) => {
  expect(targetOf(link)).toEqual(target);
});

it.each([
  [
    'com.sorla.app://sso?provider=clever&accessToken=a%2Fb&state=7',
    { provider: 'clever', accessToken: 'a/b', state: '7' },
  ],
  ['com.sorla.app://sso?error=denied', { error: 'denied' }],
  ['com.sorla.app://google/link?deep_link_id=https%3A%2F%2Fsorla.example%2F__%2Fauth', undefined],
  ['com.sorla.app://open', undefined],
])('reads the result of a sign-in from %s', (url, result) => {
  expect(signInResultOf(url)).toEqual(result);
});
