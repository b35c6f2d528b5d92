/** The look of the frame around an overlay; colours are any CSS colours. */
export interface OverlayConfig {
  readonly background?: string;
  readonly contentBackground?: string;
  /** Behind the whole content area, where the content itself has no background. */
  readonly fullContentBackground?: string;
  /** On phones, gives the top bar the content's background. */
  readonly mobileTransparentNav?: boolean;
  readonly borderRadius?: string;
  readonly boxShadow?: string;
  readonly wide?: boolean;
  /** The page fills the frame and scrolls by itself, if at all. */
  readonly containWithinViewport?: boolean;
}

export interface OverlayAction {
  readonly text: string;
  readonly icon?: string;
  readonly disabled?: boolean;
}

/**
 * What a page in the overlay outlet may tell its frame, and be told. The frame asks in its own view, so
 * that answers made of signals stay current.
 */
export interface OverlayContent {
  /** Hands over what changes the frame's look. */
  registerOnOverlayConfig?(setConfig: (config: OverlayConfig) => void): void;
  hasOverlayPrevious?(): OverlayAction | undefined;
  hasOverlayNext?(): OverlayAction | undefined;
  onOverlayPrevious?(): unknown;
  onOverlayNext?(): unknown;
  /** Answers true when the page has closed the overlay by itself. */
  onOverlayClose?(): boolean | Promise<boolean>;
}
