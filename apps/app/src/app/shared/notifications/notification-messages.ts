export const NotificationMessages = {
  TITLE: 'Notifications',
  FILTER: 'Show',
  ALL: 'All',
  UNREAD: 'Unread',
  READ: 'Read',
  EMPTY: 'You have no notifications yet.',
  EMPTY_UNREAD: 'You have read all your notifications.',
  EMPTY_READ: 'You have not read any notifications yet.',
  ALERT: 'Alert',
  OPEN_FAILED: 'The notification could not be opened',
  WITHDRAWN: 'This notification no longer applies',

  PRAISE: 'Praise',
  GUIDANCE: 'Guidance',
  CONSEQUENCE: 'Consequence',
  EXPORT_FAILED: 'Error exporting report',
  EXPORT_FAILED_MESSAGE: (name: string) =>
    `We encountered an issue while processing your ${name} report. Please try again later.`,

  CLOSE: 'Close',
  YOU_HAVE: (count: number) => `You have ${count || 'many'}`,
  INVITATIONS: (count: number) => `Event invitation${count === 1 ? '' : 's'}`,
  GO_TO_INVITATIONS: 'Go To Invitations',
} as const;
