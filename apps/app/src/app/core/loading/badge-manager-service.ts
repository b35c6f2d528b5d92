/*
 * Keeps one number signal per badge name, created at zero on the first read or write. A reader
 * that asks before any count is set therefore still sees the later change.
 */
import { Service, type WritableSignal, signal } from '@angular/core';

export const BadgeName = { NOTIFICATION: 'notification', MESSAGES: 'messages' } as const;

/** The counters beside the entries of the navigation, by name. */
@Service()
export class BadgeManagerService {
  private readonly counts = new Map<string, WritableSignal<number>>();

  getBadgeCount(name: string): number {
    return this.badge(name)();
  }

  setBadgeCount(name: string, count: number): void {
    this.badge(name).set(count);
  }

  private badge(name: string): WritableSignal<number> {
    let badge = this.counts.get(name);
    if (!badge) this.counts.set(name, (badge = signal(0)));
    return badge;
  }
}
