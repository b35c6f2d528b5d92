import { belongsOnlyTo } from '../people/has-left.ts';
import { mayWorkIn } from '../region.ts';
import type { School } from '../school.ts';
import { type PreferenceId, preferences } from '../session/preferences.ts';

/**
 * Everything that a school sends to people, with the preference by which they can switch it off.
 * Mails to parents about their children aren't here, because the office has a switch for them.
 */
const SWITCHES = {
  /** A notification on the device. */
  push: 'pushNotifications',
  /** What an open page needs to stay up to date. It shows no notification. */
  'live data': undefined,
  /** A post or other content by mail. */
  post: 'emailNotifications',
  /** The mail with an alert. */
  alert: undefined,
  text: undefined,
  invitation: undefined,
  report: undefined,
  /** The mail to administrators about a behavior. */
  behavior: undefined,
} satisfies Record<string, PreferenceId | undefined>;

type Sending = keyof typeof SWITCHES;

/**
 * Whether a school sends this to a person. Those who have left or whose account is inactive get
 * nothing. The bell doesn't ask, so that it has kept everything when they return.
 */
export function isReachable(school: School, personHash: string, what: Sending): boolean {
  const preference = SWITCHES[what];
  return (
    mayWorkIn(school, personHash) &&
    (!preference || preferences(school.region).of(personHash)[preference] !== false)
  );
}

/** Returns the addresses on a list of recipients to which a school sends this, each only once. */
export const reachableAddresses = (
  school: School,
  addresses: readonly string[],
  what: Sending,
): string[] =>
  distinctAddresses(addresses).filter(
    address => !belongsOnlyTo(school, address, ({ hash }) => !isReachable(school, hash, what)),
  );

/** Returns each address once, although some may be written in capitals. */
export const distinctAddresses = (addresses: readonly string[]): string[] =>
  [...new Set(addresses.map(address => address.trim().toLowerCase()))].filter(Boolean);
