/** The notice that tells parents of a behavior; the fields in braces are filled in when it is sent. */
export const ParentNoticeTemplate = {
  SUBJECT: 'NO REPLY: ${firstName} ${lastName} has been assigned a behavior by ${sorlaName}',
  BODY: 'Hello, your child ${firstName} ${lastName} has been assigned ${typeName} at ${sorlaName}',
} as const;

export const PARENT_NOTICE_DEFAULT_BODY = `${ParentNoticeTemplate.BODY}.`;
