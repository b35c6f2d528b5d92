import { _IdGenerator } from '@angular/cdk/a11y';
import { DialogRef } from '@angular/cdk/dialog';
import {
  Component,
  afterRenderEffect,
  booleanAttribute,
  computed,
  inject,
  input,
} from '@angular/core';
import { SlBtnComponent, type SlBtnVariant } from '../button/sl-btn-component.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import type { LayerContainer } from '../layer/layer-container.ts';
import { LayerTitleDirective } from '../layer/layer-title-directive.ts';

export interface DialogAction<R = unknown> {
  readonly label: string;
  readonly variant?: SlBtnVariant;
  readonly disabled?: boolean;
  readonly loading?: boolean;
  readonly hint?: string;
  /** Puts the button at the other end of the row. */
  readonly isApart?: boolean;
  /**
   * Gives the button the focus when the dialog opens. While it is disabled, the close icon gets it.
   * Defaults to the first button.
   */
  readonly isDefault?: boolean;
  /** The result with which the button closes the dialog. */
  readonly result?: R;
  /** Runs instead of closing the dialog. */
  readonly run?: () => void;
}

const DialogFrameLabels = { CLOSE: 'Close' } as const;

/** The frame of all dialogs: a heading, a text, further content and a row of buttons. */
@Component({
  selector: 'sl-dialog-frame',
  imports: [LayerTitleDirective, SlBtnComponent, SlIconComponent],
  templateUrl: './dialog-frame-component.html',
  styleUrl: './dialog-frame-component.css',
  host: { '[class.centered]': 'centered()' },
})
export class DialogFrameComponent<R = unknown> {
  private readonly layer = inject<DialogRef<R>>(DialogRef);

  readonly icon = input<string>();
  readonly iconColor = input<string>();
  readonly image = input<string>();
  readonly heading = input<string>();
  readonly message = input<string>();
  readonly actions = input<readonly DialogAction<R>[]>([]);
  /** Centers the text, for news. Questions are aligned to the left. */
  readonly centered = input(false, { transform: booleanAttribute });
  readonly hasCloseIcon = input(true, { transform: booleanAttribute });
  readonly closeIconResult = input<R>();

  protected readonly labels = DialogFrameLabels;
  protected readonly messageId = inject(_IdGenerator).getId('sl-dialog-message-');
  protected readonly isCloseDefault = computed(() =>
    this.actions().some(({ isDefault, disabled }) => isDefault && disabled),
  );

  constructor() {
    const container = this.layer.containerInstance as unknown as LayerContainer;
    afterRenderEffect(() => container.describeBy(this.message() ? this.messageId : null));
  }

  protected choose({ result, run }: DialogAction<R>): void {
    if (run) run();
    else this.layer.close(result);
  }

  protected close(): void {
    this.layer.close(this.closeIconResult());
  }
}
