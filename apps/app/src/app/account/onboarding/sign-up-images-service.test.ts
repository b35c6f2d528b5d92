import { TestBed } from '@angular/core/testing';
import { createRouterTransport } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { RegionsService } from '#app/core/regions/regions-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { AccountService } from '#app/session/auth/account-service.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { FileUploadManager } from '#app/shared/file-upload/file-upload-manager.ts';
import { Profile } from '#generated/services/profile';
import { SorlaManager } from '#generated/services/sorla_manager';
import { FailureService } from '#ui/failure/failure-service.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { Landing2Service } from './landing2-service.ts';

const AVATAR_FAILED = { error: 'PersonAvatarUploadFail:offline' };
const LOGO_FAILED = { error: 'SorlaLogoUploadFail:offline' };

/** The upload of a file called "lost" fails. */
it.each([
  ['CreateSorlaFlow', 'me', 'oak', ['avatar me', 'logo oak'], []],
  ['CreateSorlaFlow', '', 'lost', ['avatar at-hand'], [LOGO_FAILED]],
  ['CreateSorlaFlow', 'lost', 'oak', ['logo oak'], [AVATAR_FAILED]],
  ['JoinFlow', 'lost', 'oak', [], [AVATAR_FAILED]],
] as const)(
  '%s with avatar "%s" and logo "%s" applies %j',
  async (flow, avatar, logo, expected, events) => {
    const applied: string[] = [];
    const logEvent = vi.fn();
    const transport = createRouterTransport(({ service }) => {
      service(Profile, {
        updateProfileImage({ asset }) {
          applied.push(`avatar ${asset}`);
          return {};
        },
      });
      service(SorlaManager, {
        updateSorlaImage: ({ asset }) => ({ sorlaImageInfo: { size: { raw: { path: asset } } } }),
      });
    });
    const uploadFile = ({ name }: File) =>
      name === 'lost' ? Promise.reject(new Error('offline')) : Promise.resolve(name);
    const provide = (token: unknown, useValue: unknown) => ({ provide: token, useValue });
    TestBed.configureTestingModule({
      providers: [
        provide(GRPC_TRANSPORT, transport),
        provide(AnalyticsService, { logEvent }),
        provide(FailureService, { report: vi.fn() }),
        provide(FileUploadManager, { uploadFile }),
        provide(SorlaFacade, { setSorlaImageUrl: (url: string) => applied.push(`logo ${url}`) }),
        ...[AccountService, AuthInfoService, AuthService, RegionsService].map(token =>
          provide(token, {}),
        ),
      ],
    });
    const landing = TestBed.inject(Landing2Service);
    landing.personAvatarAssetId.set('at-hand');
    if (avatar) landing.personAvatarFile.set(new File([], avatar));
    landing.sorlaLogoFile.set(new File([], logo));

    await landing.applyImages(flow);
    expect(applied.toSorted()).toEqual(expected);
    expect(logEvent.mock.calls).toEqual(events.map(event => [flow, event]));
  },
);
