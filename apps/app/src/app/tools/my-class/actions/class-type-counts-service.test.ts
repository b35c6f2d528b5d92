import { TestBed } from '@angular/core/testing';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { typeCalls } from '#local-platform/behaviors/type-calls.ts';
import { classTypes } from '#local-platform/my-class/class-types.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { ClassTypeCountsService } from './class-type-counts-service.ts';

it('knows which consequences take no note, and lets all have one if that call fails', async () => {
  let isFailing = false;
  const fail: Interceptor = next => request => {
    const isHit = isFailing && request.method.localName === 'getConsequenceTypes';
    return isHit ? Promise.reject(new ConnectError('', Code.Internal)) : next(request);
  };
  const { transport } = testPlatform([classTypes, typeCalls], { interceptors: [fail] });
  TestBed.configureTestingModule({ providers: [{ provide: GRPC_TRANSPORT, useValue: transport }] });
  const service = TestBed.inject(ClassTypeCountsService);
  const withoutNotes = async () => {
    const { consequence } = await service.fetchAll({ revalidate: true });
    expect(consequence.length).toBeGreaterThan(1);
    return consequence.filter(({ addNotes }) => !addNotes).map(({ name }) => name);
  };
  expect(await withoutNotes()).toEqual(['Homework pass']);
  isFailing = true;
  expect(await withoutNotes()).toEqual([]);
});
