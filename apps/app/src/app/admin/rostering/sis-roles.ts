/*
 * Holds a table of rostering roles with their dependent options, and derives consistent settings
 * from it. `withoutOrphans` walks that table to clear the options of each role that is off, and
 * asks `hasClasses` about the class lists, which depend on two roles at once. `toEdited` builds on
 * that result and also blanks four flags. The functions return new objects and leave their
 * argument as it was.
 */
import type { SisSettings } from '#domain/sis/sis-settings.ts';
import { SisInputsMessages as texts } from './sis-inputs-messages.ts';

/**
 * Maps each boolean key to its own name and the others to `never`, which vanishes from the union.
 * `studentRostering` stays, while a text such as `url` drops out, so a wrong name in the table
 * doesn't compile.
 */
export type SisFlag = {
  [K in keyof SisSettings]-?: SisSettings[K] extends boolean ? K : never;
}[keyof SisSettings];

interface SisSwitch {
  readonly name: SisFlag;
  readonly label: string;
  readonly tooltip: string;
}

/** The roles that a SIS can provide, each with its further options. */
export const SIS_ROLES: readonly (SisSwitch & { readonly options: readonly SisSwitch[] })[] = [
  {
    name: 'studentRostering',
    label: texts.TITLE_ROSTER_STUDENTS,
    tooltip: texts.TOOLTIP_ROSTER_STUDENTS,
    options: [
      {
        name: 'parentRostering',
        label: texts.TITLE_ROSTER_PARENTS,
        tooltip: texts.TOOLTIP_ROSTER_PARENTS,
      },
      {
        name: 'updateExistingStudents',
        label: texts.TITLE_AUTO_UPDATE,
        tooltip: texts.TOOLTIP_AUTO_UPDATE_STUDENTS,
      },
      {
        name: 'archiveMissingStudents',
        label: texts.TITLE_ARCHIVE,
        tooltip: texts.TOOLTIP_ARCHIVE_STUDENTS,
      },
    ],
  },
  {
    name: 'teacherRostering',
    label: texts.TITLE_ROSTER_TEACHERS,
    tooltip: texts.TOOLTIP_ROSTER_TEACHERS,
    options: [
      {
        name: 'updateExistingTeachers',
        label: texts.TITLE_AUTO_UPDATE,
        tooltip: texts.TOOLTIP_AUTO_UPDATE_TEACHERS,
      },
      {
        name: 'archiveMissingTeachers',
        label: texts.TITLE_ARCHIVE,
        tooltip: texts.TOOLTIP_ARCHIVE_TEACHERS,
      },
    ],
  },
  {
    name: 'staffRostering',
    label: texts.TITLE_ROSTER_STAFF,
    tooltip: texts.TOOLTIP_ROSTER_STAFF,
    options: [
      {
        name: 'updateExistingStaff',
        label: texts.TITLE_AUTO_UPDATE,
        tooltip: texts.TOOLTIP_AUTO_UPDATE_STAFF,
      },
      {
        name: 'archiveMissingStaff',
        label: texts.TITLE_ARCHIVE,
        tooltip: texts.TOOLTIP_ARCHIVE_STAFF,
      },
    ],
  },
  {
    name: 'adminRostering',
    label: texts.TITLE_ROSTER_ADMIN,
    tooltip: texts.TOOLTIP_ROSTER_ADMIN,
    options: [
      {
        name: 'updateExistingAdmins',
        label: texts.TITLE_AUTO_UPDATE,
        tooltip: texts.TOOLTIP_AUTO_UPDATE_ADMIN,
      },
      {
        name: 'archiveMissingAdmins',
        label: texts.TITLE_ARCHIVE,
        tooltip: texts.TOOLTIP_ARCHIVE_ADMIN,
      },
    ],
  },
];

/** Classes need both students and teachers. */
export const hasClasses = ({ studentRostering, teacherRostering }: SisSettings): boolean =>
  studentRostering && teacherRostering;

/** Switches off the options whose role or other condition is off. */
export function withoutOrphans(settings: SisSettings): SisSettings {
  // With `studentRostering` off, this collects `parentRostering`, `updateExistingStudents` and
  // `archiveMissingStudents`.
  const orphans = SIS_ROLES.filter(({ name }) => !settings[name]).flatMap(({ options }) => options);
  // The order matters: the `false` entries come after the spread settings and so override them.
  // Options of a role that is on keep their value.
  return {
    ...settings,
    ...Object.fromEntries(orphans.map(({ name }) => [name, false])),
    classListRostering: settings.classListRostering && hasClasses(settings),
  };
}

/** Returns the settings that the form edits. */
export const toEdited = (settings: SisSettings): SisSettings => ({
  ...withoutOrphans(settings),
  active: false,
  updateExisting: false,
  archiveMissing: false,
  lastModified: false,
});
