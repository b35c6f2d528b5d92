import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { expect, it, vi } from 'vitest';
import { contentStore } from '../../../../../../local-platform/src/content/content-store.ts';
import { CardUpdatesService, ContentReportService } from '#app/community/content';
import { contentSession } from '#app/community/testing';
import { ModerationFailedService } from '#app/shell/moderation';
import ContentViewComponent from './content-view-component.ts';

const POST = 'library-hours';
const BLOCKED = {
  allPassed: false,
  allTextContentPassed: false,
  allImageContentPassed: true,
  allImageTextContentPassed: true,
  tags: ['rudeword'],
  imageTags: [],
};

it.each([
  ['theo-lindqvist', 'live', false],
  ['ravi-menon', 'live', false],
  ['ravi-menon', 'blocked', true],
] as const)(
  '%s opens a once blocked post that is now %s (still marked: %s)',
  async (person, state, isMarked) => {
    TestBed.configureTestingModule({
      providers: [{ provide: ActivatedRoute, useValue: { snapshot: {} } }],
    });
    const { school } = await contentSession(person);
    const reports = TestBed.inject(ContentReportService);
    vi.spyOn(TestBed.inject(ModerationFailedService), 'show').mockResolvedValue(false);
    reports.handleVerdict(BLOCKED, { contextHash: POST });
    Object.assign(contentStore(school).placements.get(POST)!, { state });

    const announced = vi.spyOn(TestBed.inject(CardUpdatesService), 'update');
    const fixture = TestBed.createComponent(ContentViewComponent);
    fixture.componentRef.setInput('hash', POST);
    await fixture.whenStable();

    expect(announced).toHaveBeenCalled();
    expect(!!reports.getDeletedReasons(POST)).toBe(isMarked);
  },
);
