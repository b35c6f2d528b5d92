/** Data that belongs to an object. It is created on first use. */
export function seedOnce<Owner extends object, T extends object>(
  seed: (owner: Owner) => T,
): (owner: Owner) => T {
  const seeded = new WeakMap<Owner, T>();
  return owner => {
    const data = seeded.get(owner) ?? seed(owner);
    seeded.set(owner, data);
    return data;
  };
}
