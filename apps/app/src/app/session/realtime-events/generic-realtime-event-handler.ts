import { Service, inject } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { RealtimeEventType } from '#domain/notification/realtime-event-type.ts';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import type { SystemAlertModalData } from '#ui/alert-modal/system-alert-modal-data.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { type RealtimeEvent, RealtimeEventsService } from './realtime-events-service.ts';

/**
 * Shows the backend's messages that a person should see at once. A kiosk belongs to nobody and
 * shows none.
 */
@Service()
export class GenericRealtimeEventHandler {
  private readonly events = inject(RealtimeEventsService);
  private readonly modal = inject(SystemAlertModalService);
  private readonly monitoring = inject(Monitoring);
  private readonly permissions = inject(PermissionsService);

  startup(): void {
    this.events.observe([RealtimeEventType.GENERIC_NOTIFICATION]).subscribe(event => {
      if (!this.permissions.hasPermission(Permission.KIOSK_MANAGE)) void this.show(event);
    });
  }

  private async show({ payload }: RealtimeEvent): Promise<void> {
    const alert = payload['systemAlertData'] as
      | (Omit<SystemAlertModalData, 'detailedMessage'> & { readonly detailedMessage?: string })
      | undefined;
    if (!alert) return;
    try {
      const { detailedMessage, ...data } = alert;
      await this.modal.open({
        ...data,
        isUnasked: true,
        ...(detailedMessage && {
          detailedMessage: JSON.parse(detailedMessage) as [string, string][],
        }),
      });
    } catch (cause) {
      this.monitoring.capture(new Error('Error opening system alert modal', { cause }));
    }
  }
}
