/*
 * Previews the challenge and edits its color and publish settings on top of the shared draft. A
 * resource loads the settings editor and the stored settings from the manager that fits the place,
 * and the author's changes in the draft are merged into them. Edits flow back through `keep`,
 * which stores only the differences, and `publish` hands both the merged settings and the
 * differences to the publisher. Until the resource has a value, there are no merged settings and
 * `publish` does nothing.
 */
import { Component, computed, inject, output, resource } from '@angular/core';
import { changedSince } from '#domain/equal/changed-fields.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlExpansionPanelComponent } from '#ui/expansion-panel/sl-expansion-panel-component.ts';
import { protectChanges } from '#ui/leave/protect-changes.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import {
  CHALLENGE_COLORS,
  challengeClrToHex,
  hexToChallengeClr,
} from '#app/community/challenge-data/challenge-colors.ts';
import { SlChallengeShortCardComponent } from '#app/community/content-cards/components/sl-challenge-short-card-component.ts';
import {
  type PublishInfo,
  type PublishInfoEditComponent,
  applyPublishChanges,
  toPublishChanges,
} from '#app/community/publishing/publish-info.ts';
import { ChallengesMessages } from '../challenges-messages.ts';
import { SlColorSelectComponent } from '../library/sl-color-select-component.ts';
import { ChallengeComposerDraft } from './challenge-draft.ts';
import { ChallengePublisher } from './challenge-publisher-service.ts';
import { SlContentManagerPublishInfoEditorComponent } from './sl-content-manager-publish-info-editor-component.ts';

const HEXES = Object.values(CHALLENGE_COLORS);

/** The step with a preview of the challenge, its color and its publish settings. */
@Component({
  selector: 'sl-challenge-publish-step',
  imports: [
    SlBtnComponent,
    SlChallengeShortCardComponent,
    SlColorSelectComponent,
    SlContentManagerPublishInfoEditorComponent,
    SlExpansionPanelComponent,
    SlLoadStatusComponent,
  ],
  templateUrl: './challenge-publish-step-component.html',
  styleUrls: ['./challenge-publish-step-component.css', './step-footer.css'],
})
export class ChallengePublishStepComponent {
  protected readonly draft = inject(ChallengeComposerDraft);
  protected readonly publisher = inject(ChallengePublisher);

  readonly back = output();

  protected readonly messages = ChallengesMessages;
  protected readonly colors = HEXES;
  protected readonly color = computed(() => challengeClrToHex(this.draft.value().color));
  protected readonly nameOf = (hex: string) => hexToChallengeClr(hex).toLowerCase();

  /** The stored publish settings of an existing challenge, and the component that edits them. */
  protected readonly settings = resource({
    // A change of any of these signals runs the loader again, so the settings follow the place and
    // the challenge in the URL.
    params: () => ({
      manager: this.publisher.manager(),
      context: this.publisher.context(),
      contentHash: this.draft.contentHash(),
    }),
    loader: async ({ params: { manager, context, contentHash } }) => {
      // A new challenge has an empty hash, so nothing is requested for it and the manager's
      // defaults apply. They also apply when a manager answers null, as the one for programs does.
      const [editor, stored] = await Promise.all([
        manager.getPublishInfoEditComponent(),
        contentHash ? manager.getPublishInfo(context, contentHash) : null,
      ]);
      return { editor, stored: stored ?? manager.getDefaultPublishInfo() };
    },
  });
  /**
   * Reading `value()` of a failed resource throws, hence the question to `hasValue()` first.
   */
  private readonly stored = computed(() =>
    this.settings.hasValue() ? this.settings.value().stored : undefined,
  );
  /** Merges the author's changes into the stored settings. */
  private readonly info = computed<PublishInfo | undefined>(() => {
    const stored = this.stored();
    return stored && applyPublishChanges(stored, this.draft.publish());
  });

  protected readonly preview = this.publisher.card;

  constructor() {
    // After a reload, nobody would learn whether the challenge was published.
    protectChanges(this.publisher.isPublishing, { isLostBy: () => false });
  }

  protected setColor(hex: string): void {
    this.draft.patch({ color: hexToChallengeClr(hex) });
  }

  protected fill(editor: PublishInfoEditComponent): void {
    // The merged settings come last, so that the editor ends up with the author's changes. Both
    // values exist only after the settings have loaded, so this must not be called earlier.
    editor.setPublishInfo(this.stored()!);
    editor.setPublishInfo(this.info()!);
  }

  protected keep(info: PublishInfo): void {
    const stored = this.stored()!;
    // The settings of failed attempts count as a base too, because the server may have saved them.
    // Compared with the stored settings alone, a field that the author sets back after a failed
    // attempt would look unchanged and would not be sent.
    const changes = changedSince([stored, ...this.publisher.failed()], info);
    this.draft.setPublish(toPublishChanges(stored, changes));
  }

  protected publish(): void {
    const info = this.info();
    if (info) void this.publisher.publish(info, this.draft.publish());
  }
}
