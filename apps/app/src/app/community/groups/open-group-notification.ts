import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { navigateToGroupView } from '#app/shared/group-data';
import type { NotificationHandler } from '#app/shared/notifications';

export const openGroupNotification: NotificationHandler = ({ action }) =>
  action.case === 'actionGroupContent' &&
  navigateToGroupView(inject(Router), action.value.groupHash);
