import { computed, inject } from '@angular/core';
import { injectShowStudentId } from '#app/shared/people-data/inject-show-student-id.ts';
import { PeopleSelectorTableMessages as messages } from '../people-selector-messages.ts';
import { OpenForm } from '../state/open-form.ts';

const COLUMNS = [
  { key: 'displayName', header: messages.COLUMN_NAME },
  { key: 'studentId', header: messages.COLUMN_STUDENT_ID },
  { key: 'grade', header: messages.COLUMN_GRADE },
  { key: 'email', header: messages.COLUMN_EMAIL },
  { key: 'school', header: messages.COLUMN_SCHOOL },
  { key: 'status', header: messages.COLUMN_STATUS },
  { key: 'teacherType', header: messages.COLUMN_TEACHER_TYPE },
] as const;

/**
 * The name, the ID for users who may see it, and every other column for which any of the people has
 * a value.
 */
export function injectColumns() {
  const { people } = inject(OpenForm).searchResults;
  const showStudentId = injectShowStudentId();
  return computed(() =>
    COLUMNS.filter(({ key }) =>
      key === 'studentId'
        ? showStudentId()
        : key === 'displayName' || people().some(person => person[key]),
    ),
  );
}
