/** Taps on an element of this class, or inside it, never open the content around it. */
export const CANCEL_CONTENT_LINK = 'sl-cancel-content-link';

/** A context hash, or a record that has one. */
export type ContentLinkInput =
  | string
  | {
      readonly contentContextHash?: string | undefined;
      readonly contentHash?: string | undefined;
      /** Set when the content is shown in an overlay. */
      readonly overlay?: unknown;
    }
  | null
  | undefined;

export interface ContentLinkValue {
  /** Empty when the directive links to nothing. */
  readonly context: string;
  readonly contentHash: string;
  readonly overlay: boolean;
}

export function resolveContentLinkValue(input: ContentLinkInput): ContentLinkValue {
  const value = typeof input === 'string' ? { contentContextHash: input } : input;
  return {
    context: value?.contentContextHash ?? '',
    contentHash: value?.contentHash ?? '',
    overlay: !!value?.overlay,
  };
}

export function swallow(event: Event): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}
