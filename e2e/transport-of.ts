import { createGrpcWebTransport } from '@connectrpc/connect-node';
import { issueIdToken } from '../apps/local-platform/src/session/issue-id-token.ts';
import type { Platform } from '../apps/local-platform/src/start-platform.ts';

/** A transport that calls the platform as that person. */
export const transportOf = ({ regions: [region], url }: Platform, hash: string) =>
  createGrpcWebTransport({
    baseUrl: url,
    httpVersion: '1.1',
    interceptors: [
      next => request => {
        const school = region!.schools[0]!;
        const person = school.people.get(hash)!;
        request.header.set('token', issueIdToken({ school, person }, 60_000));
        return next(request);
      },
    ],
  });
