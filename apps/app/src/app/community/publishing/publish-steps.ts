/** What has become of new content that an earlier attempt to publish has saved. */
export type CreatedState =
  /** Nothing is saved, or only for another feed, group or program. */
  | 'not saved'
  /** It is in no feed yet. */
  | 'saved'
  | 'blocked'
  | 'scheduled'
  | 'visible'
  /** It is visible or blocked. Some backends don't say which. */
  | 'placed';

/** How the author's text compares with what the earlier attempts have sent. */
export type WantedText =
  /** This text was saved. */
  | 'saved'
  /** This text was sent, but the answer was lost. */
  | 'sent'
  | 'changed';

export type PublishStep =
  /** Save the text as new content and place it. */
  | 'create'
  /** Replace the saved text, and then place it. */
  | 'place'
  /**
   * Replace the text in its place, and apply its publish settings. Where that isn't possible, delete it
   * and save new content.
   */
  | 'replace'
  /** The same, but never delete it, because people may have read and answered it. */
  | 'resend'
  /** This text is published. Apply only its publish settings, which may have changed. */
  | 'keep';

type Steps = Readonly<Record<WantedText, PublishStep>>;

/**
 * What "Publish" does with new content that its author may have tried to publish before. A text that
 * nobody has seen is replaced. One that people may have read stays, and a changed one is new content.
 */
// prettier-ignore
export const PUBLISH_STEPS: Readonly<Record<CreatedState, Steps>> = {
  'not saved': { saved: 'create',  sent: 'create',  changed: 'create'  },
  saved:       { saved: 'place',   sent: 'place',   changed: 'place'   },
  blocked:     { saved: 'replace', sent: 'replace', changed: 'replace' },
  scheduled:   { saved: 'keep',    sent: 'replace', changed: 'replace' },
  visible:     { saved: 'keep',    sent: 'resend',  changed: 'create'  },
  placed:      { saved: 'resend',  sent: 'resend',  changed: 'create'  },
};
