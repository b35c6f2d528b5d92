import type { TemplateRef } from '@angular/core';
import type { ValidatorFn } from '@angular/forms';
import type { ValueOf } from '#domain/type/value-of.ts';

export const SystemAlertModalType = { DEFAULT: 0, ERROR: 1, WARNING: 2, SUCCESS: 3 } as const;
export type SystemAlertModalType = ValueOf<typeof SystemAlertModalType>;

/** How long a modal without a question stays open, in milliseconds. */
export const SystemAlertModalHangTime = { SHORT: 2000, LONG: 5000 } as const;

/** How long a modal stays open at most, even if it asks a question, in milliseconds. */
export const SystemAlertCloseTimeout = { SHORT: 600, MEDIUM: 1500, LONG: 5000 } as const;

/** How a modal was closed. */
export const SystemAlertCloseEventType = {
  CONFIRM: 'CONFIRM',
  SECONDARY_CONFIRM: 'SECONDARY_CONFIRM',
  CLOSE: 'CLOSE',
  AUTO_DISMISS: 'AUTO_DISMISS',
  CLOSE_ICON: 'CLOSE_ICON',
} as const;
export type SystemAlertCloseEventType = ValueOf<typeof SystemAlertCloseEventType>;

export interface SystemAlertModalData {
  readonly modalType?: SystemAlertModalType;
  readonly heading?: string;
  readonly message?: string;
  readonly subMessage?: string;
  /** Rows of a label and a value. A template as the value gets the `templateContext`. */
  readonly detailedMessage?: readonly (readonly [
    label: string,
    value: string | TemplateRef<unknown>,
  ])[];
  /** A long text that unfolds when its label is pressed. */
  readonly moreText?: { readonly label: string; readonly text: string };
  readonly icon?: string;
  readonly iconColor?: string;
  /** The picture to show if there is no icon. */
  readonly asset?: string;
  readonly input?: { readonly placeholder: string; readonly validators?: ValidatorFn[] };
  /** An empty text hides the button. */
  readonly confirmActionBtn?: string;
  /** Makes the confirming button red. */
  readonly isDestructive?: boolean;
  readonly secondaryConfirmActionBtn?: string;
  readonly closeBtn?: string;
  /** Closes the modal after this time, unless it has a button to confirm. */
  readonly hangTime?: number;
  readonly closeTimeout?: number;
  /** Closes the modal without an answer once its message is no longer true. */
  readonly closeWhen?: Promise<unknown>;
  /** Counts down from this number of seconds. */
  readonly timer?: number;
  readonly onTimerEnd?: () => void;
  readonly disableClose?: boolean;
  /** Set this for a message that appears by itself, as in `OverlayHost.openDialog`. */
  readonly isUnasked?: boolean;
  readonly templateRef?: TemplateRef<unknown>;
  readonly templateContext?: Record<string, unknown>;
}

export interface SystemAlertModalResult {
  readonly type: SystemAlertCloseEventType;
  readonly inputValue?: string;
}

const { DEFAULT, ERROR, SUCCESS, WARNING } = SystemAlertModalType;
export const SYSTEM_ALERT_MODAL_DEFAULTS: Record<SystemAlertModalType, SystemAlertModalData> = {
  [DEFAULT]: { closeBtn: 'Close' },
  [ERROR]: { icon: 'warning-o', iconColor: 'error', closeBtn: 'Close' },
  [WARNING]: { icon: 'sl-warning', iconColor: 'warn', closeBtn: 'Close' },
  [SUCCESS]: { icon: 'resolved-o', iconColor: 'success', closeBtn: 'Close' },
};
