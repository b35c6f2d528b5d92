import { Service, inject } from '@angular/core';
import type { MessageInitShape } from '@bufbuild/protobuf';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { ErrorHandlerService } from '#app/core/errors/error-handler-service.ts';
import { BannerType } from '#domain/banner/banner-type.ts';
import type { Banner } from '#generated/banner';
import type { Category } from '#generated/category';
import type { FlexTimeActivity, FlexTimeActivitySchema } from '#generated/flex_time';
import { BannerLibrary } from '#generated/services/banner_library';
import { FlexTimeManager } from '#generated/services/flex_time_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { FlexTimeActivitiesMessages as Messages } from './flex-time-messages.ts';
import { forgetRegistrations } from './forget-registrations.ts';

/**
 * The reusable activities that periods offer. Failures are reported and rethrown, so that the page
 * can show them.
 */
@Service()
export class FlexTimeActivitiesService {
  private readonly banners = grpcClient(BannerLibrary);
  private readonly cache = inject(CacheService);
  private readonly client = grpcClient(FlexTimeManager);
  private readonly errorHandler = inject(ErrorHandlerService);

  /** All activities, or those of one teacher. */
  async fetchAll(personHash = ''): Promise<FlexTimeActivity[]> {
    const call = this.client.listFlexTimeActivities({ personHash });
    return (await this.read(Messages.FETCH_FAILED, call)).flexTimeActivities;
  }

  fetch(id: number): Promise<FlexTimeActivity> {
    return this.read(Messages.FETCH_FAILED, this.client.getFlexTimeActivity({ id }));
  }

  /** Creates an activity that has no ID. */
  async upsertActivity(
    flexTimeActivity: MessageInitShape<typeof FlexTimeActivitySchema>,
  ): Promise<FlexTimeActivity> {
    const failed = flexTimeActivity.id ? Messages.UPDATE_FAILED : Messages.CREATE_FAILED;
    const saved = await this.read(failed, this.client.upsertFlexTimeActivity({ flexTimeActivity }));
    forgetRegistrations(this.cache);
    return saved;
  }

  async delete(id: number): Promise<void> {
    await this.read(Messages.DELETE_FAILED, this.client.deleteFlexTimeActivity({ id }));
  }

  async archive(id: number): Promise<void> {
    await this.read(Messages.DELETE_FAILED, this.client.archiveFlexTimeActivity({ id }));
  }

  async getBannerList(): Promise<Banner[]> {
    return (await this.banners.getAllByType({ type: BannerType.EVENT })).banners;
  }

  async getFlexTimeActivityTypes(): Promise<Category[]> {
    return (await this.client.getFlexTimeActivityTypes({})).activityTypes;
  }

  private read<T>(failed: string, call: Promise<T>): Promise<T> {
    return call.catch((error: unknown) => {
      throw this.errorHandler.gateWayError(failed, error);
    });
  }
}
