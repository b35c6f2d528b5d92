import { create } from '@bufbuild/protobuf';
import { RosteringMethod, SisIdFieldKey, SisSyncErrorType, SisType } from '#domain/sis/sis-type.ts';
import { type sisFields, sisFieldsSchema } from '#generated/sorla';
import { type School, schoolData } from '../school.ts';
import { type SisSync, seedSyncs } from './sis-syncs.ts';

interface Sis {
  /** What is stored for each method, of which one at most is active. */
  readonly methods: Map<string, sisFields>;
  readonly syncs: SisSync[];
  /** Why the last sync was held back; empty when it was not. */
  error: string;
}

/** How the school gets its rosters, and how that went. A new one has no SIS yet. */
export const sis = schoolData((school): Sis => ({
  methods: new Map(school.isNew ? [] : [[RosteringMethod.ONE_ROSTER, oneRoster(school)]]),
  syncs: school.isNew ? [] : seedSyncs(school),
  error: school.name === 'Fairhollow High School' ? SisSyncErrorType.MASS_DELETE : '',
}));

export const activeMethod = (school: School): sisFields | undefined =>
  [...sis(school).methods.values()].find(({ active }) => active);

const oneRoster = ({ hash }: School): sisFields =>
  create(sisFieldsSchema, {
    rosteringMethod: RosteringMethod.ONE_ROSTER,
    sisType: SisType.SKYWARD,
    url: 'https://sis.example/one-roster',
    clientId: hash,
    clientSecret: `secret-of-${hash}`,
    schoolId: '12, 14',
    idNumberFieldName: SisIdFieldKey.IDENTIFIER,
    active: true,
    updateExisting: true,
    studentRostering: true,
    updateExistingStudents: true,
    teacherRostering: true,
    updateExistingTeachers: true,
    notificationEmails: ['office@sis.example'],
    termSourcedIdsNull: true,
    gradesNull: true,
  });
