import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { provideState, provideStore } from '@ngrx/store';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import type { SorlaMinimal } from '#domain/sorla';
import { Identity } from '#platform/identity';
import { KeyValueStore } from '#platform/storage';
import { GRPC_TRANSPORT } from '#wire/client';
import { schoolOf } from '../../../../../local-platform/src/region.ts';
import { peopleManager } from '../../../../../local-platform/src/services/people-manager.ts';
import { sorlaManager } from '../../../../../local-platform/src/services/sorla-manager.ts';
import { testPlatform } from '../../../../../local-platform/src/test-platform.ts';
import { sorlaEffects } from '../sorla-effects.ts';
import { SorlaFacade } from '../sorla-facade.ts';
import { sorlaFeature } from '../sorla-store.ts';
import { SorlaSwitcherService } from './sorla-switcher-service.ts';

const PERSON = 'mira-solberg';

it('changes the Sorla here and at the backend, or nowhere', async () => {
  const faults = { isOn: false };
  const breakSettings: Interceptor = next => request => {
    if (faults.isOn && request.method.name === 'GetSorlaSettings') {
      throw new ConnectError('Out of order', Code.Unavailable);
    }
    return next(request);
  };
  const { school, transport } = testPlatform([peopleManager, sorlaManager], {
    caller: PERSON,
    interceptors: [breakSettings],
  });
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideState(sorlaFeature),
      provideEffects(sorlaEffects),
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: Identity, useValue: { getIdToken: () => Promise.resolve('') } },
      { provide: KeyValueStore, useValue: { set: () => Promise.resolve() } },
    ],
  });
  const facade = TestBed.inject(SorlaFacade);
  const switcher = TestBed.inject(SorlaSwitcherService);
  await facade.setSorlaSettings({ hash: school.hash } as SorlaMinimal);
  const current = () => [facade.sorlaInfo()?.hash, schoolOf(school.region, PERSON)?.hash];

  expect(await switcher.openSorla('fairhollow-high-school')).toBe(true);
  expect(current()).toEqual(['fairhollow-high-school', 'fairhollow-high-school']);

  vi.spyOn(console, 'error').mockReturnValue();
  faults.isOn = true;
  expect(await switcher.openSorla(school.hash)).toBe(false);
  expect(current()).toEqual(['fairhollow-high-school', 'fairhollow-high-school']);

  expect(await switcher.openSorla('somebody-elses')).toBe(false);
  await vi.waitFor(() => {
    expect(document.body.textContent).toContain('Failed to change Sorla');
  });
});
