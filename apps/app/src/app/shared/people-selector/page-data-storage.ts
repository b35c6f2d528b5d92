/*
 * Keeps each selector's opening data under a key made of its path and page, in a map and in the
 * session storage. Reading prefers the map, whose objects are the ones passed in. The JSON copy
 * serves after a reload and lacks what JSON can't express, such as functions. Storage failures are
 * reported in a snackbar and never thrown.
 */
import { Service, inject } from '@angular/core';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { PeopleSelectorMessages } from './people-selector-messages.ts';
import type { PeopleSelectorPageData } from './people-selector-page-data.ts';
import { PeopleSelectorRoute } from './people-selector-route.ts';

const keyOf = (path: string, page: string) => `${PeopleSelectorRoute.ROOT}-${path}-${page}`;

/**
 * Stores the data with which a selector was opened: completely in memory, and as JSON in the tab's
 * storage for a reload.
 */
@Service()
export class PageDataStorage {
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly live = new Map<string, PeopleSelectorPageData>();

  set(path: string, page: string, pageData: PeopleSelectorPageData): void {
    const key = keyOf(path, page);
    // Comes first, so that the data is available in this session even if storing it fails.
    this.live.set(key, pageData);
    this.attempt(PeopleSelectorMessages.STORE_ERROR, () =>
      sessionStorage.setItem(key, JSON.stringify(pageData)),
    );
  }

  get(path: string, page: string): PeopleSelectorPageData | undefined {
    const key = keyOf(path, page);
    // A missing entry is parsed as null, which ends up as undefined without an error message.
    const read = () => JSON.parse(sessionStorage.getItem(key) ?? 'null') as object | null;
    return this.live.get(key) ?? this.attempt(PeopleSelectorMessages.LOAD_ERROR, read) ?? undefined;
  }

  remove(path: string, page: string): void {
    const key = keyOf(path, page);
    this.live.delete(key);
    this.attempt(PeopleSelectorMessages.REMOVE_ERROR, () => sessionStorage.removeItem(key));
  }

  /**
   * Catches only what is thrown synchronously, so the operation must not return a promise.
   */
  private attempt<T>(failure: string, operation: () => T): T | undefined {
    try {
      return operation();
    } catch {
      this.snackBar.error(failure);
      return undefined;
    }
  }
}
