/*
 * Provides the form of a poll: its question, type, choices, background and points. All input lives
 * in the injected draft. The computed values read from it, and the methods for choices write a new
 * list back with `patch`, which in turn updates the limits and hints. The backgrounds come from
 * the shared styles service, which also resolves id 0 to the first style of the library.
 */
import { Component, computed, inject } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { SlBoxSelectComponent } from '#ui/box-select/sl-box-select-component.ts';
import { SlBoxSelectOptionComponent } from '#ui/box-select/sl-box-select-option-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlPollStylePreviewComponent } from '#ui/poll-style-preview/sl-poll-style-preview-component.ts';
import { SlTextareaComponent } from '#ui/rich-text/sl-textarea-component.ts';
import { MentionableDirective } from '#app/community/mentions/components/mentionable-directive.ts';
import { PointsManagerService } from '#app/school/points/points-manager-service.ts';
import { PointsSelectorComponent } from '#app/school/points/components/points-selector-component.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { ComposerDraft } from '../draft/composer-draft.ts';
import { HEADLINE_LIMIT, remainingHint } from '../draft/text-limit.ts';
import { FEWEST_CHOICES, MOST_CHOICES, type PollDraft, PollType, newChoice } from './poll-draft.ts';
import { PollStylesService } from './poll-styles-service.ts';

@Component({
  selector: 'sl-create-poll',
  imports: [
    FormField,
    MentionableDirective,
    PointsSelectorComponent,
    SlBoxSelectComponent,
    SlBoxSelectOptionComponent,
    SlBtnComponent,
    SlIconComponent,
    SlLoadStatusComponent,
    SlPollStylePreviewComponent,
    SlTextareaComponent,
  ],
  templateUrl: './sl-create-poll-component.html',
  styleUrls: ['../composer-form.css', './sl-create-poll-component.css'],
})
export class SlCreatePollComponent {
  protected readonly draft = inject<ComposerDraft<PollDraft>>(ComposerDraft);
  protected readonly library = inject(PollStylesService);
  protected readonly mayGivePoints = inject(PointsManagerService).canCurrentUserAllocatePoints;
  protected readonly messages = ComposerMessages;
  protected readonly limit = HEADLINE_LIMIT;
  protected readonly types = [
    { value: PollType.LIST, icon: 'sl-polls-o', label: ComposerMessages.LIST_POLL },
    { value: PollType.EMOTIVE, icon: 'emotive-great', label: ComposerMessages.EMOTIVE_POLL },
  ];

  protected readonly isList = computed(() => this.draft.value().pollType === PollType.LIST);
  /** Contains the background of a published poll, even if it is no longer offered. */
  protected readonly styles = computed(() => {
    const offered = this.library.styles.value() ?? [];
    // Looks up the saved id rather than the current one, so that the poll's own background stays
    // in the list after the user picks another. A new poll has no saved id and gets the first
    // offered style, which is not added twice because `find` returns the same object.
    const own = this.library.find(this.draft.saved.value()?.pollStyleId ?? 0);
    return own && !offered.includes(own) ? [...offered, own] : offered;
  });
  /**
   * Gives the id of the style that is really used, so a draft with id 0 shows the first background
   * as selected. Null means that no style was found.
   */
  protected readonly styleId = computed(
    () => this.library.find(this.draft.value().pollStyleId)?.pollStyleId ?? null,
  );
  protected readonly questionHint = computed(() =>
    remainingHint(this.draft.value().question, HEADLINE_LIMIT),
  );
  private readonly choices = computed(() => this.draft.value().listPollChoices);
  /**
   * With the limits 2 and 10, a poll of two choices can only grow and a poll of ten can only
   * shrink. `addPollChoice` and `removeChoice` do not check this themselves, so their callers
   * must.
   */
  protected readonly canAdd = computed(() => this.choices().length < MOST_CHOICES);
  protected readonly canRemove = computed(() => this.choices().length > FEWEST_CHOICES);

  constructor() {
    // A background may have been archived since the last poll.
    this.library.styles.reload();
  }

  /**
   * An index outside the list counts as an empty text.
   */
  protected choiceHint(index: number): string {
    return remainingHint(this.choices()[index]?.choiceText ?? '', HEADLINE_LIMIT);
  }

  protected addPollChoice(): void {
    this.draft.patch({ listPollChoices: [...this.choices(), newChoice()] });
  }

  protected removeChoice(index: number): void {
    // Copies the list but keeps the remaining choice objects, by whose identity the form
    // recognises them.
    this.draft.patch({ listPollChoices: this.choices().toSpliced(index, 1) });
  }
}
