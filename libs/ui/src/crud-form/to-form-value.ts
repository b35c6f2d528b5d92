/** What a form starts with: the record's own values, 0 and false included, else the defaults. */
export function toFormValue<F extends object>(
  defaults: F,
  record: { readonly [K in keyof F]?: F[K] | null | undefined } | undefined,
): F {
  const own = Object.keys(defaults).map(key => [key, record?.[key as keyof F]] as const);
  return { ...defaults, ...Object.fromEntries(own.filter(([, value]) => value != null)) };
}
