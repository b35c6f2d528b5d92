import { Service, computed, inject, linkedSignal, resource } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { toSignal } from '@angular/core/rxjs-interop';
import { form, required, validate } from '@angular/forms/signals';
import {
  ChallengeColor,
  ChallengePrivacy,
  ChallengeType,
} from '#domain/challenge/challenge-values.ts';
import { isChallengeOpen } from '#domain/challenge/challenge-rules.ts';
import { toDate } from '#domain/date/proto-date-converters.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import { changedFields } from '#domain/equal/changed-fields.ts';
import { injectDraft } from '#app/core/storage/inject-draft.ts';
import {
  ChallengeContentInfoService,
  type ChallengeRecord,
} from '#app/community/challenge-data/challenge-content-info-service.ts';
import type { PublishInfo } from '#app/community/publishing/publish-info.ts';
import { ChallengesMessages } from '../challenges-messages.ts';

export interface ChallengeDraft extends ChallengeRecord {
  /** What the author has set in the publish settings. */
  readonly publish: Partial<PublishInfo>;
  /** Set when the challenge was saved and could not be placed: the next attempt only places it. */
  readonly createdHash: string;
}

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
  createdHash: '',
});

/** The steps of the details, by the type of challenge that they stand for. */
export const TYPE_SEGMENTS: Readonly<Record<string, ChallengeType>> = {
  photo: ChallengeType.IMAGE,
  text: ChallengeType.TEXT,
  video: ChallengeType.VIDEO,
};

/** The challenge that is being composed. All steps share it, and every change is saved. */
@Service({ autoProvided: false })
export class ChallengeComposerDraft {
  private readonly challenges = inject(ChallengeContentInfoService);
  private readonly params = toSignal(inject(ActivatedRoute).params, { initialValue: {} });

  /** Empty for a new challenge. */
  readonly contentHash = computed(() => this.param('contentHash'));
  readonly groupHash = computed(() => this.param('groupHash'));
  readonly programHash = computed(() => this.param('programHash'));
  /** Empty in the details of an edited challenge. */
  readonly step = computed(() => this.param('step'));

  readonly saved = resource({
    params: () => this.contentHash() || undefined,
    loader: ({ params }) => this.challenges.getContentInfo(params),
  });
  /** What differs from the saved or the empty challenge, with the type and the hash of the challenge. */
  private readonly draft = injectDraft<Partial<ChallengeDraft>>({
    key: () => 'SorlaChallengeDraft',
    empty: () => ({}),
  });
  /** A stored draft of another challenge, or of another type, counts as none. */
  private readonly stored = computed(() => {
    const stored = this.draft.value();
    const type = TYPE_SEGMENTS[this.step()];
    const isSame =
      (stored.contentHash ?? '') === this.contentHash() && (!type || stored.type === type);
    return isSame ? stored : {};
  });
  private readonly base = computed(() => {
    const type = TYPE_SEGMENTS[this.step()] ?? this.stored().type ?? ChallengeType.TEXT;
    return { ...newChallenge(type), ...(this.saved.hasValue() && this.saved.value()) };
  });
  readonly value = linkedSignal<ChallengeDraft>(() => ({ ...this.base(), ...this.stored() }), {
    set: changed => {
      const { contentHash, type } = changed;
      this.draft.value.set({ ...changedFields(this.base(), changed), contentHash, type });
    },
  });
  /** What the author has set. The rest may have been changed by somebody else meanwhile. */
  readonly changes = computed(() => changedFields(this.base(), this.value()));
  readonly exists = computed(() => Object.keys(this.changes()).length > 0);
  readonly isLoaded = computed(
    () => this.draft.isLoaded() && (!this.contentHash() || this.saved.hasValue()),
  );

  readonly fields = form(this.value, challenge => {
    required(challenge.title, { message: ChallengesMessages.TITLE_MISSING });
    validate(challenge.body, ({ value }) =>
      stripHtml(value()).trim()
        ? undefined
        : { kind: 'required', message: ChallengesMessages.DESCRIPTION_MISSING },
    );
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

  clear(): Promise<void> {
    return this.draft.clear();
  }

  private param(name: string): string {
    return (this.params() as Readonly<Record<string, string>>)[name] ?? '';
  }
}
