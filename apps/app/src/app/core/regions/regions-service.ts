import { InjectionToken, Service, inject } from '@angular/core';
import type {
  DescMessage,
  DescMethodUnary,
  MessageInitShape,
  MessageShape,
} from '@bufbuild/protobuf';
import type { Transport } from '@connectrpc/connect';
import { StatusCode } from '#generated/common';
import type { LoginValidationResponse } from '#generated/login';
import { LoginManager } from '#generated/services/login_manager';
import { GrpcError } from '#wire/client/grpc-error.ts';
import { grpcWebTransport } from '#wire/client/grpc-web-transport.ts';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { metadataInterceptor } from '#app/core/call/metadata-interceptor.ts';

/** How long a region may take to answer before it counts as failed, in milliseconds. */
const TIME_LIMIT = 10_000;

/** Returns the transport to a region's backend, by its host. */
export const REGION_TRANSPORT = new InjectionToken<(host: string) => Transport>(
  'REGION_TRANSPORT',
  {
    factory: () => {
      const interceptor = metadataInterceptor();
      return host => grpcWebTransport(() => host, interceptor, TIME_LIMIT);
    },
  },
);

interface RegionAnswer<T> {
  readonly response: T;
  readonly host: string;
  /** Whether the answer is the one that was looked for. */
  readonly early: boolean;
}

/** Asks all regions at once, for calls that are made before the person's region is known. */
@Service()
export class RegionsService {
  private readonly country = inject(AppCountryService);
  private readonly transportTo = inject(REGION_TRANSPORT);

  /**
   * Resolves with the first answer that `shouldResolve` accepts. If there is none, a region that
   * could not be asked outweighs those that answered: the call fails with the first failure.
   * `hosts` limits the regions that are asked.
   */
  async invokeOnAllRegions<I extends DescMessage, O extends DescMessage>(
    method: DescMethodUnary<I, O>,
    request: MessageInitShape<I>,
    shouldResolve: (response: MessageShape<O>) => boolean,
    hosts: readonly string[] = this.country.allApiUrls(),
  ): Promise<RegionAnswer<MessageShape<O>>> {
    const calls = new AbortController();
    const answers: RegionAnswer<MessageShape<O>>[] = [];
    const failures: unknown[] = [];

    const ask = async (host: string) => {
      // A region must not receive a token that another one has issued.
      const header = { token: '' };
      const transport = this.transportTo(host);
      const response = await transport
        .unary(method, calls.signal, undefined, header, request)
        .then(({ message }) => message)
        .catch((reason: unknown) => {
          failures.push(reason);
          throw reason;
        });
      const answer = { response, host, early: shouldResolve(response) };
      answers.push(answer);
      if (!answer.early) throw new Error('Not the answer that was looked for');
      return answer;
    };
    try {
      return await Promise.any(hosts.map(ask));
    } catch {
      if (failures.length) throw new GrpcError(failures[0]);
      if (answers[0]) return answers[0];
      throw new Error('No responses or errors');
    } finally {
      calls.abort();
    }
  }

  /** Switches this device to the region that gives the answer. */
  async moveToRegion<I extends DescMessage, O extends DescMessage>(
    method: DescMethodUnary<I, O>,
    request: MessageInitShape<I>,
    isHere: (response: MessageShape<O>) => boolean,
  ): Promise<MessageShape<O>> {
    const { response, host, early } = await this.invokeOnAllRegions(method, request, isHere);
    if (early) this.country.setAppCountryFromApiUrl(host);
    return response;
  }

  /**
   * Switches to the region that knows the address, and resolves to whether that is another one than
   * before. Fails if no region knows the address but one of them could not answer.
   */
  async moveToRegionOf(email: string): Promise<boolean> {
    const before = this.country.apiUrl();
    if (this.country.allApiUrls().length > 1) {
      await this.moveToRegion(
        LoginManager.method.email,
        { email },
        ({ status, needsPassword, needsPin }) =>
          status === StatusCode.OK && (needsPassword || needsPin),
      );
    }
    return this.country.apiUrl() !== before;
  }

  /**
   * Whether no region knows the address. Fails if a region could not answer, since the address may
   * be taken there.
   */
  async emailUniqueInRegions(emailAddress: string, sorlaHash = ''): Promise<boolean> {
    // Its messages are large, and the sign-in page, which loads this service, doesn't need them.
    const { PeopleUniqueCheck } = await import('#generated/services/people_unique_check');
    const statuses: StatusCode[] = [];
    const { early: isTaken } = await this.invokeOnAllRegions(
      PeopleUniqueCheck.method.emailUnique,
      { emailAddress, sorlaHash },
      ({ status, unique }) => {
        statuses.push(status);
        return status === StatusCode.OK && !unique;
      },
    );
    if (isTaken) return false;
    if (statuses.every(status => status === StatusCode.OK)) return true;
    throw new Error('A region could not check the address');
  }

  /** Finds the region that knows an identity. Fails if none does but one of them was busy. */
  async validateInRegions(
    identity: MessageInitShape<typeof LoginManager.method.validate.input>,
  ): Promise<LoginValidationResponse> {
    const statuses: StatusCode[] = [];
    const response = await this.moveToRegion(
      LoginManager.method.validate,
      identity,
      ({ status }) => {
        statuses.push(status);
        return status === StatusCode.OK;
      },
    );
    const isKnown = response.status === StatusCode.OK;
    if (!isKnown && statuses.includes(StatusCode.BUSY)) throw new Error('A region was busy');
    return response;
  }
}
