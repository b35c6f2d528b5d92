import { InjectionToken } from '@angular/core';
import type { Transport } from '@connectrpc/connect';

/** Carries every call. A test provides Connect's router transport in its place. */
export const GRPC_TRANSPORT = new InjectionToken<Transport>('GRPC_TRANSPORT');
