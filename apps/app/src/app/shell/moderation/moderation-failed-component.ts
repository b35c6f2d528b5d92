import { DIALOG_DATA } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { type DialogAction, DialogFrameComponent } from '#ui/dialog/dialog-frame-component.ts';
import type { ModerationLine } from './failed-moderation.ts';
import { ModerationFailedMessages } from './moderation-failed-messages.ts';

export interface ModerationFailedData {
  readonly lines: readonly ModerationLine[];
  readonly canPublish: boolean;
  readonly canEdit: boolean;
}

export type ModerationFailedAnswer = 'delete' | 'publish' | 'edit';

/** Tells authors why their content was blocked, and asks what to do with it. */
@Component({
  selector: 'sl-moderation-failed',
  imports: [DialogFrameComponent],
  template: `
    <sl-dialog-frame
      centered
      icon="warning-o"
      iconColor="var(--sl-color-warn)"
      [heading]="messages.HEADLINE"
      [hasCloseIcon]="false"
      [actions]="actions"
    >
      @for (line of data.lines; track $index) {
        @let parts = line.text.split('{value}');
        <p>
          {{ parts[0] }}
          @if (parts.length > 1) {
            <strong>{{ line.value }}</strong>{{ parts[1] }}
          }
        </p>
      }
      <p class="advice">
        {{ messages.AI_DESC_GENERAL }}
        {{ data.canPublish ? messages.AI_CAN_POST_ANYWAYS : messages.AI_NO_POST }}
      </p>
    </sl-dialog-frame>
  `,
  styles: `
    .advice {
      margin-top: 0.5rem;
      color: var(--sl-text-muted);
    }
  `,
})
export class ModerationFailedComponent {
  protected readonly data = inject<ModerationFailedData>(DIALOG_DATA);
  protected readonly messages = ModerationFailedMessages;
  protected readonly actions: DialogAction<ModerationFailedAnswer>[] = [
    { label: ModerationFailedMessages.DELETE, variant: 'destructive', result: 'delete' },
    ...(this.data.canPublish
      ? [
          {
            label: ModerationFailedMessages.PUBLISH,
            variant: 'outlined',
            result: 'publish',
          } as const,
        ]
      : []),
    ...(this.data.canEdit
      ? [{ label: ModerationFailedMessages.EDIT, isDefault: true, result: 'edit' } as const]
      : []),
  ];
}
