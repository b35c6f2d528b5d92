import { type MessageInitShape, create } from '@bufbuild/protobuf';
import { BehaviorCategory } from '#domain/behavior/behavior-category.ts';
import { ConsequenceCategoryType, OverdueActionType } from '#domain/behavior/consequence-rules.ts';
import {
  PARENT_NOTICE_DEFAULT_BODY,
  ParentNoticeTemplate,
} from '#domain/behavior/parent-notice.ts';
import { ConsequenceTypeSchema, PbisTypeSchema } from '#generated/pbis';
import { followAddresses } from '../people/follow-addresses.ts';
import { schoolData } from '../school.ts';
import { createCatalogue } from './catalogue.ts';

const { PRAISE, GUIDANCE } = BehaviorCategory;
const { NOTIFICATION, OTHER, DETENTION, REFERRAL, WARNING } = ConsequenceCategoryType;

const NOTICES = {
  emailTemplate: { subject: ParentNoticeTemplate.SUBJECT, body: PARENT_NOTICE_DEFAULT_BODY },
  smsTemplate: { body: ParentNoticeTemplate.BODY },
};
const OFFICE_ONLY = { restriction: { roles: ['OWNER', 'MANAGER'] } };

type Fields<Schema extends typeof PbisTypeSchema | typeof ConsequenceTypeSchema> = Exclude<
  MessageInitShape<Schema>,
  { $typeName: string }
>;

// prettier-ignore
const BEHAVIORS: [name: string, category: number, icon: string, color: string, points: number, Fields<typeof PbisTypeSchema>?][] = [
  ['Helping others', PRAISE, 'heart', '#E91E63', 5],
  ['Great effort', PRAISE, 'star', '#F5A623', 5],
  ['Participation', PRAISE, 'thumbs-up', '#1669F1', 2],
  ['Leadership', PRAISE, 'diamond', '#7B4FD6', 10, { sendParentEmail: true }],
  ['On task', PRAISE, '', '', 1],
  ['Perfect attendance', PRAISE, 'school', '#1CB445', 10, { active: false }],
  ['Tardy', GUIDANCE, 'clock', '#FF6D01', -1, { sendParentEmail: true }],
  ['Phone in class', GUIDANCE, 'mobile', '#0E9AA7', -2],
  ['Disruption', GUIDANCE, 'bell', '', -2],
  ['Missing homework', GUIDANCE, '', '', 0],
  ['Running in the hall', GUIDANCE, 'running', '#1669F1', -1],
  ['Vaping', GUIDANCE, 'smoking', '#D93025', -10, OFFICE_ONLY],
  ['Teamwork', PRAISE, 'diamond', '#0E9AA7', 3],
  ['Good question', PRAISE, 'star', '#7B4FD6', 1],
];

/** The IDs of seeded types that other seeds refer to. */
export const SeededType = { TARDY: 7, PHONE: 8, WARNING: 3, LUNCH: 4, AFTER_SCHOOL: 5 } as const;

const DUE = { enableDueDate: true, sendParentEmail: true };
const ESCALATES = {
  overdueActionId: SeededType.AFTER_SCHOOL,
  overdueActionType: OverdueActionType.ESCALATE,
  overdueActionDueDate: { value: 3 },
};
const ADDS_WARNING = {
  overdueActionId: SeededType.WARNING,
  overdueActionType: OverdueActionType.ADDITIONAL,
};

// prettier-ignore
const CONSEQUENCES: [name: string, category: number, kind: number, icon: string, Fields<typeof ConsequenceTypeSchema>?][] = [
  ['Positive call home', PRAISE, NOTIFICATION, 'heart', { sendParentEmail: true }],
  ['Homework pass', PRAISE, OTHER, 'star', { points: 5, addNotes: false }],
  ['Warning', GUIDANCE, WARNING, 'warning'],
  ['Lunch detention', GUIDANCE, DETENTION, 'clock', { ...DUE, ...ESCALATES }],
  ['After-school detention', GUIDANCE, DETENTION, 'school', DUE],
  ['Office referral', GUIDANCE, REFERRAL, '', { ...DUE, ...ADDS_WARNING }],
  ['In-school suspension', GUIDANCE, DETENTION, 'triangle', { ...DUE, ...OFFICE_ONLY }],
  ['Saturday school', GUIDANCE, DETENTION, 'bell', { ...DUE, active: false }],
];

export const defaultBehaviorTypes = (sorlaId: number) =>
  BEHAVIORS.map(([name, categoryId, iconType, iconColor, points, fields], index) =>
    create(PbisTypeSchema, {
      id: index + 1,
      sorlaId,
      name,
      categoryId,
      iconType,
      iconColor,
      points,
      active: true,
      ...NOTICES,
      ...fields,
    }),
  );

export const behaviorTypes = schoolData(({ id }) =>
  createCatalogue('behavior type', defaultBehaviorTypes(id)),
);

export const consequenceTypes = schoolData(() =>
  createCatalogue(
    'consequence type',
    CONSEQUENCES.map(([name, categoryId, typeId, iconType, fields], index) =>
      create(ConsequenceTypeSchema, {
        id: index + 1,
        name,
        categoryId,
        typeId,
        iconType,
        active: true,
        addNotes: true,
        ...NOTICES,
        ...fields,
      }),
    ),
  ),
);

followAddresses((school, follow) => {
  for (const type of [...behaviorTypes(school).all(), ...consequenceTypes(school).all()])
    type.adminEmail = follow(type.adminEmail);
});
