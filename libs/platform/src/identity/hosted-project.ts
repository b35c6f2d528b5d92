import { InjectionToken } from '@angular/core';
import type { HostedProject } from './create-identity.ts';

/** Provided only where the hosted services are configured. */
export const HOSTED_PROJECT = new InjectionToken<HostedProject>('hosted project');
