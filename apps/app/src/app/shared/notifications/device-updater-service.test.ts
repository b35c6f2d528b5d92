/*
 * Checks that one token is registered once for a person, and again when another person takes over
 * the device. Sign-in and push are fakes, while the requests go through a test platform whose
 * interceptor notes who was signed in at each one.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Interceptor } from '@connectrpc/connect';
import { Subject } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { FirebaseMessaging } from '#platform/push/firebase-messaging.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { notificationToken } from '#local-platform/notifications/notification-token.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { DeviceUpdaterService } from './device-updater-service.ts';

it('registers a token once for each person who uses the device', async () => {
  const authInfo = signal({ hash: 'clara', perms: [] });
  const registeredFor: string[] = [];
  // Reads the hash when a request goes out, so the array shows both how many registrations there
  // were and for whom.
  const note: Interceptor = next => request => {
    registeredFor.push(authInfo().hash);
    return next(request);
  };
  const { transport } = testPlatform([notificationToken], { interceptors: [note] });
  const push = {
    tokenRefresh$: new Subject<void>(),
    getDeviceId: () => Promise.resolve('device'),
    getToken: () => Promise.resolve('token'),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: AuthInfoService, useValue: { authInfo, authPersonHash: () => authInfo().hash } },
      { provide: FirebaseMessaging, useValue: push },
      { provide: GRPC_TRANSPORT, useValue: transport },
    ],
  });
  TestBed.inject(DeviceUpdaterService).startup();
  // Runs the effect behind toObservable(), which doesn't emit the first value before that.
  TestBed.tick();
  // Causes a second update with the same person and token, which has to stop at the comparison
  // with the last registration.
  push.tokenRefresh$.next();
  await vi.waitFor(() => expect(registeredFor).toEqual(['clara']));

  authInfo.set({ hash: 'dele', perms: [] });
  TestBed.tick();
  // The exact array would also reveal a repeated 'clara'.
  await vi.waitFor(() => expect(registeredFor).toEqual(['clara', 'dele']));
});
