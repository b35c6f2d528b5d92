import { expect, it } from 'vitest';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { testPlatform } from '../test-platform.ts';
import { inboxOf } from './inbox.ts';
import { type NotificationContent, notify } from './notify.ts';

it.each<[ModuleToggleKey, Partial<NotificationContent>]>([
  [ModuleToggleKey.HALLPASS_ENABLED, { notificationType: 'HALL_PASS_GRANTED' }],
  [ModuleToggleKey.TRACKING_ENABLED, { notificationType: 'BM_PRAISE' }],
  [ModuleToggleKey.FLEX_TIME_ENABLED, { notificationType: 'FLEX_TIME_ACTIVITY_ASSIGNED' }],
  [
    ModuleToggleKey.COMMUNITY_ENABLED,
    { action: { case: 'actionGroupContent', value: { groupHash: 'garden-club' } } },
  ],
])('while %s is off, neither sends nor lists %j', (module, about) => {
  const { school } = testPlatform([]);
  const { featureToggle } = sorlaSettings(school);
  const person = school.people.get('theo-lindqvist')!;
  const send = (title: string) => notify(school, [person], { title, ...about });
  const titles = () => inboxOf(school, person).map(({ title }) => title);

  send('Before');
  notify(school, [person], { title: 'Something else' });
  expect(titles().slice(0, 2)).toEqual(['Something else', 'Before']);
  featureToggle[module] = false;
  send('Meanwhile');
  expect(titles()[0]).toBe('Something else');
  expect(titles()).not.toContain('Before');
  featureToggle[module] = true;
  expect(titles().slice(0, 2)).toEqual(['Something else', 'Before']);
});
