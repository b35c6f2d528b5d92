import { computed } from '@angular/core';
import { toTypeOption } from '../../type-options.ts';

type Type = Parameters<typeof toTypeOption>[0];

/** The record's own type stays among the options, even if it was deleted. */
export const recordTypeOptions = (types: () => readonly Type[], own: Type | undefined) =>
  computed(() => {
    const isMissing = own && !types().some(({ id }) => id === own.id);
    return [...types(), ...(isMissing ? [own] : [])].map(toTypeOption);
  });
