/*
 * Covers a mention from typing to clicking: which text before the caret starts a search, how the
 * service finds groups, and what a rendered mention emits. The first test needs only the pure
 * function, the second a session with backend data, and the third a small host component.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import { MentionClicksDirective } from './components/mention-clicks-directive.ts';
import { MentionSearchService } from './mention-search-service.ts';
import { mentionHtml, mentionSearchIn } from './mention.ts';

test.each([
  ['@', ''],
  ['Thanks @Lucí', 'Lucí'],
  ['theo@maple', undefined],
  ['Ask @Soraya ', 'Soraya '],
  ['@Soraya Ru', 'Soraya Ru'],
  ['@Soraya  Ru', undefined],
  ['@Soraya\nRu', undefined],
  ['@Soraya and @Th', 'Th'],
  ['@ 5 pm', undefined],
])('"%s" before the caret searches for %s', (text, search) => {
  expect(mentionSearchIn(text)).toBe(search);
});

test('groups are found by name and by hash, without asking for people', async () => {
  const { calls } = await contentSession('theo-lindqvist');
  const mentions = TestBed.inject(MentionSearchService);
  const garden = { type: 'group', hash: 'garden-club', displayName: 'Garden Club' };
  // The misspelled "gardn" shows that the match is fuzzy.
  expect(await mentions.findMentionables('gardn', { searchGroups: true })).toMatchObject([garden]);
  expect(await mentions.getMentionable('garden-club')).toMatchObject(garden);
  expect(calls).not.toContain('searchPeopleCollection');
});

@Component({
  imports: [MentionClicksDirective, SafeHtmlDirective],
  template: '<p slMentionClicks [slSafeHtml]="html" (onMentionClicked)="clicked.push($event)"></p>',
})
class ResponseComponent {
  /**
   * The quote and the tag would break the markup if they weren't escaped. The test expects both
   * back unchanged.
   */
  readonly html = mentionHtml('a"b', '<b>Ann');
  readonly clicked: string[] = [];
}

test('a mention answers a click and Enter with its hash', async () => {
  const fixture = TestBed.createComponent(ResponseComponent);
  await fixture.whenStable();
  // The role is added after rendering, so the query finds the mention only once the fixture is
  // stable.
  const mention = (fixture.nativeElement as Element).querySelector<HTMLElement>('[role=link]')!;
  expect(mention.textContent).toBe('@<b>Ann');
  mention.click();
  // It has to bubble, since the listener is on the paragraph around the mention.
  mention.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  expect(fixture.componentInstance.clicked).toEqual(['a"b', 'a"b']);
});
