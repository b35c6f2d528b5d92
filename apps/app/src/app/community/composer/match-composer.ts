import { type UrlMatchResult, UrlSegment } from '@angular/router';

/** Where new content goes, by its segment. Without one, it is saved and placed nowhere. */
const CONTEXTS: Readonly<Record<string, ComposerContext>> = {
  m: 'sorla',
  g: 'group',
  p: 'program',
};
export type ComposerContext = 'sorla' | 'group' | 'program';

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
 * Reads "[m|g|p]/(create|edit|preview)/TYPE", which the content hash and the placement follow. New
 * content has neither, except for a program's hash.
 */
export function readComposerPath(path: readonly string[]): ComposerParams | undefined {
  const context = CONTEXTS[path[0] ?? ''];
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

/** One route for all of these paths, so that the composer stays while its steps change. */
export function matchComposer(segments: UrlSegment[]): UrlMatchResult | null {
  const params = readComposerPath(segments.map(({ path }) => path));
  if (!params) return null;
  const posParams = Object.fromEntries(
    Object.entries(params).map(([name, value]) => [name, new UrlSegment(String(value), {})]),
  );
  return { consumed: segments, posParams };
}
