/*
 * Answers the calls for signing in, joining and kiosk PINs. Each way of signing in turns its
 * proof, such as a password or a token, into a person's hash with the region's accounts, finds the
 * school where that person is a member, and leaves the reply to `signInReply`. Failed sign-ins
 * mostly return an error status instead of throwing. Passwords and kiosk PINs belong to the
 * region's accounts, so a change counts in all its schools.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import { StatusCode } from '#generated/common';
import { LoginManager } from '#generated/services/login_manager';
import { clock } from '../clock.ts';
import { accounts, createKioskPin } from './accounts.ts';
import { callerOf, schoolOfCaller } from '../caller.ts';
import { createAccount } from '../landing/create-account.ts';
import { hasUnreadMessages } from '../messaging/conversations.ts';
import { takesPart } from '../messaging/may-message.ts';
import { unviewedNotificationsOf } from '../notifications/inbox.ts';
import { outbox, resetMail } from '../outbox.ts';
import { hasLeft } from '../people/has-left.ts';
import { groupListView } from '../groups/group-views.ts';
import { platformService } from '../platform-service.ts';
import { mayWork, memberOf, membershipsOf } from '../region.ts';
import { kioskAccountOf, maySetUpKiosk, ownerOfKiosk } from './kiosk-account-of.ts';
import { signInReply } from './sign-in-reply.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { readToken } from '../tokens.ts';

const staff = [Permission.HALL_PASS_MANAGE] as const;
/**
 * A kiosk itself checks its PIN or has it mailed, so being signed in is enough for that. Seeing or
 * replacing the PIN takes the permission for hall passes.
 */
const access = {
  login: 'open',
  kioskLogin: 'open',
  rosterstreamLogin: 'open',
  internalServiceLogin: 'open',
  validate: 'open',
  email: 'open',
  pin: 'open',
  createAccount: 'open',
  logout: 'open',
  forgotPassword: 'open',
  resetPassword: 'open',
  retrievePin: 'open',
  getKioskPin: staff,
  resetKioskPin: staff,
  validateKioskPin: 'signed in',
  forgotKioskPin: 'signed in',
  onStartup: 'signed in',
} as const;

const INACTIVE = "This account is inactive. Your school's office can activate it again.";

const refused = (message: string) => ({ status: StatusCode.ERROR, reason: { message } });

