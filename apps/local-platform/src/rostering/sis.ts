import { create } from '@bufbuild/protobuf';
import { RosteringMethod, SisIdFieldKey, SisSyncErrorType, SisType } from '#domain/sis/sis-type.ts';
import { type sisFields, sisFieldsSchema } from '#generated/sorla';
import { followAddresses } from '../people/follow-addresses.ts';
import { type School, schoolData } from '../school.ts';
import { type SisSync, seedSyncs } from './sis-syncs.ts';

interface Sis {
  /** The settings stored for each method. At most one method is active. */
  readonly methods: Map<string, sisFields>;
  readonly syncs: SisSync[];
  /** The reason why the last sync was held back. Empty if it wasn't. */
  error: string;
}

/** The rostering settings of a school, and the results of its syncs. A new school has no SIS yet. */
export const sis = schoolData((school): Sis => ({
  methods: new Map(school.isNew ? [] : [[RosteringMethod.ONE_ROSTER, oneRoster(school)]]),
  syncs: school.isNew ? [] : seedSyncs(school),
  error: school.seededName === 'Fairhollow High School' ? SisSyncErrorType.MASS_DELETE : '',
}));

followAddresses((school, follow) => {
  const { methods } = sis(school);
  for (const [name, fields] of methods)
    methods.set(name, { ...fields, notificationEmails: follow(fields.notificationEmails) });
});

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
