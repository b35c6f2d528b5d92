/*
 * Makes equal list names distinguishable by appending what the teacher lookup has for each list's
 * value. The lookup is requested only if at least two lists have the same label.
 */
import { inject } from '@angular/core';
import { UserListService } from '#app/shared/user-list-data/user-list-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import type { GroupedSelectOption } from '#ui/grouped-select/grouped-select-option.ts';

type ListOption = GroupedSelectOption<number>;

/** Returns a function that adds the teacher and the room to the names that several lists have. */
export function injectTellApart(): (lists: readonly ListOption[]) => Promise<ListOption[]> {
  const failures = inject(FailureService);
  const userLists = inject(UserListService);

  return async lists => {
    const names = new Set<string>();
    const shared = new Set<string>();
    // The first occurrence goes into `names` and a repeated one into `shared`: "Math", "Art",
    // "Math" puts only "Math" into `shared`.
    for (const { label } of lists) (names.has(label) ? shared : names).add(label);
    const teachers = shared.size
      ? await userLists.fetchTeachers().catch(failures.report)
      : undefined;
    return lists.map(list => {
      const teacher = shared.has(list.label) && teachers?.get(list.value);
      return teacher ? { ...list, label: `${list.label} (${teacher})` } : list;
    });
  };
}
