import { Service, inject } from '@angular/core';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { fromDateTime, toDate } from '#domain/date/proto-date-converters.ts';
import {
  FlexRegistrationType,
  RegistrationType,
  registrationTypeOf,
} from '#domain/flex-time/flex-registration.ts';
import { restrictionErrorFromProto } from '#domain/restriction/restriction-error.ts';
import type {
  RegisterResponse,
  RegisteredPerson as RegisteredPersonMessage,
  Registration,
} from '#generated/flex_time';
import {
  type ExistingRegistration as ExistingRegistrationMessage,
  ExistingRegistrationType,
} from '#generated/flex_time_activity';
import { FlexTimeActivity } from '#generated/services/flex_time_activity';
import { RegistrationManager } from '#generated/services/registration_manager';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { forgetRegistrations } from './shared/forget-registrations.ts';

const type = RegistrationType.FLEX_TIME;

/** Use this name with `refreshOn` for everything that shows flex registrations. */
export const FLEX_REGISTRATIONS_CHANGED = 'flex registrations changed';

export type ValidationResult = Awaited<ReturnType<FlexTimeRegistrationService['validate']>>;
export type ExistingRegistration = ReturnType<typeof toExistingRegistration>;
export type RegisteredPerson = ReturnType<typeof toRegisteredPerson>;

/**
 * Reads and changes the registrations for activities. Failed calls reject, while refusals are part
 * of the results.
 */
@Service()
export class FlexTimeRegistrationService {
  private readonly cache = inject(CacheService);
  private readonly saves = inject(RunningSaves);
  private readonly streams = inject(StreamManager);
  private readonly activities = grpcClient(FlexTimeActivity);
  private readonly registrations = grpcClient(RegistrationManager);

  /**
   * Returns who can be registered directly, who is registered elsewhere in the period, and who is
   * refused.
   */
  async validate(periodId: number, hashes: readonly string[], activityId: number) {
    const request = { periodId, activityId, personHashes: [...hashes] };
    const response = await this.activities.validateAssignment(request);
    return {
      success: response.success,
      existingRegistrations: response.existingRegistration.map(toExistingRegistration),
      restrictionsErrors: response.restrictionError.map(restrictionErrorFromProto),
    };
  }

  /**
   * Registers the signed-in student. The answer contains the registration or the reason for a
   * refusal.
   */
  async register(personHash: string, activityId: number): Promise<RegisterResponse> {
    const id = { case: 'activityInstanceId', value: activityId } as const;
    return this.change(this.registrations.register({ personHash, id, type }));
  }

  /**
   * People can leave an activity for which they are registered, but not one to which they are
   * assigned.
   */
  async assign(
    activityId: number,
    hashes: readonly string[],
    asRegistration: boolean,
    bypassRestrictions: boolean,
  ) {
    const response = await this.change(
      this.registrations.assign({
        id: { case: 'activityInstanceId', value: activityId },
        personHash: [...hashes],
        type,
        canUnregister: asRegistration,
        bypassRestrictions,
      }),
    );
    return {
      assignments: response.registration,
      errors: response.error.map(restrictionErrorFromProto),
    };
  }

  async registerToHomeroom({
    periodId,
    hashes,
  }: {
    readonly periodId: number;
    readonly hashes: readonly string[];
  }) {
    const id = { case: 'periodId', value: periodId } as const;
    const request = { id, personHash: [...hashes], type };
    const { error } = await this.change(this.registrations.registerToHomeroom(request));
    return { errors: error.map(restrictionErrorFromProto) };
  }

  /** Returns a person's registrations from the first to the last day, including both. */
  async fetchForPerson(personHash: string, start: Date, end: Date): Promise<Registration[]> {
    const days = { startDate: toDate(start), endDate: toDate(end) };
    const request = { ...days, personHash, type };
    return (await this.registrations.getMyRegistrations(request)).registration;
  }

  async fetchRegisteredPeople(
    activityId: number,
    { checkinReasonId }: { readonly checkinReasonId: number },
  ): Promise<RegisteredPerson[]> {
    const request = { id: activityId, type, reason: checkinReasonId };
    return (await this.registrations.getRegisteredPeople(request)).persons.map(toRegisteredPerson);
  }

  async delete(activityId: number, hashes: readonly string[]): Promise<void> {
    const request = { id: activityId, personHash: [...hashes], type };
    await this.change(this.registrations.deleteRegistration(request));
  }

  /** Drops the cached lists even after a failure, because the call may have changed something. */
  private change<T>(call: Promise<T>): Promise<T> {
    return this.saves.add(call).finally(() => {
      forgetRegistrations(this.cache);
      void this.streams.restartStreams(FLEX_REGISTRATIONS_CHANGED);
    });
  }
}

const toExistingRegistration = (existing: ExistingRegistrationMessage) => ({
  ...existing,
  kind:
    existing.type === ExistingRegistrationType.ASSIGNMENT
      ? FlexRegistrationType.ASSIGNED
      : FlexRegistrationType.REGISTERED,
});

function toRegisteredPerson({
  person,
  cannotUnregister,
  checkedInStatus,
  checkedInAt,
}: RegisteredPersonMessage) {
  return {
    ...person!,
    registeredStatus: registrationTypeOf({ cannotUnregister }),
    /** Shows "-" until the period begins. */
    checkInStatus: checkedInStatus || '-',
    checkedInAt: checkedInAt && fromDateTime(checkedInAt),
  };
}
