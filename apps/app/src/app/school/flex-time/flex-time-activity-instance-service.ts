import { Service, inject } from '@angular/core';
import { addYears, subYears } from 'date-fns';
import { firstValueFrom } from 'rxjs';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { toDate } from '#domain/date/proto-date-converters.ts';
import type { CheckinReason } from '#generated/checkin';
import type { FlexTimeActivityInstance } from '#generated/flex_time';
import { FlexTimeManager } from '#generated/services/flex_time_manager';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import type {
  ActivitySelectorData,
  ActivitySelectorOptions,
} from './shared/activity-selector-options.ts';
import { forgetRegistrations } from './shared/forget-registrations.ts';

interface InstanceFilter {
  /** The days default to a year before and after today, because every request needs them. */
  readonly startDate?: Date;
  readonly endDate?: Date;
  readonly periodId?: number | undefined;
  /** Limits the list to activities of which these people are teachers or participants. */
  readonly personHashes?: readonly string[];
  /** The ID of the reusable activity. */
  readonly activityTemplateId?: number | undefined;
}

/** The calls for activities in their periods. They reject on failure. */
@Service()
export class FlexTimeActivityInstanceService {
  private readonly cache = inject(CacheService);
  private readonly client = grpcClient(FlexTimeManager);
  private readonly overlays = inject(ModalOverlayService);

  async fetchAll(filter: InstanceFilter): Promise<FlexTimeActivityInstance[]> {
    const { periodId = 0, personHashes = [], activityTemplateId = 0 } = filter;
    const { startDate = subYears(new Date(), 1), endDate = addYears(new Date(), 1) } = filter;
    const response = await this.client.listFlexTimeActivityInstances({
      startDate: toDate(startDate),
      endDate: toDate(endDate),
      periodId,
      personHashes: [...personHashes],
      activityTemplateId,
    });
    return response.flexTimeActivityInstances;
  }

  /** Adds an activity to a period, or replaces the activity of an existing instance. */
  async save(
    instance: Pick<FlexTimeActivityInstance, 'id' | 'periodId' | 'activityId'>,
  ): Promise<FlexTimeActivityInstance> {
    const request = { flexTimeActivityInstances: [instance] };
    const response = await this.client.upsertFlexTimeActivityInstance(request);
    forgetRegistrations(this.cache);
    return response.flexTimeActivityInstances[0]!;
  }

  async delete(id: number): Promise<void> {
    await this.client.deleteFlexTimeActivityInstance({ id });
    forgetRegistrations(this.cache);
  }

  /** Lets the user select an activity. Resolves to undefined if they cancel. */
  async openActivitySelector(
    options: ActivitySelectorOptions,
  ): Promise<FlexTimeActivityInstance | undefined> {
    const { FtmActivitySelectorModalComponent } =
      await import('./selector/ftm-activity-selector-modal-component.ts');
    const fetchInstances = (filter: InstanceFilter) => this.fetchAll(filter);
    const data: ActivitySelectorData = { ...options, fetchInstances };
    const { afterClosed } = this.overlays.open<FlexTimeActivityInstance>(
      FtmActivitySelectorModalComponent,
      { data },
    );
    return (await firstValueFrom(afterClosed, { defaultValue: undefined }))?.data;
  }

  /** Activities without a limit aren't counted among the seats. */
  getTotalCounts(instances: readonly FlexTimeActivityInstance[]) {
    const sum = (key: 'registered' | 'absentees' | 'checkinCount' | 'spaces') =>
      instances.reduce((total, instance) => total + instance[key], 0);
    return {
      totalRegistered: sum('registered'),
      totalAbsentees: sum('absentees'),
      totalCheckins: sum('checkinCount'),
      totalSeats: sum('spaces'),
    };
  }

  mapFlexActivityInstanceToReason({
    checkinReasonId,
    activity,
  }: FlexTimeActivityInstance): Pick<CheckinReason, 'id' | 'name' | 'enableStudentPhoto'> {
    return {
      id: checkinReasonId,
      name: activity?.name ?? '',
      enableStudentPhoto: !!activity?.showStudentPhotoOnCheckin,
    };
  }
}
