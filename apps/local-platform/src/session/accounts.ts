import { randomBytes, randomInt } from 'node:crypto';
import { FtueKey } from '#domain/ftue/ftue-key.ts';
import { clock } from '../clock.ts';
import { personEmailChanged, storePerson } from '../people/people-events.ts';
import { memberOf, membershipsOf, regionData } from '../region.ts';
import { SSO_PEOPLE } from './sso-people.ts';

/** The initial password and kiosk PIN of all people. */
export const DEMO_PASSWORD = 'maple';
export const DEMO_KIOSK_PIN = '246810';

/** The first two digits of a PIN usually identify the region. The other six are random. */
const PIN_STARTS = { CAN: '42', USA: '62', INTL: '42' };

const SSO_PROVIDERS = ['google', 'microsoft', 'clever'];

const RESET_TOKEN_LIFETIME = 60 * 60 * 1000;

interface Account {
  password: string;
  kioskPin: string;
  logins: number;
  /** The person's identities at other services, such as "google:dele@…". */
  readonly identities: Set<string>;
  /** The first-use screens that the person has seen. */
  readonly seenScreens: Set<string>;
}

/**
 * The accounts for signing in. Each person has one account for all schools of a region. Lookups
 * return only the person's hash, because their role depends on the school: see `memberOf`.
 */
export const accounts = regionData(region => {
  const accountsByHash = new Map<string, Account>();
  const pinsByHash = new Map<string, string>();
  const hashesByPin = new Map<string, string>();
  const resetTokens = new Map<string, { readonly hash: string; readonly expires: number }>();

  const people = () =>
    region.schools.flatMap(school => [...school.people.values()]).filter(one => !one.isArchived);
  const canSignIn = (hash: string) => !!memberOf(region, hash);

  function accountOf(hash: string): Account {
    const account = accountsByHash.get(hash) ?? {
      password: DEMO_PASSWORD,
      kioskPin: DEMO_KIOSK_PIN,
      logins: 0,
      identities: new Set<string>(),
      // The choice of a school is shown only to people who don't belong to one yet.
      seenScreens: new Set<string>([FtueKey.WELCOME_FTUE, FtueKey.WHATS_NEW]),
    };
    accountsByHash.set(hash, account);
    return account;
  }

  function createPin(): string {
    const pin = PIN_STARTS[region.country] + String(randomInt(1_000_000)).padStart(6, '0');
    return hashesByPin.has(pin) ? createPin() : pin;
  }

  function pinOf(hash: string): string {
    const pin = pinsByHash.get(hash) ?? createPin();
    pinsByHash.set(hash, pin);
    hashesByPin.set(pin, hash);
    return pin;
  }

  function findByEmail(email: string): string | undefined {
    const wanted = email.trim().toLowerCase();
    return wanted ? people().find(one => one.email === wanted)?.hash : undefined;
  }

  function findByPin(pin: string): string | undefined {
    const hash = hashesByPin.get(pin.trim()) ?? '';
    return canSignIn(hash) ? hash : undefined;
  }

  const findByIdentity = (identity: string): string | undefined =>
    people().find(({ hash }) => accountOf(hash).identities.has(identity))?.hash;

  /** Whether the person has accepted an invitation. */
  const isRegistered = (hash: string): boolean =>
    membershipsOf(region, hash).some(({ person }) => person.isRegistered);

  /** The service may have given the identity of somebody who has left to another person. */
  function link(hash: string, identity: string): void {
    for (const { identities } of accountsByHash.values()) identities.delete(identity);
    accountOf(hash).identities.add(identity);
  }

  /**
   * Called when the person has chosen a password or signed in through another service. From then on
   * they belong to their schools.
   */
  function register(hash: string, password: string): void {
    if (password) accountOf(hash).password = password;
    for (const school of region.schools) {
      const person = school.people.get(hash);
      if (!person || person.isRegistered) continue;
      school.people.set(hash, { ...person, isRegistered: true });
      accountOf(hash).seenScreens.clear();
    }
  }

  /** All schools know a person by the same address. */
  function changeEmail(hash: string, email: string): void {
    for (const school of region.schools) {
      const person = school.people.get(hash);
      if (person && person.email !== email) storePerson(school, { ...person, email });
    }
  }

  function createResetToken(hash: string, lifetime = RESET_TOKEN_LIFETIME): string {
    const token = randomBytes(16).toString('hex');
    resetTokens.set(token, { hash, expires: clock.now().getTime() + lifetime });
    return token;
  }

  function findByResetToken(token: string): string | undefined {
    const { hash = '', expires = 0 } = resetTokens.get(token) ?? {};
    return expires > clock.now().getTime() && canSignIn(hash) ? hash : undefined;
  }

  /** Ends the PIN and the links that were sent to an address. */
  function endInvitation(hash: string): void {
    hashesByPin.delete(pinsByHash.get(hash) ?? '');
    pinsByHash.delete(hash);
    for (const [token, one] of resetTokens) if (one.hash === hash) resetTokens.delete(token);
  }

  /** The link can be used for only one password. */
  const spendResetToken = (token: string) => resetTokens.delete(token);

  for (const { email, isLinked } of SSO_PEOPLE) {
    const hash = isLinked && findByEmail(email);
    if (hash) for (const provider of SSO_PROVIDERS) link(hash, `${provider}:${email}`);
  }

  return {
    accountOf,
    pinOf,
    findByEmail,
    findByPin,
    findByIdentity,
    isRegistered,
    link,
    register,
    changeEmail,
    createResetToken,
    findByResetToken,
    endInvitation,
    spendResetToken,
  };
});

// The old address may be that of somebody else.
personEmailChanged.on(({ region }, { after }) => accounts(region).endInvitation(after.hash));

export const createKioskPin = () => String(randomInt(100_000, 1_000_000));
