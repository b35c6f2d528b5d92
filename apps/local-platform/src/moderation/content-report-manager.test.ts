/*
 * Checks that resolving a report fails once the reported post has been deleted, while the report
 * of a comment below that post can still be resolved.
 */
import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { ContentReportManager } from '#generated/services/content_report_manager';
import '../comments/seed-comments.ts';
import { contentStore } from '../content/content-store.ts';
import { testPlatform } from '../test-platform.ts';
import { contentReportManager } from './content-report-manager.ts';
import { caseOf, recordStep, statusOf } from './moderation-cases.ts';

it('keeps nothing that was deleted meanwhile, but a comment below it', async () => {
  const { school, transportFor } = testPlatform([contentReportManager]);
  const manager = createClient(ContentReportManager, transportFor('ravi-menon'));
  const post = contentStore(school).placements.get('spirit-ideas')!;
  const [contextHash] = post.children;
  // Both cases are opened while the post is still live, so that the deletion comes between report
  // and decision.
  for (const target of [post.contextHash, contextHash!]) {
    recordStep(school, { contextHash: target }, { status: 'REPORTED' });
  }
  post.state = 'deleted';
  await expect(manager.resolve({ contextHash: post.contextHash })).rejects.toMatchObject({
    code: Code.NotFound,
  });
  // The comment's own state is still live, and resolve() looks at that, not at the state of the
  // post above.
  await manager.resolve({ contextHash: contextHash! });
  expect(statusOf(caseOf(school, { contextHash: contextHash! }))).toBe('RESOLVED');
});
