import { expect, it } from 'vitest';
import { targetOf } from './deep-link-service.ts';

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
    'the return of the broker',
    { ...clicked, $deeplink_path: 'landing/email/rosterstream-callback', code: '7' },
    { route: '/landing/email/rosterstream-callback', queryParams: { code: '7' } },
  ],
])('reads %s', (_, link, target) => {
  expect(targetOf(link)).toEqual(target);
});
