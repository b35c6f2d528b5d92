import type { sisFields } from '#generated/sorla';
import { type PlainMessage, plainMessage } from '../type/plain-message.ts';

/** How a Sorla gets its rosters. It holds credentials: never store it on the device. */
export interface SisSettings extends Omit<
  PlainMessage<sisFields>,
  'termSourcedIds' | 'termSourcedIdsNull' | 'grades' | 'gradesNull'
> {
  /** Limits the classes to these terms. Undefined means all terms. */
  readonly termSourcedIds?: string[] | undefined;
  /** Limits the classes to these grades. Undefined means all grades. */
  readonly grades?: string[] | undefined;
}

const typed = [
  'url',
  'clientId',
  'clientSecret',
  'authUrl',
  'schoolId',
  'studentUrl',
  'teacherUrl',
  'accessToken',
  'applicationId',
  'idNumberFieldName',
] as const;

export function toSisSettingsProto(settings: SisSettings): PlainMessage<sisFields> {
  const { termSourcedIds, grades } = settings;
  return {
    ...settings,
    termSourcedIds: termSourcedIds ?? [],
    termSourcedIdsNull: !termSourcedIds,
    grades: grades ?? [],
    gradesNull: !grades,
  };
}

export function fromSisSettingsProto(message: sisFields): SisSettings {
  const { termSourcedIds, termSourcedIdsNull, grades, gradesNull, ...fields } =
    plainMessage(message);
  // People often paste these with extra spaces.
  for (const name of typed) fields[name] = fields[name].trim();
  return {
    ...fields,
    termSourcedIds: termSourcedIdsNull ? undefined : termSourcedIds,
    grades: gradesNull ? undefined : grades,
  };
}
