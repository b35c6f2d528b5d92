import { LiveAnnouncer } from '@angular/cdk/a11y';
import { _CdkPrivateStyleLoader, _VisuallyHiddenLoader } from '@angular/cdk/private';
import type { Injector } from '@angular/core';

/** Milliseconds until the text is removed, so that nobody finds it later while reading the page. */
const STAYS = 5000;

/** By topic. A new text replaces the one before, so texts of the same moment are said together. */
const unsaid = new Map<string, string>();

/** Loaded by `Announcer` when there is something to say. */
export async function announce(injector: Injector, text: string, topic: string): Promise<void> {
  // Without this style, the text would show until the first dialog brings it.
  injector.get(_CdkPrivateStyleLoader).load(_VisuallyHiddenLoader);
  unsaid.set(topic, text);
  await injector.get(LiveAnnouncer).announce([...unsaid.values()].join('. '), STAYS);
  unsaid.clear();
}
