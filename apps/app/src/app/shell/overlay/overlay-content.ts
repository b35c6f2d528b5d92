/** The look of the frame around an overlay. Colors are CSS colors. */
export interface OverlayConfig {
  readonly background?: string;
  readonly contentBackground?: string;
  /** The background of the whole content area, visible where the content has none. */
  readonly fullContentBackground?: string;
  /** On phones, the top bar gets the background of the content. */
  readonly mobileTransparentNav?: boolean;
  readonly borderRadius?: string;
  readonly boxShadow?: string;
  readonly wide?: boolean;
  /** The page fills the frame and does its own scrolling. */
  readonly containWithinViewport?: boolean;
}

export interface OverlayAction {
  readonly text: string;
  readonly icon?: string;
  readonly disabled?: boolean;
}

/**
 * The methods that a page in the overlay outlet can offer to its frame. The frame calls them in its
 * template, so that answers from signals stay current.
 */
export interface OverlayContent {
  /** Receives the function that changes the frame's look. */
  registerOnOverlayConfig?(setConfig: (config: OverlayConfig) => void): void;
  hasOverlayPrevious?(): OverlayAction | undefined;
  hasOverlayNext?(): OverlayAction | undefined;
  onOverlayPrevious?(): unknown;
  onOverlayNext?(): unknown;
  /** Returns true if the page has already closed the overlay. */
  onOverlayClose?(): boolean | Promise<boolean>;
}
