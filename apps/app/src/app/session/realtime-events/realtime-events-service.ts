import { Service, inject } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { EMPTY, type Observable, filter, map, retry, switchMap, timer } from 'rxjs';
import { REALTIME_EVENTS_COLLECTION } from '#domain/notification/realtime-events-collection.ts';
import type { RealtimeEventType } from '#domain/notification/realtime-event-type.ts';
import { Documents } from '#platform/documents/documents.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';

export interface RealtimeEvent {
  readonly type: RealtimeEventType;
  readonly payload: Readonly<Record<string, unknown>>;
}

const { collectionName, subCollection } = REALTIME_EVENTS_COLLECTION;
const RETRY_DELAY = 10_000;

/** Emits events from the backend at the moment when they happen. They aren't repeated later. */
@Service()
export class RealtimeEventsService {
  private readonly documents = inject(Documents);
  private readonly personHash$ = toObservable(inject(AuthInfoService).authPersonHash);

  /** Switches to the events of another person when they sign in. */
  observe(types: readonly RealtimeEventType[]): Observable<RealtimeEvent> {
    return this.personHash$.pipe(
      switchMap(personHash => (personHash ? this.observeUser(personHash, types) : EMPTY)),
    );
  }

  observeUser(personHash: string, types: readonly RealtimeEventType[]): Observable<RealtimeEvent> {
    return this.documents.added(`${collectionName}/${personHash}/${subCollection}`).pipe(
      retry({ delay: () => timer(RETRY_DELAY) }),
      filter(({ isNew }) => isNew),
      map(({ data }) => data as RealtimeEvent),
      filter(({ type }) => types.includes(type)),
    );
  }
}
