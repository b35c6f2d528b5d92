/*
 * Answers the calls behind the alert form and the notification list. A broadcast is checked,
 * handed to `notify` for the school's members and then, if requested, put in the outbox as mails.
 * Reading and marking both start from the caller's own inbox, and marking works by assigning to
 * the objects found there.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { BROADCAST_LIMITS } from '#domain/notification/broadcast-limits.ts';
import { Permission } from '#domain/role/permission.ts';
import { StatusCode } from '#generated/common';
import { NotificationManager } from '#generated/services/notification_manager';
import { callerOf } from '../caller.ts';
import { escapeHtml } from '../escape-html.ts';
import { outbox } from '../outbox.ts';
import { platformService } from '../platform-service.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person } from '../school.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { inboxOf, unviewedNotificationsOf } from './inbox.ts';
import { isReachable } from './is-reachable.ts';
import { notify } from './notify.ts';

const access = {
  // A missing permission is reported with a status in the answer.
  sendBroadcast: 'signed in',
  getNotifications: 'signed in',
  loadUnviewedNotifications: 'signed in',
  markRead: 'signed in',
  markViewed: 'signed in',
} as const;

export const notificationManager = platformService(NotificationManager, access, school => {
  // Ids that aren't in the caller's inbox are silently ignored, so nobody can mark another
  // person's notifications.
  const ownAmong = (person: Person, ids: readonly string[]) =>
    inboxOf(school, person).filter(({ notificationId }) => ids.includes(notificationId));

  return {
    sendBroadcast(request, context) {
      const { notificationTitle: title, notificationBody: body } = request;
      const sender = callerOf(context);
      const maySend = hasPermission(school, sender, Permission.APP_BROADCAST_SEND);
      // A broadcast to all Sorlas is refused even for a sender who has the permission.
      if (!maySend || request.allSorlasBroadcast) {
        return { status: StatusCode.INSUFFICIENT_PERMISSIONS };
      }
      const isTooLong =
        title.length > BROADCAST_LIMITS.title || body.length > BROADCAST_LIMITS.body;
      // A title or a body alone is enough, but spaces alone are not. A text of exactly the maximum
      // length still passes.
      if (isTooLong || !(title + body).trim()) {
        throw new ConnectError('The alert is empty or too long', Code.InvalidArgument);
      }
      const members = [...school.people.values()].filter(
        ({ hash, isArchived, role }) => hash !== sender.hash && !isArchived && role !== 'KIOSK',
      );
      // The title and body of a notification are HTML, so they are escaped here. The action and
      // the mails below carry the text as typed.
      notify(school, members, {
        title: escapeHtml(title),
        body: escapeHtml(body),
        iconUrl: 'sl-alert-o',
        iconColor: 'b3261e',
        action: { case: 'actionAlertContent', value: { title, body } },
      });
      const subject = title || `Alert from ${sorlaRecord(school).name}`;
      // Visitors get the notification but no mail. No preference switches off 'alert', so this
      // check comes down to `mayWorkIn`.
      const mails = members.filter(
        ({ email, hash, visitorFrom }) =>
          request.sendEmail && email && !visitorFrom && isReachable(school, hash, 'alert'),
      );
      outbox(school.region).unshift(...mails.map(({ email: to }) => ({ to, subject, text: body })));
      return {};
    },

    getNotifications({ offset, limit, filterType }, context) {
      // With 'unread' the read ones drop out, and with 'read' the unread ones. Another value keeps
      // both.
      const found = inboxOf(school, callerOf(context)).filter(
        ({ read }) => filterType !== (read ? 'unread' : 'read'),
      );
      const start = Math.max(0, offset);
      // A limit of 0 or less returns everything from the offset on. Offset 20 with limit 10 gives
      // the entries with index 20 to 29, counted in the filtered list.
      const page = found.slice(start, limit > 0 ? start + limit : undefined);
      return {
        notifications: page.map((item, at) => ({ item, itemMetadata: { index: start + at } })),
      };
    },

    loadUnviewedNotifications: (_, context) => ({
      notifications: unviewedNotificationsOf(school, callerOf(context)),
    }),

    markRead({ notificationId }, context) {
      for (const notification of ownAmong(callerOf(context), notificationId)) {
        // Reading implies viewing, whereas `markViewed` leaves `read` as it is.
        notification.read = notification.viewed = true;
      }
      return {};
    },

    markViewed({ notificationId }, context) {
      for (const notification of ownAmong(callerOf(context), notificationId)) {
        notification.viewed = true;
      }
      return {};
    },
  };
});
