import { expect, it, vi } from 'vitest';
import { LoginManager } from '#generated/services/login_manager';
import { grpcClient } from './grpc-client.ts';
import { grpcWebTransport } from './grpc-web-transport.ts';

it.each([
  ['https://usa.example', 'login', 'https://usa.example/LoginManager/Login', 'include'],
  ['https://usa.example', 'pin', 'https://usa.example/LoginManager/Pin', 'same-origin'],
  ['', 'pin', 'https://localhost/LoginManager/Pin', 'same-origin'],
] as const)(
  'with the host "%s" calls %s at %s with cookies: %s',
  async (host, call, url, cookies) => {
    const fetch = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'));
    const transport = grpcWebTransport(
      () => host,
      next => next,
    );

    const answer = grpcClient(LoginManager, transport)[call]({});

    await expect(answer).rejects.toMatchObject({ name: 'NetworkError' });
    expect(fetch).toHaveBeenCalledWith(url, expect.objectContaining({ credentials: cookies }));
  },
);
