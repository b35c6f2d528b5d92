/*
 * Answers the calls that people make before they have an account: checking a PIN or a join code,
 * verifying an e-mail address and founding a school. Verification keeps no state, because
 * `codeFor` computes the code from the address each time, so sending, checking and founding agree.
 * Founding streams its progress, then the hash of the school, and last a token for its owner.
 */
import { randomInt } from 'node:crypto';
import { RoleFields } from '#domain/role-catalogue/user-role.ts';
import { LandingManager } from '#generated/services/landing_manager';
import { accounts } from '../session/accounts.ts';
import { createSorla } from './create-sorla.ts';
import { outbox } from '../outbox.ts';
import { sorlaRecord, sorlaInfo } from '../sorla/sorla-record.ts';
import { platformService } from '../platform-service.ts';
import { type Member, memberOf } from '../region.ts';
import type { School } from '../school.ts';
import { schoolWithCode } from './join-code.ts';
import { roleSettings, roles } from '../roles/roles.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { sign, writeToken } from '../tokens.ts';

const access = {
  createSorla: 'open',
  verifyPinOrCode: 'open',
  updateActiveCampaign: 'open',
  sendEmailVerification: 'open',
  verifyEmail: 'open',
  verifyPinEmail: 'open',
} as const;

/**
 * Roles with one of these values in `rolefields` let people enter a grade when they join.
 */
const WITH_GRADE: readonly number[] = [RoleFields.GRAD, RoleFields.GRAD_STUDENT];

/**
 * A code with four digits. It is the same in all regions, because the new Sorla may be created in
 * another region than the one that sent the code.
 */
const codeFor = (email: string) =>
  String(1000 + (parseInt(sign(email.trim().toLowerCase()).slice(0, 8), 16) % 9000));

export const landingManager = platformService(LandingManager, access, ({ region }) => {
  function findInvited(pin: string): Member | undefined {
    const member = memberOf(region, accounts(region).findByPin(pin) ?? '');
    // Somebody who is registered no longer counts as invited, so their PIN stops working here, as
    // it does in `createAccount`.
    return member?.person.isRegistered ? undefined : member;
  }

  return {
    async *createSorla(request) {
      yield progress(0.2, 'Checking the details');
      // This calls the imported function, not the method around it, since a method's name isn't a
      // variable in its body. If it refuses the request, it throws, and the client has received
      // only the first progress message.
      const { school, owner } = createSorla(region, request, codeFor);
      // Long enough for the progress to be visible.
      await new Promise(resolve => setTimeout(resolve, 300));
      yield progress(1, 'Done');
      yield { progressResponses: { case: 'sorlaDetails', value: { sorlaHash: school.hash } } };
      // The token holds the two fields that `findMember` in serve-hosted.ts reads when a token
      // from a sign-in is exchanged for an ID token.
      const customAuthToken = writeToken({ country: region.country, personHash: owner.hash });
      yield { progressResponses: { case: 'creatorAuth', value: { customAuthToken } } };
    },

    verifyPinOrCode({ pinOrCode }) {
      const text = pinOrCode.trim().toUpperCase();
      // The PIN is tried first, so it wins if a school has the same text as its join code.
      const invited = findInvited(text);
      if (invited) {
        const value = { ...describe(invited.school), confirmEmail: true };
        return { details: { case: 'pin', value } };
      }
      const school = schoolWithCode(region, text);
      const value = school && describe(school);
      // If no role can join with the code, the code isn't accepted.
      return value?.allowedRoleTypeInfo.length ? { details: { case: 'code', value } } : {};
    },

    updateActiveCampaign: ({ event, dealid }) => ({
      dealid: dealid || `deal-${randomInt(1_000_000)}`,
      stage: event,
    }),

    sendEmailVerification({ email }) {
      // The newest message goes to the front. The remainder of a division by 9000 is 0 to 8999, so
      // the code lies between 1000 and 9999 and has four digits.
      outbox(region).unshift({ to: email, subject: 'Your code', text: `It is ${codeFor(email)}.` });
      return {};
    },

    verifyEmail: ({ email, verificationCode }) => ({
      emailVerified: codeFor(email) === verificationCode,
    }),

    // Without an invited person the left side is undefined, which never equals a text, so the
    // answer is false.
    verifyPinEmail: ({ email, pin }) => ({
      matched: findInvited(pin)?.person.email === email.trim().toLowerCase(),
    }),
  };
});

const progress = (progressPercentage: number, progressName: string) => ({
  progressResponses: {
    case: 'progressUpdate' as const,
    value: { progressPercentage, progressName },
  },
});

/** Returns what people see of a school before they join. */
function describe(school: School) {
  // Each grade counts once, and people without a grade are left out. The result is sorted by
  // number below, so that "9" comes before "10", which a sort by text would reverse.
  const grades = new Set([...school.people.values()].map(({ grade }) => grade).filter(Boolean));
  return {
    sorlaName: sorlaRecord(school).name,
    // A path relative to the asset host.
    sorlaLogo: sorlaInfo(school).sorlaLogo.replace(/^\//, ''),
    sorlaType: sorlaSettings(school).sorlaType,
    allowedRoleTypeInfo: roles(school)
      .filter(({ type }) => roleSettings(school)[type]?.joinViaCode)
      .map(({ type, name, rolefields }) => ({
        roleType: type,
        roleName: name,
        allowGradeInput: WITH_GRADE.includes(rolefields),
      })),
    gradeOptions: [...grades].sort((a, b) => Number(a) - Number(b)),
  };
}
