/*
 * Performs the backend calls and the navigation that messaging actions ask for. Fetches and sends
 * go through settle, which turns their outcome into a success or error action for the reducer. A
 * new fetch of the list replaces the running one, fetches for single conversations may overlap,
 * and sends wait for each other within a conversation.
 */
import { Service, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import {
  type ObservableInput,
  catchError,
  concatMap,
  from,
  groupBy,
  map,
  mergeMap,
  of,
  repeat,
  switchMap,
  takeUntil,
  tap,
} from 'rxjs';
import { correctedTime } from '#domain/date/corrected-time.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { AppActions } from '#app/session/app-actions.ts';
import { ConversationNavigatorService } from '../conversation-navigator-service.ts';
import { MessagingMessages } from '../messaging-messages.ts';
import type { DirectMessage } from '../conversation.ts';
import { MessagingActions } from './messaging-actions.ts';
import { MessagingApiService } from '../messaging-api-service.ts';

@Service()
export class MessagingEffects {
  private readonly actions$ = inject(Actions);
  private readonly api = inject(MessagingApiService);
  private readonly failures = inject(FailureService);
  private readonly saves = inject(RunningSaves);
  private readonly navigator = inject(ConversationNavigatorService);
  /**
   * Must be declared above the effects, because createEffect runs its function at once. In
   * sendMessage$, it ends the queues with the messages still waiting in them, and repeat then
   * subscribes afresh for the next Sorla.
   */
  private readonly leftSorla$ = this.actions$.pipe(ofType(AppActions.leftSorla));

  /**
   * With switchMap, a later request drops the answer to an earlier one, so an older list can't
   * overwrite a newer one.
   */
  readonly fetchConversations$ = createEffect(() =>
    this.actions$.pipe(
      ofType(MessagingActions.fetchConversations),
      switchMap(() =>
        this.settle(
          this.api.getConversations(),
          conversations => MessagingActions.fetchConversationsSuccess({ conversations }),
          error => MessagingActions.fetchConversationsError({ error }),
        ),
      ),
    ),
  );

  /**
   * With mergeMap, a request for one conversation doesn't cancel that for another.
   */
  readonly fetchConversation$ = createEffect(() =>
    this.actions$.pipe(
      ofType(MessagingActions.fetchConversation),
      mergeMap(({ conversationId }) =>
        this.settle(
          this.api.getConversation(conversationId),
          conversation => MessagingActions.fetchConversationSuccess({ conversation }),
          error => MessagingActions.fetchConversationError({ conversationId, error }),
        ),
      ),
    ),
  );

  /**
   * Requests for the same conversation may overlap too, and answer in either order. The reducer
   * copes with this by merging messages by ID.
   */
  readonly fetchMessages$ = createEffect(() =>
    this.actions$.pipe(
      ofType(MessagingActions.fetchMessages),
      mergeMap(({ conversationId }) =>
        this.settle(
          this.api.getMessages(conversationId),
          messages => MessagingActions.fetchMessagesSuccess({ conversationId, messages }),
          error => MessagingActions.fetchMessagesError({ conversationId, error }),
        ),
      ),
    ),
  );

  /**
   * Sends one message at a time in each conversation, so that they arrive in the order in which
   * they were written.
   */
  readonly sendMessage$ = createEffect(() =>
    this.actions$.pipe(
      ofType(MessagingActions.sendMessage),
      groupBy(({ conversationId }) => conversationId),
      mergeMap(concatMap(({ conversationId, message }) => this.send(conversationId, message))),
      takeUntil(this.leftSorla$),
      repeat(),
    ),
  );

  /**
   * Without dispatch: false, NgRx would dispatch the emitted action again, in an endless loop.
   */
  readonly markConversationAsRead$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(MessagingActions.markConversationAsRead),
        tap(({ conversationId }) => {
          // The stream doesn't wait for this promise, so a rejection has to be caught here.
          this.api.markConversationsAsRead([conversationId]).catch(this.failures.report);
        }),
      ),
    { dispatch: false },
  );

  readonly clickNewMessageNotification$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(MessagingActions.clickNewMessageNotification),
        tap(() => void this.navigator.navigateHome()),
      ),
    { dispatch: false },
  );

  /**
   * Takes unsent out of the message, so the one in the success action no longer counts as pending.
   * A failed call also ends in an action and not in a stream error, so concatMap goes on to the
   * next message in the queue.
   */
  private send(conversationId: number, { unsent, ...pending }: DirectMessage) {
    const sending = { conversationId, tempMessageId: pending.id };
    return this.settle(
      this.saves.add(
        this.api.sendMessage(conversationId, pending.body, unsent?.assetPathList ?? []),
      ),
      ({ messageId: id, images }) => {
        // The answer supplies the ID and the images, the pending message the rest. The date is
        // only the corrected local time, so the reducer prefers a copy that a fetch has already
        // brought.
        const message = { ...pending, id, images, createdDate: correctedTime() };
        return MessagingActions.sendMessageSuccess({ ...sending, message });
      },
      error => {
        // An open conversation marks the failed message itself. Elsewhere, the user needs a notice.
        if (!this.navigator.isShowing(conversationId)) {
          this.failures.show(MessagingMessages.SEND_FAILED, error);
        }
        return MessagingActions.sendMessageError({ ...sending, error });
      },
    );
  }

  /**
   * Turns the result of a call into actions. Drops an answer that belongs to a Sorla which the user
   * has left.
   */
  private settle<T>(
    call: ObservableInput<T>,
    succeeded: (value: T) => Action,
    failed: (error: unknown) => Action,
  ) {
    // catchError stands below map, so an error thrown while building the success action also leads
    // to the failure action. Leaving the Sorla completes the stream without any action, but
    // doesn't cancel a promise that is already running.
    return from(call).pipe(
      map(succeeded),
      catchError((error: unknown) => {
        this.failures.report(error);
        return of(failed(error));
      }),
      takeUntil(this.leftSorla$),
    );
  }
}
