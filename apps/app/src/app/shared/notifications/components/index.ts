export { NotificationsComponent } from '../list/notifications-component.ts';
