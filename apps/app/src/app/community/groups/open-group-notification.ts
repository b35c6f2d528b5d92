/*
 * Opens the group that a notification is about, with its member list if the action is MEMBERS. For
 * other kinds of notification it returns false and doesn't navigate.
 */
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { GroupNotificationAction } from '#domain/group/group-constants.ts';
import { navigateToGroupView } from '#app/shared/group-data/navigate-to-group-view.ts';
import type { NotificationHandler } from '#app/shared/notifications/notification-handlers.ts';

/**
 * Has to be called in an injection context because of `inject`.
 */
export const openGroupNotification: NotificationHandler = ({ action }) =>
  action.case === 'actionGroupContent' &&
  navigateToGroupView(inject(Router), action.value.groupHash, {
    viewMembers: action.value.action === GroupNotificationAction.MEMBERS,
  });
