import { type UrlMatchResult, UrlSegment } from '@angular/router';
import { CONTEXT_SEGMENTS, type EditContext } from '#app/community/content/content-kind.ts';

/** The place of new content. Without one, the content is saved but not placed. */
export type ComposerContext = EditContext['type'];
const CONTEXTS = Object.keys(CONTEXT_SEGMENTS) as ComposerContext[];

export interface ComposerParams {
  readonly context?: ComposerContext;
  readonly action: 'create' | 'edit' | 'preview';
  readonly typeString: string;
  /** Empty for new content. */
  readonly contentHash?: string;
  /** The context hash of placed content, or the program. */
  readonly placementHash?: string;
}

/**
 * Parses "[m|g|p]/(create|edit|preview)/TYPE", followed by the content hash and the placement. New
 * content has neither, except for the hash of a program.
 */
export function readComposerPath(path: readonly string[]): ComposerParams | undefined {
  const context = CONTEXTS.find(type => CONTEXT_SEGMENTS[type] === path[0]);
  const [action, typeString, ...hashes] = context ? path.slice(1) : path;
  if (action !== 'create' && action !== 'edit' && action !== 'preview') return undefined;
  if (!typeString) return undefined;

  const countForNew = context === 'program' ? 1 : 0;
  const isNew = hashes.length === countForNew;
  const isEdited = hashes.length === (context ? 2 : 1);
  const isValid = action === 'preview' ? isNew || isEdited : action === 'create' ? isNew : isEdited;
  if (!isValid) return undefined;

  const [contentHash = '', placementHash = ''] = isNew ? ['', ...hashes] : hashes;
  return { ...(context && { context }), action, typeString, contentHash, placementHash };
}

/**
 * A single route matches all of these paths, so that the composer stays open when the step changes.
 */
export function matchComposer(segments: UrlSegment[]): UrlMatchResult | null {
  const params = readComposerPath(segments.map(({ path }) => path));
  if (!params) return null;
  const posParams = Object.fromEntries(
    Object.entries(params).map(([name, value]) => [name, new UrlSegment(String(value), {})]),
  );
  return { consumed: segments, posParams };
}
