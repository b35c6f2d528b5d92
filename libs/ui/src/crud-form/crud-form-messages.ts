/**
 * Keeps the form's conflict wording in one constant, typed as literals.
 */
export const CrudFormMessages = {
  CHANGED_MEANWHILE: 'Somebody else has changed this meanwhile. Check it and save again.',
} as const;
