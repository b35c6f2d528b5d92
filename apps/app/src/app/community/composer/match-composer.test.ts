/*
 * Checks how `readComposerPath` splits a path into its parts, and which paths it refuses.
 */
import { expect, it } from 'vitest';
import { readComposerPath } from './match-composer.ts';

// `toMatchObject` compares just the listed keys, so a row may leave out what it does not test.
it.each([
  ['create/post', { action: 'create', typeString: 'post', contentHash: '', placementHash: '' }],
  ['m/create/poll', { context: 'sorla', contentHash: '' }],
  ['p/create/event/abc', { context: 'program', contentHash: '', placementHash: 'abc' }],
  ['edit/post/c', { action: 'edit', contentHash: 'c', placementHash: '' }],
  ['g/edit/post/c/x', { context: 'group', contentHash: 'c', placementHash: 'x' }],
  ['preview/post', { action: 'preview', contentHash: '' }],
  ['p/preview/post/abc', { contentHash: '', placementHash: 'abc' }],
  ['p/preview/post/c/abc', { contentHash: 'c', placementHash: 'abc' }],
])('reads %s', (path, params) => {
  expect(readComposerPath(path.split('/'))).toMatchObject(params);
});

// Most rows have a wrong number of hashes: 'p/create/post', for example, lacks the program.
it.each([
  '',
  'm',
  'post',
  'm/create',
  'create/post/c',
  'm/edit/post/c',
  'p/create/post',
  'x/create/post',
])('refuses %s', path => {
  expect(readComposerPath(path.split('/'))).toBeUndefined();
});
