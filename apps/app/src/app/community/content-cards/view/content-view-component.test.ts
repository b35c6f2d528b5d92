/*
 * Runs the content view against the local platform and checks what opening a post does to state
 * outside the view. The first test covers the mark of a blocked post, the second the comments on
 * the card in the feed. Both prepare the shared services first, then open the post and look at
 * those services again.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { beforeEach, expect, it, vi } from 'vitest';
import { commentKind } from '#local-platform/comments/comment-manager.ts';
import { contentStore, place, save } from '#local-platform/content/content-store.ts';
import { CardUpdatesService } from '#app/community/content/card-updates-service.ts';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import { ModerationFailedService } from '#app/shell/moderation/moderation-failed-service.ts';
import ContentViewComponent from './content-view-component.ts';

const POST = 'library-hours';
/**
 * Empty, so whatever card() returns beyond it was added by CardUpdatesService.
 */
const SHORT_VIEW = {};
const BLOCKED = {
  allPassed: false,
  allTextContentPassed: false,
  allImageContentPassed: true,
  allImageTextContentPassed: true,
  tags: ['rudeword'],
  imageTags: [],
};

/**
 * Sets the input that the route would set and waits until the loading has settled.
 */
async function openPost() {
  const fixture = TestBed.createComponent(ContentViewComponent);
  fixture.componentRef.setInput('hash', POST);
  await fixture.whenStable();
}

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [{ provide: ActivatedRoute, useValue: { snapshot: {} } }],
  });
});

// The mark must go once the loaded post is live and stay while it is still blocked.
it.each([
  ['theo-lindqvist', 'live', false],
  ['ravi-menon', 'live', false],
  ['ravi-menon', 'blocked', true],
] as const)(
  '%s opens a once blocked post that is now %s (still marked: %s)',
  async (person, state, isMarked) => {
    const { school } = await contentSession(person);
    const reports = TestBed.inject(ContentReportService);
    // Answers "delete" at once, so the test doesn't wait for a user.
    vi.spyOn(TestBed.inject(ModerationFailedService), 'show').mockResolvedValue('delete');
    reports.handleVerdict(BLOCKED, { contextHash: POST });
    // Changes the stored post after the verdict, so in the live cases the mark is out of date when
    // the view opens.
    Object.assign(contentStore(school).placements.get(POST)!, { state });

    // The spy still calls the real method.
    const announced = vi.spyOn(TestBed.inject(CardUpdatesService), 'update');
    await openPost();

    expect(announced).toHaveBeenCalled();
    expect(!!reports.getDeletedReasons(POST)).toBe(isMarked);
  },
);

it('brings new comments to the card in the feed', async () => {
  const { school } = await contentSession('theo-lindqvist');
  const card = () => TestBed.inject(CardUpdatesService).apply(POST, SHORT_VIEW);
  expect(card().commentList).toBeUndefined();
  // Another page about the post has kept a copy, which is older than the comment.
  const query = { contextHash: POST, storeData: true };
  await TestBed.inject(ContentDataCacheService).getData(query);
  const comment = save(school, commentKind, { hash: 'ravi-menon' }, 'At last!');
  // The comment is placed after the copy was cached, so the count of 1 can only come from a newer
  // load.
  place(school, comment, { type: 'context', hash: POST });
  await openPost();
  expect(card()).toMatchObject({ totalCommentCount: 1, commentList: [{ body: 'At last!' }] });
});
