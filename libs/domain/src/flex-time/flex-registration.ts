import type { Registration } from '#generated/flex_time';
import type { ValueOf } from '../type/value-of.ts';

/** The kinds of registration that the backend keeps. */
export const RegistrationType = { FLEX_TIME: 'FLEX_TIME' } as const;

/** Students can leave what they are registered for, but not what they are assigned to. */
export const FlexRegistrationType = { REGISTERED: 'Registered', ASSIGNED: 'Assigned' } as const;
export type FlexRegistrationType = ValueOf<typeof FlexRegistrationType>;

export const registrationTypeOf = ({
  cannotUnregister,
}: Pick<Registration, 'cannotUnregister'>): FlexRegistrationType =>
  cannotUnregister ? FlexRegistrationType.ASSIGNED : FlexRegistrationType.REGISTERED;
