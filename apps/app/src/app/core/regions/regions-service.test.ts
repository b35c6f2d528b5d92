/*
 * Runs the regions service against in-memory backends whose answers and timing each test sets. A
 * region's country code doubles as its host, so the transport factory, the handlers and the
 * expected country all refer to a region by the same text.
 */
import { TestBed } from '@angular/core/testing';
import { Code, ConnectError, type Transport, createRouterTransport } from '@connectrpc/connect';
import { beforeEach, expect, it } from 'vitest';
import { StatusCode } from '#generated/common';
import { LoginManager } from '#generated/services/login_manager';
import { PeopleUniqueCheck } from '#generated/services/people_unique_check';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { ENVIRONMENT_CONFIG, type EnvironmentConfig } from '#app/core/config/environment-config.ts';
import { REGION_TRANSPORT, RegionsService } from './regions-service.ts';

/**
 * A status comes back as a normal response, Unavailable makes the call itself fail, and "never"
 * leaves it pending.
 */
type Answer = StatusCode | Code.Unavailable | 'never';

beforeEach(() => localStorage.clear());

/** Regions whose backends answer, one after the other, whether they know an identity. */
function regions(answers: Record<'CAN' | 'USA' | 'INTL', Answer>) {
  const tokens: (string | null)[] = [];
  const countries = Object.keys(answers) as (keyof typeof answers)[];
  const transportTo = (host: string): Transport =>
    createRouterTransport(({ service }) =>
      service(LoginManager, {
        async validate(_, { requestHeader }) {
          // Recorded before the wait, so that a region that never answers still shows which token
          // it received.
          tokens.push(requestHeader.get('token'));
          const country = countries.find(one => one === host)!;
          const answer = answers[country];
          // Answers arrive in the order of the keys, 5 ms apart: CAN after 0, USA after 5 and INTL
          // after 10.
          await new Promise(resolve => {
            if (answer !== 'never') setTimeout(resolve, countries.indexOf(country) * 5);
          });
          if (answer === Code.Unavailable) throw new ConnectError('Away', Code.Unavailable);
          return { status: answer as StatusCode, uid: country };
        },
      }).rpc(PeopleUniqueCheck.method.emailUnique, ({ emailAddress }) => {
        // Looked up on every call, so a test may change the answers in between. An address counts
        // as taken in the region whose host it ends with.
        const isOk = answers[host as keyof typeof answers] === OK;
        return { status: isOk ? OK : ERROR, unique: isOk && !emailAddress.endsWith(host) };
      }),
    );
  const environment = {
    slsrvGatewayHost: 'USA',
    countryAppUrls: countries.map(country => ({ country, apiUrl: country })),
  } as unknown as EnvironmentConfig;
  TestBed.configureTestingModule({
    providers: [
      { provide: ENVIRONMENT_CONFIG, useValue: environment },
      { provide: REGION_TRANSPORT, useValue: transportTo },
    ],
  });
  const service = TestBed.inject(RegionsService);
  return {
    service,
    tokens,
    country: TestBed.inject(AppCountryService).appCountry,
    validate: () => service.validateInRegions({ identityToken: 'somebody' }),
  };
}

/**
 * The handlers above use these names too, which works because they run only once the tests do.
 */
const { OK, ERROR, BUSY } = StatusCode;

it('takes the first region that knows somebody, and stays with it', async () => {
  // USA hangs, so this passes only if the service doesn't wait for every region.
  const { country, tokens, validate } = regions({ CAN: ERROR, USA: 'never', INTL: OK });
  expect((await validate()).uid).toBe('INTL');
  expect(country()).toBe('INTL');
  expect(tokens).toEqual(['', '', '']);
});

it('knows that nobody knows somebody only when all regions have said so', async () => {
  const { country, validate } = regions({ CAN: ERROR, USA: ERROR, INTL: ERROR });
  expect((await validate()).status).toBe(ERROR);
  // Without a match the service doesn't switch, so the country is the one from before the call.
  expect(country()).toBe('USA');
});

it.each([
  ['is away', Code.Unavailable, 'Away'],
  ['is busy', BUSY, 'A region was busy'],
] as const)('fails when a region %s that may know somebody', async (_, answer, message) => {
  // Unavailable is a failed call, which outweighs the ERROR answers. BUSY is a proper response,
  // found only among the collected statuses.
  const { validate } = regions({ CAN: ERROR, USA: answer, INTL: ERROR });
  await expect(validate()).rejects.toThrow(message);
});

it('calls an address taken or free only on the word of regions that could tell', async () => {
  const answers: Parameters<typeof regions>[0] = { CAN: OK, USA: OK, INTL: OK };
  const { service } = regions(answers);
  expect(await service.emailUniqueInRegions('new@home')).toBe(true);
  answers.USA = ERROR;
  // INTL reports the address as taken, which settles it despite the ERROR from USA. For the next
  // address nothing is settled, so that ERROR makes the call fail.
  expect(await service.emailUniqueInRegions('known@INTL')).toBe(false);
  await expect(service.emailUniqueInRegions('new@home')).rejects.toThrow('could not check');
});
