/*
 * Pins down which menu entries a user gets, as a table of role, facts about the content and
 * expected names. Each row builds the metadata and a permission check from its role, then compares
 * the names as one string. The rows cover authorship, reports, contents in programs, recurring
 * events and types with limits on editing.
 */
import { create } from '@bufbuild/protobuf';
import { expect, test } from 'vitest';
import { Permission } from '#domain/role/permission.ts';
import { ContentMetadataSchema } from '#generated/content_base';
import { contentMenuEntries } from './content-menu-entries.ts';

const AUTHORS = ['CONTENT_POST_CREATE', 'CONTENT_EVENT_CREATE', 'CONTENT_REPORT_CREATE'] as const;
/**
 * The reviewer lacks the create permissions, so a reported content gives this role "Keep &
 * Resolve" and nothing else.
 */
const ROLES = {
  member: AUTHORS,
  reviewer: ['CONTENT_REPORTS_MANAGE'],
  manager: [
    ...AUTHORS,
    'CONTENT_REPORTS_MANAGE',
    'CONTENT_DELETE_OTHERS',
    'SORLA_CONTENT_UPDATE_OTHERS',
    'SORLA_CONTENT_PIN',
  ],
  superAdmin: Object.keys(Permission) as (keyof typeof Permission)[],
} as const;

const own = { authorPersonHash: 'me' };
/**
 * In a program, a member's own content loses "Edit", and even the manager is left with "Report";
 * only the superAdmin row keeps both "Delete" and "Edit".
 */
const inProgram = { ...own, programContextHash: 'program' };
/**
 * One date of a series. If its contentContextHash is "series" too, it is the series itself, and
 * the plain "Delete" disappears beside "Delete Recurring Event".
 */
const occurrence = {
  ...own,
  typeString: 'event',
  recurringEventContentHash: 'weekly',
  recurringEventContextHash: 'series',
};

// prettier-ignore
test.each([
  ['member',     own,                                             'Delete, Edit, Report'],
  ['member',     {},                                              'Report'],
  ['member',     { isReported: true },                            ''],
  ['member',     { ...own, sorlaDesignerContent: true },          'Delete, Report'],
  ['member',     inProgram,                                       'Delete, Report'],
  ['member',     occurrence,                                      'Delete, Delete Recurring Event, Edit, Report, Edit Recurring Event'],
  ['member',     { ...occurrence, contentContextHash: 'series' }, 'Delete Recurring Event, Edit, Report, Edit Recurring Event'],
  ['member',     { ...own, typeString: 'challenge' },             'Delete, Report'],
  ['member',     { ...own, typeString: 'challenge', disableActions: true }, 'Delete, Edit, Report'],
  ['reviewer',   { isReported: true },                            'Keep & Resolve'],
  ['manager',    { isReported: true },                            'Delete & Resolve, Edit, Keep & Resolve'],
  ['manager',    { isReported: true, disableDelete: true },       'Edit, Keep & Resolve'],
  ['manager',    inProgram,                                       'Report'],
  ['superAdmin', { ...inProgram, pinEndTimestamp: 1n },           'Debug, Unpin, Delete, Edit, Report'],
  ['superAdmin', { typeString: 'file' },                          'Debug, Delete, Report'],
  ['superAdmin', { typeString: 'challenge_response' },            'Debug, Delete, Report'],
] as const)('a %s with %o gets: %s', (role, facts, names) => {
  // The type is "post" unless the row names another. Any authorPersonHash in the facts makes the
  // user the author, and the facts are spread last so that a row's isReported replaces the default
  // false.
  const entries = contentMenuEntries({
    metadata: create(ContentMetadataSchema, { typeString: 'post', ...facts }),
    isAuthor: 'authorPersonHash' in facts,
    // Translates the role's permission names into values, as the code under test asks by value.
    has: permission => ROLES[role].some(name => Permission[name] === permission),
    isReported: false,
    ...facts,
  });
  // Joining the names also checks their order; an empty menu gives an empty string.
  expect(entries.map(({ name }) => name).join(', ')).toBe(names);
});
