import { Service, computed, inject, untracked } from '@angular/core';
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
import { mergeAudience } from '#domain/equal/merge-audience.ts';
import { requiredText } from '#ui/form/required-text.ts';
import { injectToday } from '#ui/time/inject-today.ts';
import type { DraftStore } from '#app/core/storage/draft-store.ts';
import { injectRecordDraft } from '#app/core/storage/inject-record-draft.ts';
import {
  ChallengeContentInfoService,
  type ChallengeRecord,
} from '#app/community/challenge-data/challenge-content-info-service.ts';
import type { CreatedContent } from '#app/community/publishing/created-content-service.ts';
import {
  createdKeyOf,
  injectPublishingDraft,
} from '#app/community/publishing/inject-publishing-draft.ts';
import { type PublishChanges, withoutPastDates } from '#app/community/publishing/publish-info.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { ChallengesMessages } from '../challenges-messages.ts';
import { toRequest } from './challenge-request.ts';

export interface ChallengeDraft extends ChallengeRecord {
  /** The publish settings that the author has changed, by the place of the challenge. */
  readonly publish: Readonly<Record<string, PublishChanges>>;
}

/** The draft of earlier versions, which stored only one for all challenges. */
interface FormerDraft extends Omit<Partial<ChallengeDraft>, 'publish'> {
  readonly publish?: PublishChanges;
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
  private readonly today = injectToday();
  private readonly params = toSignal(inject(ActivatedRoute).params, { initialValue: {} });

  private readonly prepared = new Map<string, Promise<void>>();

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

  private readonly sorlaHash = untracked(inject(SorlaFacade).sorlaInfo)?.hash;
  private readonly key = computed(() => this.keyOf(this.contentHash(), this.newType()));
  private readonly draft = injectRecordDraft<ChallengeDraft>({
    key: () => this.key(),
    empty: () => newChallenge(this.newType()),
    id: () => this.contentHash(),
    load: async contentHash => ({
      ...newChallenge(this.newType()),
      ...(await this.challenges.getContentInfo(contentHash)),
    }),
    prepare: store => this.prepare(store),
    mergers: { allowedRoles: mergeAudience },
  });
  readonly saved = this.draft.saved;
  readonly value = this.draft.value;
  /**
   * The changes as they are stored, without the publish settings. They can be read after the composer
   * has closed.
   */
  readonly stored = computed(() => {
    const { publish: _, ...text } = this.draft.stored();
    return text;
  });
  private readonly publishing = injectPublishingDraft({
    key: () => this.key(),
    drafts: [this.draft],
    stored: () => this.stored(),
    toSend: () => toRequest(this.value()),
    refresh: isSending => this.refresh(isSending),
    prepare: store => this.prepare(store),
  });
  readonly cleanUp = this.publishing.cleanUp;
  readonly created = this.publishing.created;
  readonly clear = this.publishing.clear;
  readonly clearPublished = this.publishing.clearPublished;
  readonly publishInTurn = this.publishing.publishInTurn;
  readonly publishNew = this.publishing.publishNew;
  /** The publish settings that the author has changed for this place. */
  readonly publish = computed<PublishChanges>(() => {
    const changes = this.value().publish[this.place()] ?? {};
    return this.contentHash() ? changes : withoutPastDates(changes, this.today());
  });
  /** Only the author's changes. A colleague may have changed other fields meanwhile. */
  readonly changes = this.draft.changes;
  readonly refresh = this.draft.refresh;
  readonly exists = computed(() => Object.keys(this.changes()).length > 0 || !!this.created());
  readonly isLoaded = this.publishing.isLoaded;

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

  setPublish(changes: PublishChanges): void {
    this.patch({ publish: { ...this.value().publish, [this.place()]: changes } });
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

  /** Both drafts wait until those of earlier versions have their present keys. */
  private prepare(store: DraftStore): Promise<void> {
    const key = this.key();
    const prepared = this.prepared.get(key) ?? this.moveFormer(store, key);
    this.prepared.set(key, prepared);
    return prepared;
  }

  private async moveFormer(store: DraftStore, key: string): Promise<void> {
    await store.move(STORAGE_KEY, draft => this.adopt(draft as FormerDraft));
    const draft = (await store.read(key)) as { created?: CreatedContent | null } | null;
    if (!draft || !('created' in draft)) return;
    // The note about saved content was a part of the draft.
    const { created, ...text } = draft;
    if (created) store.write(createdKeyOf(key), created, 0);
    store.write(key, text, 0);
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
