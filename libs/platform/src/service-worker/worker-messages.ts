export const WorkerMessageType = {
  /** From a page: its push port can take clicks. */
  READY: 'fbMsgWebReady',
  /** From the worker: a system notification was clicked. */
  CLICK: 'fbMsgWebNotificationClick',
} as const;

export interface ClickMessage {
  readonly msgType: typeof WorkerMessageType.CLICK;
  readonly payload: {
    readonly type: 'notification';
    readonly data: Readonly<Record<string, string>>;
    readonly notification: { readonly title: string; readonly body: string };
  };
}
