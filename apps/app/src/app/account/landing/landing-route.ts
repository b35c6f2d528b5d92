/*
 * Holds the paths from which the route table and the reset page build their addresses.
 */
import type { ValueOf } from '#domain/type/value-of.ts';

/** The sign-in pages, below "/landing". */
export const LandingRoute = {
  ROOT: 'landing',
  EMAIL: 'email',
  COUNTRY: 'country',
  CLEVER: 'clever',
  PIN: 'pin',
  PIN_RESET: 'pin/:resetToken',
  JOINING: 'joining',
  PASSWORD: 'password',
  CREATE: 'create',
  CREATE_RESET: 'create/:resetToken',
  FORGOT: 'forgot',
  RESET: 'reset/:resetToken',
  KIOSK_LOGIN: 'kiosk-login',
  SSO_RETURN: 'sso-return',
  ROSTERSTREAM_CALLBACK: 'rosterstream-callback',
} as const;
/**
 * Shares its name with the constant, so one import serves as value and as type.
 */
export type LandingRoute = ValueOf<typeof LandingRoute>;
