import type { ServerResponse } from 'node:http';
import { setTimeout } from 'node:timers/promises';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { htmlPage } from './hosted/html-page.ts';

const SWITCHES = {
  expired: 'Every ID token counts as expired.',
  failure: 'Every call fails.',
  delay: 'Every call takes two seconds.',
  'config missing': 'There is no "/config.json".',
  'config broken': '"/config.json" breaks off in the middle.',
} as const;

/** Faults that can be switched on to see how the client handles them. */
export type Switches = Set<keyof typeof SWITCHES>;

/** Runs before `identifyCaller`, so that the token is already invalid there. */
export function applySwitches(switches: Switches): Interceptor {
  return next => async request => {
    if (switches.has('delay')) await setTimeout(2000);
    if (switches.has('failure')) throw new ConnectError('Out of order', Code.Internal);
    if (switches.has('expired') && request.header.get('token')) request.header.set('token', 'old');
    return next(request);
  };
}

/** The page on which the faults can be switched on and off. */
export function serveSwitches(switches: Switches, url: URL, response: ServerResponse): void {
  const names = Object.keys(SWITCHES) as (keyof typeof SWITCHES)[];
  const flipped = names.find(name => name === url.searchParams.get('flip'));
  if (flipped) {
    if (!switches.delete(flipped)) switches.add(flipped);
    response.writeHead(303, { location: url.pathname }).end();
    return;
  }
  const entries = names.map(name => ({
    title: `${name}: ${switches.has(name) ? 'on' : 'off'}`,
    text: SWITCHES[name],
    href: `?flip=${name}`,
  }));
  response.setHeader('content-type', 'text/html').end(htmlPage('Switches', entries));
}
