/*
 * Checks which list of roles decides whether somebody may comment, and when ownership or a
 * permission overrides the lists.
 */
import { expect, test } from 'vitest';
import { roleFromType } from '../role-catalogue/role-from-type.ts';
import type { Actor } from '../role/actor.ts';
import type { SorlaRoleType } from '../role/sorla-role-type.ts';
import { type CommentingRules, mayComment } from './may-comment.ts';

const actor = (role: SorlaRoleType): Actor => ({
  role,
  // Takes the permissions from the real role catalogue, so a change there can alter these results.
  has: permission => roleFromType(role).permissions.includes(permission),
});
const teachersOnly = { contentRoles: ['TEACHER'] };
const group = (rank: 'OWNER' | 'MEMBER', allowedCommentingRoleTypes: string[] = []) => ({
  group: { rank, allowedCommentingRoleTypes },
});

// A group's empty list admits nobody but owners and superadmins: it does not fall back to the
// Sorla's list, as an empty content list would.
test.each<[string, SorlaRoleType, Partial<CommentingRules>, boolean]>([
  ["the Sorla's list", 'STUDENT', {}, true],
  ["the Sorla's list", 'PARENT', {}, false],
  ["the content's list over the Sorla's", 'STUDENT', teachersOnly, false],
  ["the content's list over the group's", 'TEACHER', { ...teachersOnly, ...group('MEMBER') }, true],
  ["the group's list over the Sorla's", 'PARENT', group('MEMBER', ['PARENT']), true],
  ["a group's empty list", 'STUDENT', group('MEMBER'), false],
  ['owning the group', 'STUDENT', { ...teachersOnly, ...group('OWNER') }, true],
  ['owning the group without the permission', 'READ_ONLY', group('OWNER'), false],
  ['no list', 'SUPERADMIN', teachersOnly, true],
])('by %s, %s', (_, role, rules, expected) => {
  // READ_ONLY is on the Sorla's list, so its refusal below can only come from the missing
  // permission.
  const defaults = { contentRoles: [], group: undefined, sorlaRoles: ['STUDENT', 'READ_ONLY'] };
  expect(mayComment(actor(role), { ...defaults, ...rules })).toBe(expected);
});
