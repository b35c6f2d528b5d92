import { smallSorlaOf } from './seed/small-sorlas.ts';
import { accounts } from './session/accounts.ts';
import { regionData } from './region.ts';

/** A mail or text message of the backend. It is stored instead of being sent. */
export interface Mail {
  readonly to: string;
  readonly subject: string;
  readonly text: string;
  /** The path within the application to which its link leads. */
  readonly link?: string;
}

/**
 * The newest come first. At the start there are some invitations, and a mail for resetting a
 * password whose link has expired.
 */
export const outbox = regionData((region): Mail[] => {
  const { pinOf, createResetToken } = accounts(region);
  return region.schools
    .filter(school => !smallSorlaOf(school))
    .flatMap(({ seededName: name, people }) => {
      const members = [...people.values()];
      const invited = members
        .filter(({ email, isRegistered }) => email && !isRegistered)
        .slice(0, 4);
      const forgetful = members.find(({ role }) => role === 'OWNER');
      return [
        ...invited.map(({ email, hash }) => invitationMail({ name }, email, pinOf(hash))),
        ...(forgetful ? [resetMail(forgetful.email, createResetToken(forgetful.hash, 0))] : []),
      ];
    });
});

export const invitationMail = (
  { name }: { readonly name: string },
  to: string,
  pin: string,
): Mail => ({
  to,
  subject: `Join ${name}`,
  text: `Your PIN is ${pin}.`,
  link: `/landing2/join/choice?pin=${pin}&email=${encodeURIComponent(to)}`,
});

export const resetMail = (to: string, token: string): Mail => ({
  to,
  subject: 'Choose a new password',
  text: 'This link is good for one hour.',
  link: `/landing/reset/${token}`,
});
