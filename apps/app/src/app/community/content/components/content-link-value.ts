/** The class of elements on which a tap never opens the content around them. */
export const CANCEL_CONTENT_LINK = 'sl-cancel-content-link';

/** A context hash, or a record that contains one. */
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
  /** Empty if the directive has no link. */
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
