/*
 * Condenses a challenge into a mini card with its title and one line of summary. The icon depends
 * on whether the challenge is of the type IMAGE, and only the hash and the title of the content
 * are passed on.
 */
import { Component, computed } from '@angular/core';
import type { ShortChallengeCardView } from '#generated/content_view';
import { SlMiniCardComponent } from '../parts/sl-mini-card-component.ts';
import { ShortCardBase } from '../components/short-card-base.ts';
import { ChallengeCardMessages as messages } from './challenge-card-messages.ts';
import { injectChallengeFacts } from './challenge-facts.ts';

@Component({
  selector: 'sl-challenge-mini-card',
  imports: [SlMiniCardComponent],
  template: `
    <sl-mini-card
      wholeTitle
      [icon]="content().challengeType === 'IMAGE' ? 'sl-camera' : 'sl-challenges-o'"
      [content]="{ contentHash: content().contentHash, title: content().title }"
      [context]="context()"
    >
      <p>{{ summary() }}</p>
    </sl-mini-card>
  `,
})
export class SlChallengeMiniCardComponent extends ShortCardBase<ShortChallengeCardView> {
  private readonly facts = injectChallengeFacts(this.content);

  /**
   * Dropping empty parts avoids a dangling dot: the line is "CHALLENGE · Friday, Mar 6" with a due
   * date and "CHALLENGE" without one.
   */
  protected readonly summary = computed(() =>
    [messages.CHALLENGE, this.facts.dueDate()].filter(Boolean).join(' · '),
  );
}
