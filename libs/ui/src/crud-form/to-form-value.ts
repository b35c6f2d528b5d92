/**
 * Returns the initial value of a form: the record's values, including 0 and false, and the defaults
 * for missing ones.
 */
export function toFormValue<F extends object>(
  defaults: F,
  record: { readonly [K in keyof F]?: F[K] | null | undefined } | undefined,
): F {
  const own = Object.keys(defaults).map(key => [key, record?.[key as keyof F]] as const);
  return { ...defaults, ...Object.fromEntries(own.filter(([, value]) => value != null)) };
}
