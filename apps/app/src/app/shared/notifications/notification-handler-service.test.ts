import { TestBed } from '@angular/core/testing';
import { create } from '@bufbuild/protobuf';
import { expect, it, vi } from 'vitest';
import { NotificationSchema } from '#generated/notification';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { NotificationHandlerService } from './notification-handler-service.ts';
import { NOTIFICATION_HANDLERS, type NotificationHandlers } from './notification-handlers.ts';
import { NotificationsFacade } from './notifications-facade.ts';

it('opens a pressed notification while the code for an arriving one is still loading', async () => {
  const open = vi.fn();
  const loadForever = vi.fn(() => new Promise<never>(() => undefined));
  const rows: NotificationHandlers = [
    { on: ['arrival'], load: loadForever },
    { on: ['opening'], load: () => Promise.resolve(open) },
  ];
  TestBed.configureTestingModule({
    providers: [
      { provide: AnalyticsService, useValue: { sendNotificationOpened: vi.fn() } },
      { provide: NOTIFICATION_HANDLERS, useValue: () => Promise.resolve(rows) },
      { provide: NotificationsFacade, useValue: { isRead: () => true } },
      { provide: SorlaFacade, useValue: { sorlaInfo: () => undefined } },
    ],
  });
  const handlers = TestBed.inject(NotificationHandlerService);
  const notification = create(NotificationSchema);

  void handlers.arrive(notification, 'arrival');
  await vi.waitFor(() => expect(loadForever).toHaveBeenCalled());
  await handlers.clickNotification(notification);
  expect(open).toHaveBeenCalledOnce();
});
