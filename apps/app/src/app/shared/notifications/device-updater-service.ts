/*
 * Keeps the server informed of which push token belongs to the signed-in person. After startup(),
 * each change of the sign-in info and each token refresh runs updateDevice(), which sends token
 * and person only if one of them differs from the last attempt. Runs may overlap, because the
 * subscription doesn't wait for them, and the shared last attempt keeps them from sending the same
 * pair twice.
 */
import { Service, inject } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { merge } from 'rxjs';
import { Permission } from '#domain/role/permission.ts';
import { StatusCode } from '#generated/common';
import { NotificationToken } from '#generated/services/notification_token';
import { FirebaseMessaging } from '#platform/push/firebase-messaging.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';

/**
 * Registers this device's push token for the signed-in person. Error reports never contain the
 * token.
 */
@Service()
export class DeviceUpdaterService {
  private readonly authInfo = inject(AuthInfoService);
  /**
   * Created as a field because toObservable() needs an injection context, which startup() can't
   * count on.
   */
  private readonly authInfo$ = toObservable(this.authInfo.authInfo);
  private readonly client = grpcClient(NotificationToken);
  private readonly failures = inject(FailureService);
  private readonly permissions = inject(PermissionsService);
  private readonly push = inject(FirebaseMessaging);
  private isStarted = false;
  /** Includes the person, so that the next one on this device registers the same token again. */
  private last = { token: '', personHash: '' };

  startup(): void {
    // A second call would subscribe again and run each update twice.
    if (this.isStarted) throw new Error('DeviceUpdaterService.startup() may only be called once');
    this.isStarted = true;
    merge(this.authInfo$, this.push.tokenRefresh$).subscribe(() => void this.updateDevice());
  }

  private async updateDevice(): Promise<void> {
    const personHash = this.authInfo.authPersonHash();
    // Forgets the token at sign-out, so that the same person registers it again on return, even if
    // the token hasn't changed.
    if (!personHash) this.last = { token: '', personHash };
    // Requesting a token for a kiosk would undo its deletion.
    if (!personHash || this.permissions.hasPermission(Permission.KIOSK_MANAGE)) return;
    // Declared outside the try block so that the error report can name the device. It stays empty
    // if getting the ID is what failed.
    let deviceId = '';
    try {
      deviceId = await this.push.getDeviceId();
      const token = await this.push.getToken();
      if (token === this.last.token && personHash === this.last.personHash) return;
      // Stored before the request, with no await since the comparison, so that an overlapping run
      // with the same pair stops there.
      this.last = { token, personHash };
      if (!token) return;
      const { status } = await this.client.updateDeviceToken({
        deviceId,
        firebaseRegistrationToken: token,
      });
      if (status === StatusCode.OK) return;
      const text = 'notificationToken.updateDeviceToken() return a non-success status.';
      this.failures.report(new Error(`${text} Status: ${status}, person: ${personHash}`));
    } catch (error) {
      const details = `${String(error)}, device: ${deviceId}, person: ${personHash}`;
      this.failures.report(new Error(`DeviceUpdaterService.updateDevice() failed. ${details}`));
    }
  }
}
