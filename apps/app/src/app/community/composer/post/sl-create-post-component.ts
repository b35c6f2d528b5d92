/*
 * Provides the form of a post: its pictures, a headline and a body, all bound to fields of the
 * injected draft. One permission decides whether the headline appears at all, another whether the
 * body accepts rich content. An existing post with pictures starts with a preview in place of the
 * upload list. Pressing the preview switches to the list for good, since nothing sets
 * `showSingleImage` back to true. That flag is the only state the component keeps itself.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { toAssetUrl } from '#ui/asset/asset-url.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlTextareaComponent } from '#ui/rich-text/sl-textarea-component.ts';
import { SlFileInputUploadManyComponent } from '#ui/upload/sl-file-input-upload-many-component.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { SlBodyInputComponent } from '#app/community/body-input/components/sl-body-input-component.ts';
import { MentionableDirective } from '#app/community/mentions/components/mentionable-directive.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { ComposerDraft } from '../draft/composer-draft.ts';
import { BODY_LIMIT, HEADLINE_LIMIT, remainingHint } from '../draft/text-limit.ts';
import type { PostDraft } from './post-content-draft-service.ts';

@Component({
  selector: 'sl-create-post',
  imports: [
    FormField,
    HasPermissionPipe,
    MentionableDirective,
    SlBodyInputComponent,
    SlFileInputUploadManyComponent,
    SlIconComponent,
    SlTextareaComponent,
  ],
  template: `
    <form>
      @if (showSingleImage()) {
        <button type="button" class="pictures" (click)="showSingleImage.set(false)">
          <img alt="" [src]="firstPictureUrl()" />
          <span class="overlay"><sl-icon iconName="camera-o" />{{ messages.CHANGE_PICTURES }}</span>
          @if (otherPictures() > 0) {
            <span class="other-images-count">{{ messages.MORE_PICTURES(otherPictures()) }}</span>
          }
        </button>
      } @else {
        <sl-file-input-upload-many [formField]="draft.fields.assets" />
      }
      @if ('CONTENT_POST_SET_TITLE' | hasPermission) {
        <sl-textarea
          allowedTags="sl-mention"
          slMentionable2="inline"
          [label]="messages.HEADLINE"
          [multiline]="false"
          [maxlength]="headlineLimit"
          [hint]="headlineHint()"
          [formField]="draft.fields.title"
          [class.sl-draft-dirty]="draft.isFieldDirty('title')"
        />
      }
      <sl-body-input
        [placeholder]="messages.POST_BODY"
        [maxlength]="bodyLimit"
        [richContent]="'CONTENT_HTML_INCLUDE' | hasPermission"
        [formField]="draft.fields.body"
        [class.sl-draft-dirty]="draft.isFieldDirty('body')"
      />
    </form>
  `,
  styleUrls: ['../composer-form.css', './sl-create-post-component.css'],
})
export class SlCreatePostComponent {
  protected readonly draft = inject<ComposerDraft<PostDraft>>(ComposerDraft);
  protected readonly messages = ComposerMessages;
  protected readonly headlineLimit = HEADLINE_LIMIT;
  protected readonly bodyLimit = BODY_LIMIT;

  /**
   * Has to be declared before `showSingleImage`, which reads it while the component is being
   * constructed. That happens once, so the draft must already contain the pictures by then;
   * pictures that are added later do not bring the preview back. Null is treated as an empty list.
   */
  private readonly pictures = computed(() => this.draft.value().assets ?? []);
  /**
   * An existing post first shows one of its pictures. Pressing it opens the list of all pictures.
   */
  protected readonly showSingleImage = signal(
    !!this.draft.contentHash && this.pictures().length > 0,
  );
  /**
   * The template reads this only while the preview is shown. The empty path covers a list without
   * pictures.
   */
  protected readonly firstPictureUrl = computed(() => toAssetUrl(this.pictures()[0] ?? ''));
  /**
   * Counts the pictures behind the preview: three pictures give 2. One picture gives 0 and an
   * empty list -1, and the template shows no number for either.
   */
  protected readonly otherPictures = computed(() => this.pictures().length - 1);
  protected readonly headlineHint = computed(() =>
    remainingHint(this.draft.value().title, HEADLINE_LIMIT),
  );
}
