import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { GroupNotificationAction } from '#domain/group';
import { navigateToGroupView } from '#app/shared/group-data';
import type { NotificationHandler } from '#app/shared/notifications';

export const openGroupNotification: NotificationHandler = ({ action }) =>
  action.case === 'actionGroupContent' &&
  navigateToGroupView(inject(Router), action.value.groupHash, {
    viewMembers: action.value.action === GroupNotificationAction.MEMBERS,
  });
