import { NgComponentOutlet } from '@angular/common';
import {
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  computed,
  effect,
  inject,
  untracked,
} from '@angular/core';
import { SlAutofocusDirective } from '#ui/autofocus/sl-autofocus-directive.ts';
import { focusFirstError } from '#ui/form/focus-first-error.ts';
import { protectChanges } from '#ui/leave/protect-changes.ts';
import { injectAskToKeepDraft } from '#ui/dialog/inject-ask-to-keep-draft.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import type { OverlayAction } from '#app/shell/overlay/overlay-content.ts';
import { ComposerMessages as messages } from './composer-messages.ts';
import { ComposerRoute } from './composer-route.ts';
import { ComposerDraft } from './draft/composer-draft.ts';
import { DraftPlacer } from './draft/draft-placer.ts';
import { DraftPublisher } from './draft/draft-publisher.ts';
import { PublishOptions } from './draft/publish-options.ts';
import { FIELD_NAME } from './draft/text-limit.ts';
import { ContentDraftPreviewComponent } from './preview/content-draft-preview-component.ts';

interface Step {
  readonly previous: OverlayAction;
  readonly next: OverlayAction;
  onPrevious(): unknown;
  onNext(): unknown;
}

/** The two steps of the composer: the form and the preview. */
@Component({
  selector: 'sl-composer-steps',
  imports: [
    ContentDraftPreviewComponent,
    NgComponentOutlet,
    SlAutofocusDirective,
    SlLoadStatusComponent,
  ],
  providers: [ComposerDraft, DraftPlacer, DraftPublisher, PublishOptions],
  template: `
    <sl-load-status [source]="draft.saved" [failed]="messages.CONTENT_FAILED" />
    <sl-load-status [source]="draft.cleanUp" [failed]="messages.CONTENT_FAILED" />
    @if (draft.isLoaded()) {
      @if (route.isPreview()) {
        <sl-content-draft-preview />
      } @else {
        <div class="form" [inert]="publisher.isPublishing()" slAutofocus onlyGtXs>
          <ng-container *ngComponentOutlet="draft.type.form" />
        </div>
        <p class="missing" role="status">{{ missing() }}</p>
      }
    }
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
    .form {
      display: contents;
    }
    .missing {
      position: sticky;
      bottom: 0;
      padding: 0.75rem 1.5rem;
      background: var(--sl-bg-raised);
      color: var(--sl-text-muted);
    }
    .missing:empty {
      display: none;
    }
    @media (width < 600px) {
      .missing {
        padding-inline: 1rem;
      }
    }
    sl-load-status:not(:empty) {
      padding: 1.5rem;
    }
  `,
  // Enter in a field with one line continues to the next step.
  host: { '(submit)': 'submit($event)' },
})
export class ComposerStepsComponent {
  private readonly askToKeepDraft = injectAskToKeepDraft();
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly options = inject(PublishOptions);
  protected readonly draft = inject<ComposerDraft>(ComposerDraft);
  protected readonly publisher = inject(DraftPublisher);
  protected readonly route = inject(ComposerRoute);
  protected readonly messages = messages;

  private readonly formStep = computed<Step>(() => ({
    previous: { text: messages.CANCEL, icon: 'close' },
    next: {
      text: messages.PREVIEW,
      icon: 'forward',
      disabled: !this.canContinue() && !this.draft.type.explainsErrors,
    },
    onPrevious: () => this.route.close(),
    onNext: () => this.openPreview(),
  }));
  private readonly previewStep = computed<Step>(() => ({
    previous: { text: messages.BACK, icon: 'back', disabled: this.publisher.isPublishing() },
    next: {
      text: this.publisher.label,
      icon: 'publish-o',
      disabled: !this.options.saved.hasValue() || this.publisher.isPublishing(),
    },
    onPrevious: () => this.route.navigate('form', { replaceUrl: true }),
    onNext: () => this.publisher.publish(),
  }));
  readonly step = computed(() => (this.route.isPreview() ? this.previewStep() : this.formStep()));
  readonly title = computed(() =>
    this.route.isPreview() ? messages.PREVIEW : this.draft.type.overlayTitle,
  );

  private readonly canContinue = computed(() => this.draft.isLoaded() && this.draft.isValid());
  private isDiscarded = false;

  /** Explains why "Preview" is disabled. */
  protected readonly missing = computed(() => {
    if (this.draft.type.explainsErrors) return undefined;
    const error = this.draft
      .fields()
      .errorSummary()
      .find(({ message }) => message);
    const name = error?.kind === 'maxLength' && error.fieldTree().metadata(FIELD_NAME)?.();
    return name ? `${name}: ${error.message}` : error?.message;
  });

  constructor() {
    // Deleted only here, because clearing it earlier would send the preview back to the form.
    inject(DestroyRef).onDestroy(() => {
      if (this.isDiscarded) void this.draft.clear();
    });
    // Uploads are lost on a reload, while the rest of the draft is kept.
    protectChanges(this.draft.isUploading, { isLostBy: () => false });
    // After a reload, nobody would learn whether the content was published.
    protectChanges(this.publisher.isPublishing, { isLostBy: () => false });
    // A link or the Back button may open the preview of an incomplete draft, so return to the form.
    effect(() => {
      if (!this.route.isPreview() || !this.draft.isLoaded() || this.publisher.isDone()) return;
      if (!this.draft.isValid())
        untracked(() => void this.route.navigate('form', { replaceUrl: true }));
    });
  }

  /** Asks what to do with a changed draft. Resolves to false if the user stays. */
  async mayLeave(): Promise<boolean> {
    const { isPublishing, isDone } = this.publisher;
    const { isLoaded, isChanged, isUploading, hasLeftovers } = this.draft;
    this.isDiscarded = false;
    if (isDone()) return true;
    // The next text would use the same draft as the one that is being published.
    if (isPublishing()) return false;
    if (!isLoaded()) return true;
    const state = { isChanged: isChanged(), isUploading: isUploading() };
    const answer = await this.askToKeepDraft(state);
    this.isDiscarded = answer === 'discard' || (!!answer && hasLeftovers());
    return !!answer;
  }

  protected submit(event: Event): void {
    event.preventDefault();
    if (!this.route.isPreview() && !this.step().next.disabled) void this.openPreview();
  }

  private async openPreview(): Promise<void> {
    if (!this.canContinue()) {
      this.draft.fields().markAsTouched();
      focusFirstError(this.element, this.injector);
      return;
    }
    const { type, value } = this.draft;
    if (type.complete) this.draft.patch(await type.complete(value()));
    await this.draft.flush();
    await this.route.navigate('preview');
  }
}
