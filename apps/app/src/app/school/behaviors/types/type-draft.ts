import { hidden, maxLength, schema, validate } from '@angular/forms/signals';
import type { MessageInitShape } from '@bufbuild/protobuf';
import {
  PARENT_NOTICE_DEFAULT_BODY,
  ParentNoticeTemplate,
} from '#domain/behavior/parent-notice.ts';
import { isEmail } from '#domain/email/is-email.ts';
import type { RestrictionSchema } from '#generated/membership_list';
import type { ConsequenceType, PbisType } from '#generated/pbis';
import { requiredText } from '#ui/form/required-text.ts';
import type { RestrictionValue } from '#ui/restriction/restriction-kinds.ts';
import { wholeNumber } from '../form-rules.ts';
import { TypeFieldMessages as messages } from './type-messages.ts';

/**
 * The kinds of restrictions for the people who assign the type. Staff have no grades and no
 * stickers.
 */
export const RESTRICTION_KINDS = ['roles', 'userLists', 'membershipList'] as const;

/** Messages contain 0 for an empty form field. */
export const unlessZero = (value = 0): number | null => value || null;

function toLookDraft(type?: PbisType | ConsequenceType) {
  return {
    categoryId: type?.categoryId ?? 0,
    name: type?.name ?? '',
    /** If empty, the category's icon is used. */
    iconType: type?.iconType ?? '',
    /** If empty, the category's color is used. */
    iconColor: type?.iconColor ?? '',
    points: unlessZero(type?.points),
  };
}

function toNoticeDraft(type?: PbisType | ConsequenceType) {
  return {
    sendParentEmail: type?.sendParentEmail ?? false,
    subject: type?.emailTemplate?.subject || ParentNoticeTemplate.SUBJECT,
    body: type?.emailTemplate?.body || PARENT_NOTICE_DEFAULT_BODY,
    sendParentSms: type?.sendParentSms ?? false,
    sms: type?.smsTemplate?.body || ParentNoticeTemplate.BODY,
    sendAdminEmail: type?.sendAdminEmail ?? false,
    adminEmail: type?.adminEmail ?? [],
  };
}

export type LookDraft = ReturnType<typeof toLookDraft>;
export type NoticeDraft = ReturnType<typeof toNoticeDraft>;

/** The fields that the editors of behavior types and consequence types share. */
export interface TypeDraft extends LookDraft, NoticeDraft {
  restriction: RestrictionValue | undefined;
}

export const toTypeDraft = (type?: PbisType | ConsequenceType): TypeDraft => ({
  ...toLookDraft(type),
  ...toNoticeDraft(type),
  restriction: type?.restriction,
});

export function fromTypeDraft(draft: TypeDraft) {
  return {
    categoryId: draft.categoryId,
    name: draft.name.trim(),
    iconType: draft.iconType,
    iconColor: draft.iconColor,
    points: draft.points ?? 0,
    sendParentEmail: draft.sendParentEmail,
    emailTemplate: { subject: draft.subject, body: draft.body },
    sendParentSms: draft.sendParentSms,
    smsTemplate: { body: draft.sms },
    sendAdminEmail: draft.sendAdminEmail,
    adminEmail: draft.sendAdminEmail ? [...draft.adminEmail] : [],
    // An empty restriction removes the stored one, while a missing one would keep it.
    restriction: (draft.restriction ?? {}) as MessageInitShape<typeof RestrictionSchema>,
  };
}

export const lookRules = schema<LookDraft>(look => {
  requiredText(look.name);
  maxLength(look.name, 25);
  wholeNumber(look.points);
  validate(look.iconColor, ({ value }) =>
    /^(#[\da-f]{3,8})?$/i.test(value())
      ? undefined
      : { kind: 'color', message: messages.INVALID_COLOR },
  );
});

export const noticeRules = schema<NoticeDraft>(notices => {
  hidden(notices.subject, { when: ({ valueOf }) => !valueOf(notices.sendParentEmail) });
  hidden(notices.body, { when: ({ valueOf }) => !valueOf(notices.sendParentEmail) });
  hidden(notices.sms, { when: ({ valueOf }) => !valueOf(notices.sendParentSms) });
  hidden(notices.adminEmail, { when: ({ valueOf }) => !valueOf(notices.sendAdminEmail) });
  requiredText(notices.subject);
  requiredText(notices.sms);
  requiredText(notices.body, { message: messages.BODY_REQUIRED });
  validate(notices.adminEmail, ({ value }) => {
    if (!value().length) return { kind: 'required' };
    return value().every(isEmail) ? undefined : { kind: 'invalidEmails' };
  });
});
