import {
  Component,
  type ElementRef,
  afterRenderEffect,
  computed,
  input,
  model,
  output,
  viewChild,
} from '@angular/core';
import { IMAGE_UPLOAD_ACCEPT } from '#domain/file/matches-accept.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlFileInputComponent } from '#ui/file-input/sl-file-input-component.ts';
import { growWithText } from '#ui/form/grow-with-text.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { SlPersonAvatarComponent } from '#app/session/person-avatar/sl-person-avatar-component.ts';
import { MessagingMessages } from '../messaging-messages.ts';

/** The field for a new message. The photo button is replaced by "Send" once there is text. */
@Component({
  selector: 'sl-dm-composer',
  imports: [SlBtnComponent, SlFileInputComponent, SlPersonAvatarComponent, SlSpinnerComponent],
  template: `
    @if (disabledReason(); as reason) {
      <p role="status">{{ reason }}</p>
    }
    <sl-person-avatar noDisplayName borderless />
    <label class="field">
      <textarea
        #field
        rows="1"
        enterkeyhint="send"
        [attr.aria-label]="messages.PLACEHOLDER"
        [placeholder]="messages.PLACEHOLDER"
        [disabled]="!!disabledReason()"
        [value]="text()"
        (input)="text.set(field.value)"
        (keydown.enter)="sendOnEnter($event)"
      ></textarea>
      @if (canSend()) {
        <span class="side-note">{{ messages.ENTER_TO_SEND }}</span>
      }
    </label>
    @if (canSend()) {
      <sl-btn icon="publish-o" [canGrow]="false" (pressed)="submit()">{{ messages.SEND }}</sl-btn>
    } @else if (isUploading()) {
      <span class="uploading" role="status">
        <sl-spinner /><span class="visually-hidden">{{ messages.UPLOADING }}</span>
      </span>
    } @else {
      <sl-file-input
        displayStyle="ICON"
        icon="sl-add-photo"
        multiple
        [accept]="accept"
        [disabled]="!!disabledReason()"
        (valueChange)="sendFiles.emit($event)"
      >
        {{ messages.ATTACH }}
      </sl-file-input>
    }
  `,
  styleUrl: './dm-composer-component.css',
})
export class DmComposerComponent {
  readonly text = model.required<string>();
  readonly disabledReason = input<string>();
  readonly isUploading = input(false);
  readonly sendText = output<string>();
  readonly sendFiles = output<readonly File[]>();

  private readonly field = viewChild.required<ElementRef<HTMLTextAreaElement>>('field');
  protected readonly accept = IMAGE_UPLOAD_ACCEPT;
  protected readonly canSend = computed(() => !!this.text().trim() && !this.disabledReason());
  protected readonly messages = MessagingMessages;

  constructor() {
    afterRenderEffect(() => {
      this.text();
      growWithText(this.field().nativeElement);
    });
  }

  focus(): void {
    this.field().nativeElement.focus();
  }

  /** Shift+Enter starts a new line, and an input method uses Enter to confirm a word. */
  protected sendOnEnter(event: Event): void {
    if ((event as KeyboardEvent).isComposing) return;
    event.preventDefault();
    this.submit();
  }

  protected submit(): void {
    if (!this.canSend()) return;
    const text = this.text().trim();
    this.text.set('');
    // The binding misses text that was typed and sent between two renderings, so clear the field
    // directly.
    this.field().nativeElement.value = '';
    this.sendText.emit(text);
    this.focus();
  }
}
