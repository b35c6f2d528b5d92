import { DOCUMENT, type Signal, computed, effect, inject, resource } from '@angular/core';
import { first, fromEvent, repeat, startWith, switchMap, timer } from 'rxjs';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { MINUTE } from '#ui/time/inject-now.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { AutoRefreshMessages } from './auto-refresh-messages.ts';

interface AutoRefreshOptions {
  /** The key under which `UserStorage` keeps the person's choice for this dashboard. */
  readonly storageKey: string;
  readonly refresh: () => unknown;
  /** Applies until the person has chosen. Defaults to off. */
  readonly isOnAtFirst?: boolean;
  /** Milliseconds. Defaults to a minute. */
  readonly period?: number;
}

export interface AutoRefresh {
  readonly isOn: Signal<boolean>;
  toggle(): void;
  refresh(): unknown;
}

/**
 * Refreshes a dashboard when the switch is turned on, and then periodically until the caller is
 * destroyed. A refresh that falls due while the page is hidden waits until the user returns. The
 * dashboard does the first load itself.
 */
export function createAutoRefresh(options: AutoRefreshOptions): AutoRefresh {
  const { storageKey, refresh, isOnAtFirst = false, period = MINUTE } = options;
  const document = inject(DOCUMENT);
  const snackBar = inject(SystemAlertSnackBarService);
  const storage = inject(UserStorage);
  const choice = resource({ loader: () => storage.getItem(storageKey) });
  const isOn = computed(() => Boolean(choice.value() ?? isOnAtFirst));

  const pageIsVisible = fromEvent(document, 'visibilitychange').pipe(
    startWith(undefined),
    first(() => !document.hidden),
  );
  const isDue = timer(period).pipe(
    switchMap(() => pageIsVisible),
    repeat(),
  );

  effect(onCleanup => {
    if (!isOn()) return;
    const refreshes = isDue.subscribe(() => refresh());
    onCleanup(() => refreshes.unsubscribe());
  });

  function toggle(): void {
    choice.set(!isOn());
    snackBar.success(isOn() ? AutoRefreshMessages.ENABLED : AutoRefreshMessages.DISABLED);
    void storage.setItem(storageKey, isOn());
    if (isOn()) refresh();
  }

  return { isOn, toggle, refresh };
}
