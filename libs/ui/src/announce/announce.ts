import { LiveAnnouncer } from '@angular/cdk/a11y';
import { _CdkPrivateStyleLoader, _VisuallyHiddenLoader } from '@angular/cdk/private';
import type { Injector } from '@angular/core';

/** A new text replaces the one before, so texts of the same moment are said together. */
const unsaid = new Set<string>();

/** Loaded by `Announcer` when there is something to say. */
export async function announce(injector: Injector, text: string): Promise<void> {
  // Without this style, the text would show until the first dialog brings it.
  injector.get(_CdkPrivateStyleLoader).load(_VisuallyHiddenLoader);
  unsaid.add(text);
  await injector.get(LiveAnnouncer).announce([...unsaid].join('. '));
  unsaid.clear();
}
