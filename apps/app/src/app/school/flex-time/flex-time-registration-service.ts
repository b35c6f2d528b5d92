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
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { forgetRegistrations } from './shared/forget-registrations.ts';

const type = RegistrationType.FLEX_TIME;

/** The name to `refreshOn` for anything that shows who goes where. */
export const FLEX_REGISTRATIONS_CHANGED = 'flex registrations changed';

export type ValidationResult = Awaited<ReturnType<FlexTimeRegistrationService['validate']>>;
export type ExistingRegistration = ReturnType<typeof toExistingRegistration>;
export type RegisteredPerson = ReturnType<typeof toRegisteredPerson>;

/** Who takes part in the activity of a period. The calls reject on failure; refusals are results. */
@Service()
export class FlexTimeRegistrationService {
  private readonly cache = inject(CacheService);
  private readonly streams = inject(StreamManager);
  private readonly activities = grpcClient(FlexTimeActivity);
  private readonly registrations = grpcClient(RegistrationManager);

  /** Who can be placed as they are, who has a place elsewhere in the period, and who is refused. */
  async validate(periodId: number, hashes: readonly string[], activityId: number) {
    const request = { periodId, activityId, personHashes: [...hashes] };
    const response = await this.activities.validateAssignment(request);
    return {
      success: response.success,
      existingRegistrations: response.existingRegistration.map(toExistingRegistration),
      restrictionsErrors: response.restrictionError.map(restrictionErrorFromProto),
    };
  }

  /** Registers the signed-in student. The answer has the registration or says why there is none. */
  async register(personHash: string, activityId: number): Promise<RegisterResponse> {
    const id = { case: 'activityInstanceId', value: activityId } as const;
    return this.change(this.registrations.register({ personHash, id, type }));
  }

  /** People can leave what they are registered for, but not what they are assigned to. */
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

  /** What a person takes part in on these days, both included. */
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

  /** All registrations of a period. Each names its activity. */
  async fetchPeopleOfPeriod(
    periodId: number,
  ): Promise<{ readonly personHash: string; readonly instanceId: number }[]> {
    const request = { type, filterByParentId: periodId };
    const { persons } = await this.registrations.getRegisteredPeople(request);
    return persons.map(({ person, instanceId }) => ({
      personHash: person!.personHash,
      instanceId,
    }));
  }

  async delete(activityId: number, hashes: readonly string[]): Promise<void> {
    const request = { id: activityId, personHash: [...hashes], type };
    await this.change(this.registrations.deleteRegistration(request));
  }

  /** A failed call may have changed something too. */
  private change<T>(call: Promise<T>): Promise<T> {
    return call.finally(() => {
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
    /** "-" until the period begins. */
    checkInStatus: checkedInStatus || '-',
    checkedInAt: checkedInAt && fromDateTime(checkedInAt),
  };
}
