import type { FlexTimeActivityInstance, Registration } from '#generated/flex_time';
import type { ValueOf } from '../type/value-of.ts';

type Seats = Pick<FlexTimeActivityInstance, 'registered' | 'spaces'>;

/** The kinds of registration that the backend keeps. */
export const RegistrationType = { FLEX_TIME: 'FLEX_TIME' } as const;

/** Students can leave what they are registered for, but not what they are assigned to. */
export const FlexRegistrationType = { REGISTERED: 'Registered', ASSIGNED: 'Assigned' } as const;
export type FlexRegistrationType = ValueOf<typeof FlexRegistrationType>;

/**
 * Whether every seat is taken. 0 spaces mean no limit. Staff can still place students in a full
 * activity.
 */
export const isFullyBooked = ({ registered, spaces }: Seats): boolean =>
  spaces !== 0 && registered >= spaces;

export const registrationTypeOf = ({
  cannotUnregister,
}: Pick<Registration, 'cannotUnregister'>): FlexRegistrationType =>
  cannotUnregister ? FlexRegistrationType.ASSIGNED : FlexRegistrationType.REGISTERED;
