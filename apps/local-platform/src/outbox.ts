import { smallSorlaOf } from './seed/small-sorlas.ts';
import { accounts } from './session/accounts.ts';
import { regionData } from './region.ts';

/** What the backend has sent, instead of sending it. */
export interface Mail {
  readonly to: string;
  readonly subject: string;
  readonly text: string;
  /** Where its link leads within the app. */
  readonly link?: string;
}

/** The newest come first. At the start some people are invited, and one link has expired. */
export const outbox = regionData((region): Mail[] => {
  const { pinOf, createResetToken } = accounts(region);
  return region.schools
    .filter(school => !smallSorlaOf(school))
    .flatMap(({ name, people }) => {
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
