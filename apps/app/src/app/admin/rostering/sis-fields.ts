/*
 * Maps each kind of SIS to the connection fields that it asks for. SIS_FIELD_NAMES lists the
 * possible names, SisField describes one input, and fieldsOf looks up the inputs by kind. The
 * settings form loops over the names to set up its required checks, and saving treats the same
 * names as one connection, so a name added there takes part in both.
 */
import { SisType } from '#domain/sis/sis-type.ts';
import { SisInputsMessages } from './sis-inputs-messages.ts';

/** All fields that a SIS may need. */
export const SIS_FIELD_NAMES = [
  'url',
  'clientId',
  'clientSecret',
  'authUrl',
  'schoolId',
  'studentUrl',
  'teacherUrl',
  'applicationId',
  'accessToken',
] as const;

/** A field that is needed for connecting to a SIS. */
export interface SisField {
  readonly name: (typeof SIS_FIELD_NAMES)[number];
  readonly label: string;
  readonly isSecret?: boolean;
  /**
   * Without it, the settings form requires the field for each kind of SIS that lists it.
   */
  readonly isOptional?: boolean;
  readonly hint?: string;
}

const url: SisField = { name: 'url', label: 'URL' };
const clientId: SisField = { name: 'clientId', label: 'Client ID', isSecret: true };
const clientSecret: SisField = { name: 'clientSecret', label: 'Client Secret', isSecret: true };
const schoolId: SisField = {
  name: 'schoolId',
  label: 'School ID',
  hint: SisInputsMessages.TOOLTIP_SCHOOL_ID,
};
const common = [url, clientId, clientSecret, schoolId];

/**
 * One name can have another label per SIS: applicationId appears as Application ID, App Name or
 * Datasource Id.
 */
const SIS_FIELDS: Readonly<Record<SisType, readonly SisField[]>> = {
  [SisType.SKYWARD]: common,
  [SisType.AERIES]: [
    { name: 'applicationId', label: 'Application ID', isSecret: true },
    { name: 'accessToken', label: 'Access Token', isSecret: true },
    schoolId,
  ],
  [SisType.Q]: common,
  [SisType.CLEVER]: [{ name: 'clientId', label: 'District ID' }, schoolId],
  [SisType.CLASSLINK]: common,
  [SisType.INFINITE_CAMPUS]: [
    url,
    clientId,
    clientSecret,
    { name: 'applicationId', label: 'App Name', isSecret: true },
    schoolId,
  ],
  [SisType.ROSTERSTREAM]: [{ name: 'applicationId', label: 'Datasource Id' }, schoolId],
  [SisType.OTHER]: [
    url,
    clientId,
    clientSecret,
    { name: 'authUrl', label: 'Token URL' },
    schoolId,
    { name: 'studentUrl', label: 'Student request URL', isOptional: true },
    { name: 'teacherUrl', label: 'Teacher request URL', isOptional: true },
  ],
};

/**
 * The cast admits strings that are no SisType. They get an empty list, so none of the names is
 * required then.
 */
export const fieldsOf = (sisType: string): readonly SisField[] =>
  (SIS_FIELDS as Partial<Record<string, readonly SisField[]>>)[sisType] ?? [];
