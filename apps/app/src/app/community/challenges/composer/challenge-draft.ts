import { Service, computed, inject, linkedSignal, resource, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { toSignal } from '@angular/core/rxjs-interop';
import { form, validate } from '@angular/forms/signals';
import {
  ChallengeColor,
  ChallengePrivacy,
  ChallengeType,
} from '#domain/challenge/challenge-values.ts';
import { isChallengeOpen } from '#domain/challenge/challenge-rules.ts';
import { toDate } from '#domain/date/proto-date-converters.ts';
import { changedFields } from '#domain/equal/changed-fields.ts';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { requiredText } from '#ui/form/required-text.ts';
import { inTurn } from '#app/core/tabs/in-turn.ts';
import { injectDraft } from '#app/core/storage/inject-draft.ts';
import {
  ChallengeContentInfoService,
  type ChallengeRecord,
} from '#app/community/challenge-data/challenge-content-info-service.ts';
import type { CreatedContent } from '#app/community/publishing/created-content-service.ts';
import type { PublishInfo } from '#app/community/publishing/publish-info.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { ChallengesMessages } from '../challenges-messages.ts';

export interface ChallengeDraft extends ChallengeRecord {
  /** The publish settings that the author has changed, by the place of the challenge. */
  readonly publish: Readonly<Record<string, Partial<PublishInfo>>>;
  /** Set if the challenge was saved but could not be placed or was blocked. */
  readonly created: CreatedContent | null;
}

/** The draft of earlier versions, which stored only one for all challenges. */
interface FormerDraft extends Omit<Partial<ChallengeDraft>, 'publish' | 'created'> {
  readonly publish?: Partial<PublishInfo>;
  readonly createdHash?: string;
}

const STORAGE_KEY = 'SorlaChallengeDraft';

const newChallenge = (type: ChallengeType): ChallengeDraft => ({
  contentHash: '',
  contextHash: '',
  title: '',
  body: '',
  dueDate: null,
  type,
  privacy: ChallengePrivacy.PUBLIC,
  color: ChallengeColor.RED,
  commentsAllowed: true,
  requiresApproval: false,
  points: 0,
  allowedRoles: [],
  banner: null,
  badge: null,
  publish: {},
  created: null,
});

/** The types of challenges, by the segment of their details step. */
const TYPE_SEGMENTS: Readonly<Record<string, ChallengeType>> = {
  photo: ChallengeType.IMAGE,
  text: ChallengeType.TEXT,
  video: ChallengeType.VIDEO,
};

/** Follows the details step. In the URL of a new challenge, its type comes after this segment. */
export const PUBLISH_STEP = 'publish';

/** The draft of the open challenge. All steps share it, and every change is saved. */
@Service({ autoProvided: false })
export class ChallengeComposerDraft {
  private readonly challenges = inject(ChallengeContentInfoService);
  private readonly params = toSignal(inject(ActivatedRoute).params, { initialValue: {} });

  /** Empty for a new challenge. */
  readonly contentHash = computed(() => this.param('contentHash'));
  readonly groupHash = computed(() => this.param('groupHash'));
  readonly programHash = computed(() => this.param('programHash'));
  /** Empty in the details step of an existing challenge. */
  readonly step = computed(() => this.param('step'));
  /** The type of a new challenge. */
  private readonly newType = computed(
    () => TYPE_SEGMENTS[this.step()] ?? TYPE_SEGMENTS[this.param('type')] ?? ChallengeType.TEXT,
  );
  readonly detailsStep = computed(() => {
    if (this.contentHash()) return '';
    return Object.keys(TYPE_SEGMENTS).find(key => TYPE_SEGMENTS[key] === this.newType())!;
  });
  /** Identifies the feed, group or program of the challenge. */
  readonly place = computed(() => this.groupHash() || this.programHash() || 'sorla');

  readonly saved = resource({
    params: () => this.contentHash() || undefined,
    loader: ({ params }) => this.challenges.getContentInfo(params),
  });
  private readonly sorlaHash = untracked(inject(SorlaFacade).sorlaInfo)?.hash;
  /** The differences from the saved challenge or from an empty one. */
  private readonly draft = injectDraft<Partial<ChallengeDraft>>({
    key: () => this.keyOf(this.contentHash(), this.newType()),
    empty: () => ({}),
    prepare: store => store.move(STORAGE_KEY, draft => this.adopt(draft as FormerDraft)),
  });
  private readonly base = computed(() => ({
    ...newChallenge(this.newType()),
    ...(this.saved.hasValue() && this.saved.value()),
  }));
  readonly value = linkedSignal<ChallengeDraft>(() => ({ ...this.base(), ...this.draft.value() }), {
    set: changed => this.draft.value.set(changedFields(this.base(), changed)),
  });
  /** The changes as they are stored. They can be read after the composer has closed. */
  readonly stored = this.draft.value.asReadonly();
  /** The publish settings that the author has changed for this place. */
  readonly publish = computed(() => this.value().publish[this.place()] ?? {});
  /** Only the author's changes. A colleague may have changed other fields meanwhile. */
  readonly changes = computed(() => changedFields(this.base(), this.value()));
  readonly exists = computed(() => Object.keys(this.changes()).length > 0);
  readonly isLoaded = computed(
    () => this.draft.isLoaded() && (!this.contentHash() || this.saved.hasValue()),
  );

  readonly fields = form(this.value, challenge => {
    requiredText(challenge.title, { message: ChallengesMessages.TITLE_MISSING });
    requiredText(challenge.body, { message: ChallengesMessages.DESCRIPTION_MISSING });
    validate(challenge.dueDate, ({ value }) => {
      const day = value();
      const isOver = !this.contentHash() && !!day && !isChallengeOpen(toDate(day));
      return isOver ? { kind: 'past', message: ChallengesMessages.DUE_DATE_OVER } : undefined;
    });
  });
  readonly isValid = computed(() => this.fields().valid());

  patch(changes: Partial<ChallengeDraft>): void {
    this.value.update(value => ({ ...value, ...changes }));
  }

  setPublish(changes: Partial<PublishInfo>): void {
    this.patch({ publish: { ...this.value().publish, [this.place()]: changes } });
  }

  /** Stores it at once, because the page may be reloaded while the challenge is being published. */
  async setCreated(created: CreatedContent): Promise<void> {
    // Another tab may have begun the next challenge.
    await this.draft.follow();
    this.patch({ created });
    return this.draft.flush();
  }

  /**
   * Publishes in only one tab at a time. Does nothing if the draft is no longer the same when its turn
   * comes, because another tab has published it. Rejects if that can't be found out.
   */
  publishInTurn(publish: () => Promise<void>): Promise<void> {
    const shown = this.stored();
    return inTurn(this.keyOf(this.contentHash(), this.newType()), async () => {
      if (!(await this.draft.follow())) throw new Error('The draft could not be read again');
      if (this.isSameText(shown)) await publish();
    });
  }

  clear(): Promise<void> {
    return this.draft.clear();
  }

  /** Keeps the next challenge if another tab has begun it in the meantime. */
  async clearPublished(published: Partial<ChallengeDraft>): Promise<void> {
    await this.draft.follow();
    if (this.isSameText(published)) await this.clear();
    else this.draft.value.update(({ created: _, ...next }) => next);
  }

  /** Returns the router commands for a step. */
  linkTo(step: string): unknown[] {
    const group = this.groupHash() && ['g', this.groupHash()];
    const program = this.programHash() && ['p', this.programHash()];
    const action = this.contentHash()
      ? ['edit', this.contentHash(), step].filter(Boolean)
      : ['create', step, ...(step === PUBLISH_STEP ? [{ type: this.detailsStep() }] : [])];
    return ['/challenge', ...(group || program || ['m']), ...action];
  }

  private isSameText(draft: Partial<ChallengeDraft>): boolean {
    const others = { created: null, publish: null };
    return isDeepEqual({ ...this.stored(), ...others }, { ...draft, ...others });
  }

  private adopt({ publish = {}, createdHash, ...draft }: FormerDraft) {
    const created = createdHash ? { contentHash: createdHash } : null;
    const changed = { ...draft, publish: { [this.place()]: publish }, created };
    return [this.keyOf(draft.contentHash, draft.type), changed] as const;
  }

  /** The key of a new challenge contains the Sorla, because the uploaded pictures belong to it. */
  private keyOf(contentHash = '', type: string = ChallengeType.TEXT): string {
    return `${STORAGE_KEY}:${contentHash || `~${this.sorlaHash}:${type}`}`;
  }

  private param(name: string): string {
    return (this.params() as Readonly<Record<string, string>>)[name] ?? '';
  }
}
