import { Component, computed, inject } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { SlTextareaComponent } from '#ui/rich-text/sl-textarea-component.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { SlBodyInputComponent } from '#app/community/body-input/components/sl-body-input-component.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { ComposerDraft } from '../draft/composer-draft.ts';
import { BODY_LIMIT, HEADLINE_LIMIT, remainingHint } from '../draft/text-limit.ts';
import type { AnnouncementDraft } from './announcement-content-draft-service.ts';

@Component({
  selector: 'sl-create-announcement',
  imports: [FormField, HasPermissionPipe, SlBodyInputComponent, SlTextareaComponent],
  template: `
    <form>
      <sl-textarea
        [label]="messages.HEADLINE"
        [multiline]="false"
        [maxlength]="headlineLimit"
        [hint]="headlineHint()"
        [formField]="draft.fields.title"
        [class.sl-draft-dirty]="draft.isFieldDirty('title')"
      />
      <sl-body-input
        [placeholder]="messages.ANNOUNCEMENT_BODY"
        showRemainingCountTilMaxLength
        [maxlength]="bodyLimit"
        [richContent]="'CONTENT_HTML_INCLUDE' | hasPermission"
        [formField]="draft.fields.body"
        [class.sl-draft-dirty]="draft.isFieldDirty('body')"
      />
    </form>
  `,
  styleUrl: '../composer-form.css',
})
export class SlCreateAnnouncementComponent {
  protected readonly draft = inject<ComposerDraft<AnnouncementDraft>>(ComposerDraft);
  protected readonly messages = ComposerMessages;
  protected readonly headlineHint = computed(() =>
    remainingHint(this.draft.value().title, HEADLINE_LIMIT),
  );
  protected readonly headlineLimit = HEADLINE_LIMIT;
  protected readonly bodyLimit = BODY_LIMIT;
}
