import { Service, inject } from '@angular/core';
import type { ValueOf } from '#domain/type/value-of.ts';
import type { ActiveCampaignEventRequest_ActiveCampaignContact } from '#generated/landing';
import { LandingManager } from '#generated/services/landing_manager';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { isAnalyticsEnabled } from '#app/core/analytics/analytics-service.ts';

const ActiveCampaignEventType = {
  VERIFIED_EMAIL: 'VERIFIED_EMAIL',
  SORLA_CREATED: 'SORLA_CREATED',
} as const;
type ActiveCampaignEventType = ValueOf<typeof ActiveCampaignEventType>;

type Contact = Partial<Omit<ActiveCampaignEventRequest_ActiveCampaignContact, '$typeName'>>;

/**
 * Reports to the CRM, through the backend, how far somebody has come with creating a Sorla. Callers
 * don't have to wait, and never see a failure.
 */
@Service()
export class ActiveCampaignStageService {
  private readonly client = grpcClient(LandingManager);
  private readonly failures = inject(FailureService);
  private readonly isEnabled = isAnalyticsEnabled(inject(KeyValueStore));

  private sorlaType = '';
  /** The first report creates a deal, and the later ones belong to it. */
  private dealId = Promise.resolve('');

  /** Remembers the type for the reports that follow. */
  enteredFlowStage(sorlaType: string): void {
    this.sorlaType = sorlaType;
  }

  verifiedEmailStage(contact: { email: string; firstName: string; lastName: string }): void {
    this.report(ActiveCampaignEventType.VERIFIED_EMAIL, contact);
  }

  createdSorlaStage(sorlaHash: string, accountName: string, accountPlaceId: string): void {
    this.report(ActiveCampaignEventType.SORLA_CREATED, { sorlaHash, accountName, accountPlaceId });
    this.resetActiveCampaignDealInfo();
  }

  resetActiveCampaignDealInfo(): void {
    this.sorlaType = '';
    this.dealId = Promise.resolve('');
  }

  private report(event: ActiveCampaignEventType, activecampaigncontact: Contact): void {
    const sorlatype = this.sorlaType;
    this.dealId = this.dealId.then(async dealid => {
      if (!sorlatype || !(await this.isEnabled)) return dealid;
      try {
        const response = await this.client.updateActiveCampaign({
          event,
          sorlatype,
          dealid,
          activecampaigncontact,
        });
        return dealid || response.dealid;
      } catch (error) {
        this.failures.report(error);
        return dealid;
      }
    });
  }
}
