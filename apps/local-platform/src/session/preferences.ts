import { regionData } from '../region.ts';

/** The preferences that each person can change. */
export const PREFERENCES = [
  {
    id: 'directMessaging',
    name: 'Direct messages',
    description: 'Others can write to me',
    category: 'Messages',
    value: true,
  },
  {
    id: 'emailNotifications',
    name: 'Email notifications',
    description: 'News also come by email',
    category: 'Notifications',
    value: true,
  },
  {
    id: 'pushNotifications',
    name: 'Push notifications',
    description: 'News appear on my phone',
    category: 'Notifications',
    value: true,
  },
] as const;

export type PreferenceId = (typeof PREFERENCES)[number]['id'];

type Value = boolean | string;

/** The changed preferences of each person, by their hash. They apply in all schools of a region. */
export const preferences = regionData(() => {
  const chosen = new Map<string, Readonly<Record<string, Value>>>();
  const defaults = Object.fromEntries(PREFERENCES.map(({ id, value }) => [id, value as Value]));
  return {
    of: (hash: string) => chosen.get(hash) ?? defaults,
    choose(hash: string, id: string, value: Value) {
      chosen.set(hash, { ...(chosen.get(hash) ?? defaults), [id]: value });
    },
    reset: (hash: string) => chosen.delete(hash),
  };
});
