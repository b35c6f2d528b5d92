import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { create } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { ShortEventCardViewSchema } from '#generated/content_view';
import { contentSession } from '#app/community/testing/content-session.ts';
import { SlEventFactsComponent } from './sl-event-facts-component.ts';

const at = (day: number, hour = 0) => BigInt(new Date(2026, 2, day, hour).getTime());

it.each([
  [at(6, 20), at(6, 22), false, 'Friday, 8:00 PM - 10:00 PM'],
  [at(6, 20), at(7), false, 'Friday, 8:00 PM until Saturday, Mar 7 12:00 AM'],
  [at(6, 20), 0n, false, 'Friday, 8:00 PM'],
  [at(6), at(7), true, 'Friday, All Day Event'],
  [at(6), at(8), true, 'Friday, All Day until Saturday, Mar 7'],
])(
  'says when an event begins and ends (%#)',
  async (startTimestamp, endTimestamp, allDay, text) => {
    await contentSession('theo-lindqvist');
    const event = create(ShortEventCardViewSchema, { startTimestamp, endTimestamp, allDay });
    const fixture = TestBed.createComponent(SlEventFactsComponent, {
      bindings: [inputBinding('content', () => event), inputBinding('showRange', () => true)],
    });
    await fixture.whenStable();
    const card = fixture.nativeElement as HTMLElement;
    expect(card.querySelector('p')!.textContent).toBe(text);
  },
);