export const loginManager = platformService(LoginManager, access, school => {
  const { region } = school;
  const { accountOf, findByEmail, findByPin, isRegistered, ...known } = accounts(region);

  /** Returns the person who signed in through another service. */
  function findBySso(token: string) {
    const { provider = '', email = '' } = readToken(token)?.sso ?? {};
    const identity = `${provider}:${email}`;
    // The address may have belonged to somebody else when the identity was linked. Its present
    // holder comes first, and nobody is signed in as another person after the holder has left.
    const hash =
      findByEmail(email) ??
      (region.schools.some(one => hasLeft(one, email))
        ? undefined
        : known.findByIdentity(identity));
    const member = hash ? memberOf(region, hash) : undefined;
    // An identity alone doesn't admit somebody who was invited but hasn't registered. `isLinked`
    // is false if only the address has matched.
    return hash && member?.person.isRegistered
      ? { member, isLinked: accountOf(hash).identities.has(identity) }
      : undefined;
  }

  return {
    login({ email, password }) {
      const hash = findByEmail(email);
      // An unknown address, an unregistered person and a wrong password get the same answer.
      if (!hash || !isRegistered(hash) || accountOf(hash).password !== password)
        return refused('That e-mail address and password do not match.');
      // A person without a membership that can be used is told so only after their password has
      // matched.
      const member = memberOf(region, hash);
      return member ? signInReply(member) : refused(INACTIVE);
    },

    kioskLogin({ email, pin }) {
      const hash = findByEmail(email) ?? '';
      // Somebody may be a teacher in one school and a parent in the other.
      const owner = membershipsOf(region, hash).find(
        one => mayWork(one.person) && maySetUpKiosk(one.school, one.person),
      );
      // Without an owner the first test already decides. `accountOf` creates an account for any
      // hash that it doesn't know, so it must not be reached for an unknown address.
      if (!owner?.person.isRegistered || accountOf(hash).kioskPin !== pin) {
        return refused('That e-mail address and kiosk PIN do not match.');
      }
      // Each login builds the kiosk account anew from the owner's present record. It keeps its
      // hash and the date it joined.
      const kiosk = kioskAccountOf(owner.school, owner.person);
      return signInReply({ school: owner.school, person: kiosk });
    },

    rosterstreamLogin({ code }) {
      const found = findBySso(code);
      return found ? signInReply(found.member) : refused('Your school does not know you.');
    },

    internalServiceLogin() {
      throw new ConnectError('There are no keys for services', Code.Unauthenticated);
    },

    // Accepts two kinds of tokens: the identity from another service, and the platform's own
    // token, which continues a session.
    validate({ identityToken, customOauthToken }) {
      const { country, sorla, exp = 0, sso } = readToken(identityToken) ?? {};
      if (sso || customOauthToken) {
        const found = findBySso(customOauthToken || identityToken);
        if (!found) return { status: StatusCode.ERROR };
        // True if the person was found by address and this identity isn't linked to their account
        // yet. Without `sso` in the identity token it stays false.
        const newAuthProvider = !!sso && !found.isLinked;
        return { ...signInReply(found.member), newAuthProvider };
      }
      // `exp` is in seconds, so 1000 is compared as 1,000,000 milliseconds. An unreadable token
      // has no country and fails the first test, so `sorla!` isn't read for it.
      const hash =
        country === region.country && exp * 1000 > clock.now().getTime()
          ? sorla!.person.personHash
          : '';
      // The membership is looked up again, so the reply has the person's present school and role,
      // not those in the token.
      const member = memberOf(region, hash);
      return member ? signInReply(member) : { status: StatusCode.ERROR };
    },

    email({ email }) {
      const hash = findByEmail(email);
      if (!hash) return { status: StatusCode.ERROR };
      // Exactly one of the two is true: registered people have a password, invited ones still need
      // their PIN.
      return { needsPassword: isRegistered(hash), needsPin: !isRegistered(hash) };
    },

    // Checks an invitation without using it up. If an address or a reset token comes along, it
    // must lead to the same person as the PIN; otherwise the reply is empty.
    pin({ pin, choice }) {
      const hash = findByPin(pin);
      const proof =
        choice.case === 'resetToken'
          ? known.findByResetToken(choice.value)
          : findByEmail(choice.value ?? '');
      // People who have entered only the PIN haven't given their address yet.
      if (!hash || isRegistered(hash) || (choice.value && proof !== hash)) return {};
      // `findByPin` returns only people for whom `memberOf` finds a membership, so there is one
      // here.
      const { school: joined, person } = memberOf(region, hash)!;
      return {
        valid: true,
        personName: `${person.firstName} ${person.lastName}`,
        sorlaName: sorlaRecord(joined).name,
        email: person.email,
      };
    },

    createAccount(request) {
      const member = createAccount(region, request);
      return member ? signInReply(member) : { status: StatusCode.ERROR };
    },

    logout: () => ({}),

    forgotPassword({ email }) {
      const person = memberOf(region, findByEmail(email) ?? '')?.person;
      if (!person?.isRegistered) return refused('Nobody has this e-mail address.');
      // The mail goes to the address on record, and its link lasts an hour.
      outbox(region).unshift(resetMail(person.email, known.createResetToken(person.hash)));
      return {};
    },

    // Only checks the link: the token isn't spent and the password stays as it is.
    resetPassword: ({ resetToken }) =>
      known.findByResetToken(resetToken) ? {} : refused('The link has expired.'),

    // The PIN opens the account, so only the invitation and the school's office tell it.
    retrievePin() {
      throw new ConnectError('The PIN is in the invitation', Code.PermissionDenied);
    },

    getKioskPin: (_, context) => ({ pin: accountOf(callerOf(context).hash).kioskPin }),

    resetKioskPin(_, context) {
      const pin = createKioskPin();
      accountOf(callerOf(context).hash).kioskPin = pin;
      return { pin };
    },

    // The caller may be the kiosk or its owner. `ownerOfKiosk` leads from the kiosk to the owner
    // and returns other people unchanged, so the PIN is compared with the owner's in both cases.
    validateKioskPin: ({ pin }, context) => ({
      valid: accountOf(ownerOfKiosk(school, callerOf(context).hash)).kioskPin === pin,
    }),

    forgotKioskPin(_, context) {
      // A kiosk has no address of its own, so the mail must go to its owner.
      const owner = ownerOfKiosk(school, callerOf(context).hash);
      const { email } = school.people.get(owner)!;
      outbox(region).unshift({
        to: email,
        subject: 'Your kiosk PIN',
        text: `It is ${accountOf(owner).kioskPin}.`,
      });
      return {};
    },

    // Unread messages are looked up only for people who take part in messaging; for others the
    // answer is false.
    onStartup: (_, context) => ({
      sorlaGroups: groupListView(schoolOfCaller(context)!, callerOf(context)),
      unreadNotifications: unviewedNotificationsOf(school, callerOf(context)),
      hasUnreadDirectMessages:
        takesPart(school, callerOf(context)) && hasUnreadMessages(school, callerOf(context).hash),
    }),
  };
});
