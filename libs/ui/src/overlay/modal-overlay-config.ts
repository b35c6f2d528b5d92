/*
 * Defines what an opener can configure and how a closed overlay reports its end.
 * `ModalOverlayService` merges a caller's config over the defaults, while `ModalOverlayRef` looks
 * up the success message by its key. A constant object and a type of the same name together serve
 * as an enum: the object gives the values, the type their union.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import type { ValueOf } from '#domain/type/value-of.ts';

/** How an overlay was closed. */
export const ModalOverlayActionType = {
  BACKDROP_CLICK: 'backdropClick',
  CLOSE: 'close',
  ESCAPE: 'escape',
  SUBMIT: 'submit',
  CREATE: 'create',
  DELETE: 'delete',
  NAVIGATE: 'navigate',
} as const;
export type ModalOverlayActionType = ValueOf<typeof ModalOverlayActionType>;

/**
 * The values are CSS classes, which the service passes on as `backdropClass`.
 */
export const ModalOverlayBackdrop = {
  BLACK: 'primary-overlay-backdrop-black',
  DARK_BLUE: 'primary-overlay-backdrop-dark-blue',
  ORANGE: 'primary-overlay-backdrop-orange',
  LIME: 'primary-overlay-backdrop-lime',
} as const;
export type ModalOverlayBackdrop = ValueOf<typeof ModalOverlayBackdrop>;

/** The color of a module, for the icon beside an overlay's title. */
export const ModalOverlayColor = {
  BLUE: 'blue',
  GREEN: 'green',
  NAVY: 'navy',
  ORANGE: 'orange',
  PINK: 'pink',
  TEAL: 'teal',
  PEOPLE_BLUE: 'people-blue',
  PURPLE: 'purple',
  ALT_TEAL: 'alt-teal',
  ERROR: 'error',
  SUCCESS: 'success',
  WARNING: 'warning',
} as const;
export type ModalOverlayColor = ValueOf<typeof ModalOverlayColor>;

export interface ModalOverlaySuccess {
  readonly iconName: string;
  readonly iconColor: string;
  readonly message?: string;
  readonly showConfetti?: boolean;
  /**
   * Milliseconds until the overlay closes. `ModalOverlayRef` uses 3000 if this is missing.
   */
  readonly hangTime?: number;
}

/** The messages that an overlay can show for a moment after saving. */
export const MODAL_OVERLAY_BEFORE_CLOSE_SUCCESS = {
  hallPassCreated: {
    iconName: 'hallpass',
    iconColor: '#db6578',
    message: 'Hall Pass Created',
    showConfetti: true,
    hangTime: 1500,
  },
  blackOutScheduleCreated: {
    iconName: 'checkmark',
    iconColor: '#2C8DC3',
    message: "You've created a new schedule!",
    showConfetti: true,
    hangTime: 1500,
  },
  blackOutScheduleUpdated: {
    iconName: 'checkmark',
    iconColor: '#2C8DC3',
    message: 'Schedule Saved',
    hangTime: 1500,
  },
} as const satisfies Record<string, ModalOverlaySuccess>;

export interface ModalOverlayConfig<D = unknown> {
  readonly hasBackdrop?: boolean;
  readonly backdrop?: ModalOverlayBackdrop;
  /** If false, the overlay stays open when the page changes. */
  readonly disposeOnNavigation?: boolean;
  readonly minHeight?: string;
  /**
   * Added after the pane's own class, `sl-overlay-pane`. A single string and a list both work, as
   * the service flattens them.
   */
  readonly panelClass?: string | string[];
  /** The data that the component reads from `MODAL_OVERLAY_DATA`. */
  readonly data?: D;
  /**
   * Takes effect only when the overlay is closed with `SUBMIT` or `CREATE`. Other types close it
   * at once.
   */
  readonly beforeCloseSuccess?: keyof typeof MODAL_OVERLAY_BEFORE_CLOSE_SUCCESS;
}

export const MODAL_OVERLAY_DEFAULT_CONFIG = {
  hasBackdrop: true,
  backdrop: ModalOverlayBackdrop.DARK_BLUE,
  disposeOnNavigation: true,
  minHeight: 'auto',
} as const satisfies ModalOverlayConfig;

/**
 * The CDK's own token under another name, so what the service passes as the dialog's `data`
 * arrives here.
 */
export const MODAL_OVERLAY_DATA = DIALOG_DATA;
