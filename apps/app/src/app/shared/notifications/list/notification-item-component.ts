/*
 * Draws a single notification from its inputs and leaves the handling of an opened one to the
 * parent. Picture and title parts are derived together in one computed value, which is worked out
 * again only when the notification changes.
 */
import { Component, computed, input, output } from '@angular/core';
import type { Notification } from '#generated/notification';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { StripHtmlPipe } from '#ui/html/strip-html-pipe.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { RelativeTimePipe } from '#ui/time/relative-time-pipe.ts';
import { PointsHistoryIconComponent } from '#app/shared/celebration/components/points-history-icon-component.ts';
import { NotificationMessages } from '../notification-messages.ts';
import { notificationLook } from './notification-look.ts';

/** One notification of any kind, as a button. */
@Component({
  selector: 'sl-notification',
  imports: [
    PointsHistoryIconComponent,
    RelativeTimePipe,
    SlAvatarComponent,
    SlIconComponent,
    StripHtmlPipe,
  ],
  templateUrl: './notification-item-component.html',
  styleUrl: './notification-item-component.css',
  host: { '[class.read]': 'read()', '[class.viewed]': 'read() || notification().viewed' },
})
export class NotificationItemComponent {
  readonly notification = input.required<Notification>();
  /**
   * The parent supplies this separately, so it can change while the notification object stays the
   * same. A read notification also gets the viewed class, whatever its own viewed field says.
   */
  readonly read = input.required<boolean>();
  readonly opened = output();

  protected readonly look = computed(() => notificationLook(this.notification()));
  /**
   * True for 'Al won' if Al is marked as a name, and false if the title is one plain part, as with
   * points.
   */
  protected readonly hasNames = computed(() => this.look().title.some(({ isName }) => isName));
  protected readonly messages = NotificationMessages;
}
