import { createAction, createFeature, createReducer, on, props } from '@ngrx/store';
import type { Notification } from '#generated/notification';
import { AppActions } from '#app/session/app-actions.ts';

export interface NotificationEntry {
  readonly id: string;
  readonly notificationType: string;
  readonly message: Notification;
  readonly groupHash: string | undefined;
}

export const NotificationActions = {
  add: createAction('[Notifications] Add Notifications', props<{ entry: NotificationEntry }>()),
  markAsRead: createAction('[Notifications] Mark as read', props<{ ids: readonly string[] }>()),
  viewed: createAction('[Notifications] Viewed Notifications'),
};

interface NotificationsState {
  /** The notifications that are neither viewed nor read, in the order of their arrival. */
  readonly entries: readonly NotificationEntry[];
  /**
   * The notifications that were marked as read on this device. A list that was fetched earlier
   * still shows them as unread.
   */
  readonly readIds: readonly string[];
}

const initialState: NotificationsState = { entries: [], readIds: [] };

export const notificationsFeature = createFeature({
  name: 'notifications',
  reducer: createReducer(
    initialState,
    on(NotificationActions.add, (state, { entry }) => {
      const isKnown =
        state.readIds.includes(entry.id) || state.entries.some(({ id }) => id === entry.id);
      return isKnown ? state : { ...state, entries: [...state.entries, entry] };
    }),
    on(NotificationActions.markAsRead, ({ entries, readIds }, { ids }) => ({
      entries: entries.filter(({ id }) => !ids.includes(id)),
      readIds: [...readIds, ...ids],
    })),
    on(NotificationActions.viewed, state => ({ ...state, entries: [] })),
    on(AppActions.leftSorla, () => initialState),
  ),
});
