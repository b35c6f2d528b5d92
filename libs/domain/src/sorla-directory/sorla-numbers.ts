import type { SorlaStatus } from '../sorla/sorla-status.ts';
import type { SorlaType } from '../sorla/sorla-type.ts';

function numbered<Name>(...names: Name[]) {
  return {
    numberOf: (name: string): number => names.indexOf(name as Name) + 1,
    nameOf: (number: number): Name | undefined => names[number - 1],
  };
}

// A Sorla's record names its status and type. Dashboard rows and report filters number them, from 1.
export const SORLA_STATUS_NUMBERS = numbered<SorlaStatus>('TRIAL', 'ACTIVE', 'INACTIVE');
export const SORLA_TYPE_NUMBERS = numbered<SorlaType>('SORLA', 'CONFERENCE');
